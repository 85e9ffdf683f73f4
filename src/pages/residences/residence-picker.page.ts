import { Component, computed, inject, input, signal } from '@angular/core';
import { homeOutline } from 'ionicons/icons';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { withChanges, without } from '../../models/read';
import { Residence } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { sortUnits, unitFilter } from './find-units';

/** Only for a single selection: a list with checkboxes shows and returns nothing of the people. */
const WITH_PEOPLE = { $populate: ['users', 'voter'] };

/**
 * Chooses one unit of the condominium, or several with `isMultipleSelection`. Closes with the one, or with the list of all that
 * were checked. Open it with `UnitPicker`.
 */
@Component({
  selector: 'residence-picker-modal',
  templateUrl: './residence-picker.page.html',
  imports: [listPage],
})
export class ResidencePickerModal {
  readonly isMultipleSelection = input(false);
  /** The identifiers of units that are left out. */
  readonly residencesToHide = input<readonly string[]>([]);
  /** Offers to create a unit if the condominium permits that. */
  readonly canCreateResidence = input(false);
  /** Loads only the names of the units: for users who may not see who lives there. */
  readonly canGetResidencesWithoutCondoUser = input(false);
  /** Another condominium than the page's, for users who don't belong to it yet. Needs `canGetResidencesWithoutCondoUser`. */
  readonly condoIdParam = input<string>();

  readonly page = thisPage<Residence | Residence[]>();
  private readonly here = inject(Here);
  private readonly service = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { homeOutline };
  protected readonly residences = new SearchedList({
    load: () => this.getResidences(),
    matches: unitFilter,
    timeoutMs: Infinity,
  });
  private readonly checkedResidences = signal<readonly Residence[]>([]);
  protected readonly checkedIds = computed(() => new Set(this.checkedResidences().map(({ _id }) => _id)));

  protected readonly offersCreation = computed(
    () => this.canCreateResidence() && this.here.condo().canCreateResidence(),
  );
  protected readonly label = computed(() => this.here.label('residence'));
  protected readonly labels = computed(() => this.here.label('residence', { plural: true }));
  private readonly residentLabel = computed(() => this.here.label('resident', { capital: true }));
  protected readonly emptyMessage = computed(() => {
    const label = this.label();
    if (!this.residences.all().length) {
      const advice = this.offersCreation()
        ? `Cadastre-a sua(seu) ${label} clicando no botão abaixo...`
        : 'Entre em contato com a administração e solicite a criação';
      return `Nenhum(a) ${label} encontrada(o)\n${advice}`;
    }
    return this.offersCreation()
      ? `Não encontrou sua(seu) ${label}?\nCadastre-a clicando no botão abaixo`
      : `Nenhum(a) ${label} foi encontrada(o) por esta busca`;
  });

  protected getResidenceUsers({ users }: Residence) {
    return users.length ? `${users.length} ${this.residentLabel()}(s)` : `Nenhum ${this.residentLabel()}`;
  }

  protected toggle(residence: Residence) {
    if (!this.isMultipleSelection()) return this.checkedResidences.set([residence]);
    const isChecked = this.checkedIds().has(residence._id);
    this.checkedResidences.update(checked =>
      isChecked ? without(checked, residence) : [...checked, residence],
    );
  }

  protected async select() {
    const checked = [...this.checkedResidences()];
    if (!checked.length) {
      const label = this.here.label('residence', { otherwise: 'residência' });
      return this.dialogs.toast(`Selecione uma ${label}`);
    }
    await this.page.close(this.isMultipleSelection() ? checked : checked[0]);
  }

  /** A manager goes on choosing, with the new unit in the list. Anybody else has created the unit for themselves and gets it. */
  protected async addResidence() {
    const created = await this.pages.openModal('CreateResidenceModal');
    const user = this.here.user();
    if (created?._id && !user.isManager()) return this.page.close(withChanges(created, { voter: user }));
    if (created?.identification) this.residences.search(created.identification);
    await this.residences.resume();
  }

  private async getResidences() {
    const { items } = this.canGetResidencesWithoutCondoUser()
      ? await this.service.getResidencesIdentification(this.condoIdParam() ?? this.here.condoId)
      : await this.service.getResidences(this.here.condoId, this.isMultipleSelection() ? {} : WITH_PEOPLE);
    const hidden = new Set(this.residencesToHide());
    return { items: sortUnits(items.filter(({ _id }) => !hidden.has(_id))) };
  }
}
