import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { chevronDown, chevronForward } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoService } from '../../services/condo.service';
import { withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { ApartmentRows } from './apartment-rows';
import { Apartment, Building, createApartments, missingApartments } from './building';

/** A building may have a million apartments: a block keeps only the numbers that were taken out of it. */
interface Block {
  readonly name: string;
  readonly removed: readonly string[];
}

/** Many apartments at once, step three: a look at each block, and the creation of those that don't exist yet. */
@Component({
  selector: 'residence-wizard-step-three-page',
  imports: [ApartmentRows, plainPage],
  template: `
    <page-frame heading="Cadastrar apartamento">
      <ion-button end (click)="askToCreate()">Concluir</ion-button>
      @for (block of blocks(); track block.name) {
        @let isOpen = block.name === expanded();
        <div class="rows">
          <item-row
            tappable
            arrow="false"
            heading="Bloco {{ block.name }}"
            detail="{{ countOf(block) }} apartamentos"
            (tap)="toggleItem(block, $event)"
          >
            <ion-icon end aria-hidden="true" [icon]="isOpen ? icons.chevronDown : icons.chevronForward" />
          </item-row>
          @if (isOpen) {
            <apartment-rows [apartments]="shown()" (remove)="deleteResidence(block, $event)" />
          }
        </div>
      }
    </page-frame>
  `,
})
export class ResidenceWizardStepThreePage {
  readonly building = input.required<Building>();
  /** Whoever is signing up is not asked again. */
  readonly signup = input(false);

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly condos = inject(CondoService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly injector = inject(Injector);

  protected readonly blocks = linkedSignal(() =>
    this.building().blockNames.map((name): Block => ({ name, removed: [] })),
  );
  protected readonly expanded = signal('');
  protected readonly shown = computed(() =>
    this.blocks().flatMap(block => (block.name === this.expanded() ? this.apartmentsOf(block) : [])),
  );
  protected readonly icons = { chevronDown, chevronForward };

  protected countOf({ removed }: Block) {
    const { numberOfFloors, numberOfApartmentsPerFloor } = this.building();
    return +numberOfFloors * +numberOfApartmentsPerFloor - removed.length;
  }

  protected toggleItem({ name }: Block, { target }: Event) {
    this.expanded.update(open => (open === name ? '' : name));
    // A block above has closed, and taken this one up with it.
    afterNextRender(() => (target as Element).scrollIntoView({ block: 'nearest' }), {
      injector: this.injector,
    });
  }

  protected async deleteResidence(block: Block, { number, identification }: Apartment) {
    const yes = await this.dialogs.confirm({
      title: 'Remover apartamento',
      message: `Deseja remover o apartamento ${identification}?`,
      yes: 'Remover',
      no: 'Cancelar',
      destructive: true,
    });
    const left = { ...block, removed: [...block.removed, number] };
    if (yes) this.blocks.update(blocks => blocks.map(each => (each === block ? left : each)));
  }

  protected async askToCreate() {
    const count = this.blocks().reduce((sum, block) => sum + this.countOf(block), 0);
    const question = {
      title: 'Criar apartamentos',
      subtitle: `Deseja realmente criar ${count} apartamentos?`,
      message:
        'Obs: Caso um apartamento já tenha sido previamente cadastrado no condomínio, o mesmo não será criado novamente.',
      yes: 'Continuar',
      no: 'Cancelar',
    };
    const created = await this.actions.run({
      confirm: this.signup() ? undefined : question,
      loading: 'Criando apartamentos...',
      // Half for each of its two requests.
      timeoutMs: 60_000,
      ignoreServiceMessage: true,
      send: () => this.createApartmentsOnCondo(),
      failure: {
        title: 'Falha ao criar apartamentos',
        message: 'Não foi possível criar os apartamentos, tente novamente',
        button: 'Fechar',
      },
    });
    if (created?.result) await this.finish();
    else if (created) {
      await this.dialogs.alert({
        title: 'Nenhum apartamento criado',
        message: 'Todos os apartamentos já existem.',
        button: 'Fechar',
      });
    }
  }

  private apartmentsOf({ name, removed }: Block) {
    return createApartments(this.building(), name).filter(({ number }) => !removed.includes(number));
  }

  /** Answers how many were new. */
  private async createApartmentsOnCondo() {
    const { items } = await withTimeout(() => this.residences.getResidences(this.here.condoId), {
      timeoutMs: 30_000,
    });
    const missing = missingApartments(
      this.blocks().flatMap(block => this.apartmentsOf(block)),
      items,
    );
    if (missing.length) await this.residences.createResidenceOnCondo(this.here.condoId, missing);
    return missing.length;
  }

  private async finish() {
    // Nobody waits for it, and nobody is told when it fails.
    this.prohibitCreation().catch(() => undefined);
    await this.pages.setRoot('DashboardPage');
    const news = `Apartamentos criados com sucesso! Clique em ${this.here.label('condo')} no menu para visualizá-los`;
    await this.dialogs.toast(news, { duration: 0, button: 'OK', color: 'success' });
  }

  /** The building is complete: from now on its people choose their unit, and create none. */
  private async prohibitCreation() {
    const params = { residenceCreation: 'PROHIBITED' } as const;
    await withTimeout(() => this.condos.updateCondo(this.here.condoId, { params }));
    this.here.store({ params: { ...this.here.condo().params, ...params } });
  }
}
