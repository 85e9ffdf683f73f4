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
import { type Step, withTimeout } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { ApartmentRows } from './apartment-rows';
import { Apartment, Building, createApartments, missingApartments } from './building';

/**
 * A block of the building. There may be a million apartments in all, so they are computed only when they are needed, and a
 * block keeps nothing but the numbers of those that the user has removed.
 */
interface Block {
  readonly name: string;
  readonly removedNumbers: readonly string[];
}

/**
 * Step three of creating many apartments: lists them by block, where the user can remove some, and creates those that the
 * condominium doesn't have yet.
 */
@Component({
  selector: 'residence-wizard-step-three-page',
  imports: [ApartmentRows, plainPage],
  template: `
    <page-frame heading="Cadastrar apartamento">
      <ion-button end (click)="askToCreate()">Concluir</ion-button>
      @for (block of blocks(); track block.name) {
        @let isExpanded = block.name === expanded();
        <div class="rows">
          <item-row
            tappable
            arrow="false"
            heading="Bloco {{ block.name }}"
            detail="{{ countApartments(block) }} apartamentos"
            (tap)="toggleItem(block, $event)"
          >
            <ion-icon end aria-hidden="true" [icon]="isExpanded ? icons.chevronDown : icons.chevronForward" />
          </item-row>
          @if (isExpanded) {
            <apartment-rows [apartments]="expandedApartments()" (remove)="deleteResidence(block, $event)" />
          }
        </div>
      }
    </page-frame>
  `,
})
export class ResidenceWizardStepThreePage {
  readonly building = input.required<Building>();
  /** A user who is signing up doesn't have to confirm the creation. */
  readonly signup = input(false);

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly condos = inject(CondoService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly injector = inject(Injector);

  protected readonly blocks = linkedSignal(() =>
    this.building().blockNames.map((name): Block => ({ name, removedNumbers: [] })),
  );
  /** The name of the block whose apartments are visible, or "". */
  protected readonly expanded = signal('');
  protected readonly expandedApartments = computed(() => {
    const block = this.blocks().find(({ name }) => name === this.expanded());
    return block ? this.apartmentsOf(block) : [];
  });
  protected readonly icons = { chevronDown, chevronForward };

  protected countApartments({ removedNumbers }: Block) {
    const { numberOfFloors, numberOfApartmentsPerFloor } = this.building();
    return +numberOfFloors * +numberOfApartmentsPerFloor - removedNumbers.length;
  }

  protected toggleItem({ name }: Block, { target }: Event) {
    this.expanded.update(expanded => (expanded === name ? '' : name));
    // If a block above has just collapsed, this one may have moved out of the visible part of the page.
    afterNextRender(() => (target as Element).scrollIntoView({ block: 'nearest' }), {
      injector: this.injector,
    });
  }

  protected async deleteResidence(block: Block, { number, identification }: Apartment) {
    const isConfirmed = await this.dialogs.confirm({
      title: 'Remover apartamento',
      message: `Deseja remover o apartamento ${identification}?`,
      yes: 'Remover',
      no: 'Cancelar',
      destructive: true,
    });
    if (!isConfirmed) return;
    const newBlock = { ...block, removedNumbers: [...block.removedNumbers, number] };
    this.blocks.update(blocks => blocks.map(other => (other === block ? newBlock : other)));
  }

  protected async askToCreate() {
    const count = this.blocks().reduce((sum, block) => sum + this.countApartments(block), 0);
    const confirmation = {
      title: 'Criar apartamentos',
      subtitle: `Deseja realmente criar ${count} apartamentos?`,
      message:
        'Obs: Caso um apartamento já tenha sido previamente cadastrado no condomínio, o mesmo não será criado novamente.',
      yes: 'Continuar',
      no: 'Cancelar',
    };
    const done = await this.actions.run({
      confirm: this.signup() ? undefined : confirmation,
      loading: 'Criando apartamentos...',
      // 30 seconds for each of the two requests.
      timeoutMs: 60_000,
      ignoreServiceMessage: true,
      send: step => this.createApartmentsOnCondo(step),
      failure: {
        title: 'Falha ao criar apartamentos',
        message: 'Não foi possível criar os apartamentos, tente novamente',
        button: 'Fechar',
      },
    });
    if (!done) return;
    const createdCount = done.result;
    if (createdCount) await this.finish();
    else {
      await this.dialogs.alert({
        title: 'Nenhum apartamento criado',
        message: 'Todos os apartamentos já existem.',
        button: 'Fechar',
      });
    }
  }

  private apartmentsOf({ name, removedNumbers }: Block) {
    return createApartments(this.building(), name).filter(({ number }) => !removedNumbers.includes(number));
  }

  /** Returns how many apartments were created. */
  private async createApartmentsOnCondo(step: Step): Promise<number> {
    const { items } = await withTimeout(() => this.residences.getResidences(this.here.condoId), {
      timeoutMs: 30_000,
    });
    const wanted = this.blocks().flatMap(block => this.apartmentsOf(block));
    const missing = missingApartments(wanted, items);
    if (missing.length) await step(() => this.residences.createResidenceOnCondo(this.here.condoId, missing));
    return missing.length;
  }

  private async finish() {
    // Runs in the background. If it fails, a manager can still change the setting.
    this.prohibitCreation().catch(() => undefined);
    await this.pages.setRoot('DashboardPage');
    const message = `Apartamentos criados com sucesso! Clique em ${this.here.label('condo')} no menu para visualizá-los`;
    await this.dialogs.toast(message, { duration: 0, button: 'OK', color: 'success' });
  }

  /** All units exist now, so residents choose theirs and no longer create any. */
  private async prohibitCreation() {
    const params = { residenceCreation: 'PROHIBITED' } as const;
    await withTimeout(() => this.condos.updateCondo(this.here.condoId, { params }));
    this.here.store({ params: { ...this.here.condo().params, ...params } });
  }
}
