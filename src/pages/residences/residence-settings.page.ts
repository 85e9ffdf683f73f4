import { Component, computed, inject, input, linkedSignal, OnInit } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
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
  { key: 'residentCanUseQRCode', title: 'QRCode de acesso', may: 'utilizar o QRCode de acesso' },
  { key: 'residentCanUseVirtualKey', title: 'Chave virtual', may: 'utilizar a chave virtual' },
  {
    key: 'residentCanShareVisitorQRCode',
    title: 'Compartilhar chave de acesso',
    may: 'compartilhar a chave de acesso com os seus visitantes',
  },
  { key: 'residentCanUsePanicEvent', title: 'Evento de pânico', may: 'Ativar eventos de pânico' },
  {
    key: 'residentCanUseKeyboardApp',
    title: 'Aplicativo do teclado de senha',
    may: 'utilizar o aplicativo do teclado de senha',
  },
] as const;

type Switch = (typeof SWITCHES)[number];
type Flags = Record<Switch['key'], boolean>;

/** What was never set is on. */
const flagsOf = (params: ResidenceParams | null) =>
  Object.fromEntries(SWITCHES.map(({ key }) => [key, flag(params?.[key], true)])) as Flags;

const WITH_AUTHOR = {
  $select: 'params',
  $populate: [
    {
      path: 'params',
      select: 'lastPanicEventUpdatedBy',
      populate: nameAt('lastPanicEventUpdatedBy'),
    },
  ],
};

/** What the residents of one unit may do. Hands the saved flags back. */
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
        @for (each of switches; track each.key) {
          <switch-field [label]="each.title" [note]="noteOf(each)" [field]="residenceParamsForm[each.key]" />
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

  protected readonly switches = SWITCHES;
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

  protected noteOf({ key, may }: Switch) {
    const unit = `${this.here.label('residence')} ${this.residence().identification}`;
    const question = `Os ${this.here.label('resident', { plural: true })} da(o) ${unit} podem ${may}?`;
    const author = key === 'residentCanUsePanicEvent' && this.lastPanicEventUpdatedBy();
    return author ? `${question}\nUltima alteração por: ${author}` : question;
  }

  protected async save() {
    const params = this.residenceParamsForm().value();
    const saved = await this.actions.run({
      loading: 'Atualizando...',
      send: () => this.residences.updateResidence(this.here.condoId, this.residence()._id, { params }),
      successToast: { message: 'Configurações salvas com sucesso', duration: 2500 },
      failure: {
        title: 'Ops...',
        message: `Não foi possível atualizar as configurações da(o) ${this.here.label('residence')}, tente novamente!`,
      },
    });
    if (saved) await this.page.close(params);
  }

  /** A switch that was moved meanwhile stays where it is. */
  private async getData() {
    const { params } = await this.residences.getResidenceById(
      this.here.condoId,
      this.residence()._id,
      WITH_AUTHOR,
    );
    for (const { key } of SWITCHES) {
      const { dirty, value } = this.residenceParamsForm[key]();
      if (!dirty()) value.set(flag(params?.[key], value()));
    }
    return params;
  }
}
