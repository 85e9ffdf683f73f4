import { Component, computed, inject, input, signal } from '@angular/core';
import { homeOutline } from 'ionicons/icons';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { changed, without } from '../../models/read';
import { Residence } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { sortUnits, unitsNamed } from './find-units';

/**
 * Chooses a unit of the condominium, or several: hands back the one, or the list of all that were ticked. `UnitPicker`
 * opens it.
 */
@Component({
  selector: 'residence-picker-modal',
  templateUrl: './residence-picker.page.html',
  imports: [listPage],
})
export class ResidencePickerModal {
  readonly isMultipleSelection = input(false);
  /** Identifiers of the units that are not offered. */
  readonly residencesToHide = input<readonly string[]>([]);
  /** Offers to create a unit, where the condominium permits it. */
  readonly canCreateResidence = input(false);
  /** Lists the names alone: for those who may not see who lives there. */
  readonly canGetResidencesWithoutCondoUser = input(false);
  /** Another condominium than the page's, for somebody who isn't in it yet. Its units come with their names alone. */
  readonly condoIdParam = input<string>();

  readonly page = thisPage<Residence | Residence[]>();
  private readonly here = inject(Here);
  private readonly service = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { homeOutline };
  // All units come in one reply: a large condominium on a slow line needs its time.
  protected readonly residences = new SearchedList({
    load: () => this.getResidences(),
    matches: unitsNamed,
    timeoutMs: 120_000,
  });
  private readonly checkedResidences = signal<readonly Residence[]>([]);
  protected readonly checkedIds = computed(() => new Set(this.checkedResidences().map(({ _id }) => _id)));

  protected readonly offersCreation = computed(
    () => this.canCreateResidence() && this.here.condo().canCreateResidence(),
  );
  protected readonly label = computed(() => this.here.label('residence'));
  protected readonly labels = computed(() => this.here.label('residence', { plural: true }));
  private readonly residentLabel = computed(() => this.here.label('resident', { capital: true }));
  protected readonly emptyWords = computed(() => {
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

  protected check(residence: Residence) {
    if (!this.isMultipleSelection()) return this.checkedResidences.set([residence]);
    const others = without(this.checkedResidences(), residence);
    this.checkedResidences.set(this.checkedIds().has(residence._id) ? others : [...others, residence]);
  }

  protected async select() {
    const checked = [...this.checkedResidences()];
    if (!checked.length) {
      const label = this.here.label('residence', { otherwise: 'residência' });
      return this.dialogs.toast(`Selecione uma ${label}`);
    }
    await this.page.close(this.isMultipleSelection() ? checked : checked[0]);
  }

  /** Whoever manages the condominium goes on choosing; anybody else has created the unit for himself. */
  protected async addResidence() {
    const created = await this.pages.openModal('CreateResidenceModal');
    if (!created) return this.residences.resume();
    const user = this.here.user();
    if (!user.isManager()) return this.page.close(changed(created, { voter: user }));
    if (created.identification) this.residences.search(created.identification);
    await this.residences.load();
  }

  private async getResidences() {
    const { items } = this.canGetResidencesWithoutCondoUser()
      ? await this.service.getResidencesIdentification(this.condoIdParam() ?? this.here.condoId)
      : await this.service.getResidences(this.here.condoId, { $populate: ['users', 'voter'] });
    const hidden = new Set(this.residencesToHide());
    return { items: sortUnits(items.filter(({ _id }) => !hidden.has(_id))) };
  }
}
