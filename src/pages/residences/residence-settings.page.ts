import { Component, computed, inject, input, linkedSignal, OnInit } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { Changes, unlessRefused } from '../../models/changes';
import { flag, nested } from '../../models/read';
import type { Residence, ResidenceParams } from '../../models/residence';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { nameAt } from '../../services/queries';
import { ResidenceService } from '../../services/residence.service';

const SWITCHES = [
  { key: 'residentCanUseQRCode', title: 'QRCode de acesso', permission: 'utilizar o QRCode de acesso' },
  { key: 'residentCanUseVirtualKey', title: 'Chave virtual', permission: 'utilizar a chave virtual' },
  {
    key: 'residentCanShareVisitorQRCode',
    title: 'Compartilhar chave de acesso',
    permission: 'compartilhar a chave de acesso com os seus visitantes',
  },
  { key: 'residentCanUsePanicEvent', title: 'Evento de pânico', permission: 'Ativar eventos de pânico' },
  {
    key: 'residentCanUseKeyboardApp',
    title: 'Aplicativo do teclado de senha',
    permission: 'utilizar o aplicativo do teclado de senha',
  },
] as const;

type Switch = (typeof SWITCHES)[number];
type Flags = Record<Switch['key'], boolean>;

/** A switch without a stored value is on, unless it was known before. */
function flagsOf(params: ResidenceParams | null, known?: Flags) {
  return Object.fromEntries(
    SWITCHES.map(({ key }) => [key, flag(params?.[key], known?.[key] ?? true)]),
  ) as Flags;
}

/** Fetches the flags and the name of whoever changed the panic events last. */
const PARAMS_QUERY = {
  $select: 'params',
  $populate: [
    {
      path: 'params',
      select: 'lastPanicEventUpdatedBy',
      populate: nameAt('lastPanicEventUpdatedBy'),
    },
  ],
};

/** What the residents of one unit may do. Closes with the saved flags. */
@Component({
  selector: 'modal-residence-config',
  imports: [formPage],
  template: `
    <form-frame
      heading="Configuração de {{ 'residence' | customLabel }}"
      [form]="residenceParamsForm"
      (send)="save()"
    >
      <page-section>
        @for (option of switches; track option.key) {
          <switch-field
            [label]="option.title"
            [note]="noteOf(option)"
            [field]="residenceParamsForm[option.key]"
          />
        }
      </page-section>
      <note-box tone="warning">
        * Essa configuração não altera o funcionamento do teclado de senha do LINEAR para
        {{ 'resident' | customLabel: { plural: true } }}
      </note-box>
    </form-frame>
  `,
})
export class ModalResidenceConfig implements OnInit {
  readonly residence = input.required<Residence>();

  readonly page = thisPage<Flags>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly switches = SWITCHES;
  /** The flags before the user's changes. */
  private readonly opened = linkedSignal(() => flagsOf(this.residence().params));
  protected readonly residenceParamsForm = form(linkedSignal(() => flagsOf(this.residence().params)));
  private readonly stored = new Loaded({
    load: () => this.getData(),
    failed: () =>
      void this.dialogs.toast('Não foi possível carregar os dados', { duration: 2500, color: 'danger' }),
  });
  private readonly lastPanicEventUpdatedBy = computed(() =>
    nested(User, this.stored.value()?.lastPanicEventUpdatedBy)?.fullName.trim(),
  );

  ngOnInit() {
    if (this.residence().params) void this.stored.load();
  }

  protected noteOf({ key, permission }: Switch) {
    const unit = `${this.here.label('residence')} ${this.residence().identification}`;
    const question = `Os ${this.here.label('resident', { plural: true })} da(o) ${unit} podem ${permission}?`;
    const lastChangedBy = key === 'residentCanUsePanicEvent' && this.lastPanicEventUpdatedBy();
    return lastChangedBy ? `${question}\nUltima alteração por: ${lastChangedBy}` : question;
  }

  protected async save() {
    const saved = await this.actions.run({
      loading: 'Atualizando...',
      send: async step => {
        const changes = this.changes.toSend(this.residenceParamsForm().value(), this.opened());
        // All switches are sent. Those that the user didn't move may have been changed by somebody else.
        const stored = await unlessRefused(this.read(), null);
        const params = { ...flagsOf(stored, this.opened()), ...changes };
        await step(() =>
          this.residences.updateResidence(this.here.condoId, this.residence()._id, { params }),
        );
        return params;
      },
      successToast: { message: 'Configurações salvas com sucesso', duration: 2500 },
      failure: {
        title: 'Ops...',
        message: `Não foi possível atualizar as configurações da(o) ${this.here.label('residence')}, tente novamente!`,
      },
    });
    if (saved) await this.page.close(saved.result);
  }

  /** Takes over the stored flags, except for switches that the user has moved meanwhile. */
  private async getData() {
    const params = await this.read();
    this.opened.update(known => flagsOf(params, known));
    for (const { key } of SWITCHES) {
      const { dirty, value } = this.residenceParamsForm[key]();
      if (!dirty()) value.set(this.opened()[key]);
    }
    return params;
  }

  private async read() {
    const { condoId } = this.here;
    return (await this.residences.getResidenceById(condoId, this.residence()._id, PARAMS_QUERY)).params;
  }
}
