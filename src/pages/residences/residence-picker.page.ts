import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { home } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { StateRow } from '../../components/lists/state-row';
import { pageFrame } from '../../components/page-frame';
import { Seen } from '../../components/seen.directive';
import { findUnits, sortUnits } from '../../components/units/find-units';
import { searchBar } from '../../components/widgets/search-bar';
import { changed } from '../../models/read';
import { Residence } from '../../models/residence';
import { ViewCallback } from '../../models/view-callback';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { capitalizeFirstLetter } from '../../text/words';

interface PickedResidences {
  readonly selectedResidence?: Residence;
  readonly selectedResidences: readonly Residence[];
}

const FIRST_ROWS = 30;
const MORE_ROWS = 20;
const TYPING_PAUSE = 700;

/**
 * Chooses a unit of the condominium, or several: hands back the one, or the list of all that were ticked. `UnitPicker`
 * opens it.
 */
@Component({
  selector: 'residence-picker-modal',
  templateUrl: './residence-picker.page.html',
  styleUrl: './residence-picker.page.css',
  imports: [NgTemplateOutlet, pageFrame, searchBar, IonSpinner, Seen, StateRow],
})
export class ResidencePickerModal implements OnInit {
  readonly isMultipleSelection = input(false);
  /** Identifiers of the units that are not offered. */
  readonly residencesToHide = input<readonly string[]>([]);
  /** Offers to create a unit, where the condominium permits it. */
  readonly canCreateResidence = input(false);
  /** Lists the names alone, of the units of `condoIdParam`: for those who may not see who lives there. */
  readonly canGetResidencesWithoutCondoUser = input(false);
  readonly condoIdParam = input('');
  readonly VIEW_CALLBACK = input<(picked: ViewCallback<PickedResidences>) => unknown>();

  readonly page = thisPage<Residence | Residence[]>();
  private readonly here = inject(Here);
  private readonly service = inject(ResidenceService);
  private readonly pages = inject(Navigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { home };
  // All units come in one reply: a large condominium on a slow line needs its time.
  protected readonly residences = new Loaded({ load: () => this.getResidences(), limit: 120_000 });
  protected readonly searchTerm = signal('');
  protected readonly searching = signal(false);
  private readonly appliedTerm = signal('');
  private readonly rowCount = signal(FIRST_ROWS);
  protected readonly filteredResidences = computed(() =>
    findUnits(this.residences.value() ?? [], this.appliedTerm(), this.rowCount()),
  );
  protected readonly hasMore = computed(
    () => !this.appliedTerm().trim() && this.rowCount() < (this.residences.value()?.length ?? 0),
  );
  private readonly checkedResidences = signal<readonly Residence[]>([]);
  protected readonly checkedIds = computed(() => new Set(this.checkedResidences().map(({ _id }) => _id)));

  protected readonly offersCreation = computed(
    () => this.canCreateResidence() && this.here.condo().canCreateResidence(),
  );
  protected readonly label = computed(() => this.here.label('residence'));
  protected readonly labels = computed(() => this.here.label('residence', { plural: true }));
  protected readonly capitalLabel = computed(() => capitalizeFirstLetter(this.label()));
  private readonly residentLabel = computed(() => this.here.label('resident', { capital: true }));
  private typing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.typing));
  }

  ngOnInit() {
    void this.residences.load();
  }

  protected search(text: string) {
    this.searchTerm.set(text);
    this.searching.set(true);
    clearTimeout(this.typing);
    this.typing = setTimeout(() => this.applySearch(), TYPING_PAUSE);
  }

  protected showMore() {
    this.rowCount.update(count => count + MORE_ROWS);
  }

  protected getResidenceUsers({ users }: Residence) {
    return users.length ? `${users.length} ${this.residentLabel()}(s)` : `Nenhum ${this.residentLabel()}`;
  }

  protected check(residence: Residence, { target }: Event) {
    const others = this.isMultipleSelection()
      ? this.checkedResidences().filter(({ _id }) => _id !== residence._id)
      : [];
    this.checkedResidences.set((target as HTMLInputElement).checked ? [...others, residence] : others);
  }

  protected async select() {
    const checked = [...this.checkedResidences()];
    if (!checked.length) {
      const label = this.here.label('residence', { otherwise: 'residência' });
      return this.dialogs.toast(`Selecione uma ${label}`);
    }
    const several = this.isMultipleSelection();
    await this.page.close(several ? checked : checked[0]);
    this.VIEW_CALLBACK()?.(
      new ViewCallback<PickedResidences>(true, {
        selectedResidences: several ? checked : [],
        selectedResidence: several ? undefined : checked[0],
      }),
    );
  }

  protected async addResidence() {
    await this.take(await this.pages.openModal('CreateResidenceModal'));
  }

  /** Whoever manages the condominium goes on choosing; anybody else has created the unit for himself. */
  private async take(created?: Residence) {
    const user = this.here.user();
    if (!created) return;
    if (!user.isManager()) return this.page.close(changed(created, { voter: user }));
    if (created.identification) {
      this.searchTerm.set(created.identification);
      this.applySearch();
    }
    await this.residences.load();
  }

  private applySearch() {
    this.appliedTerm.set(this.searchTerm());
    this.rowCount.set(FIRST_ROWS);
    this.searching.set(false);
  }

  private async getResidences() {
    const { items } = this.canGetResidencesWithoutCondoUser()
      ? await this.service.getResidencesIdentification(this.condoIdParam())
      : await this.service.getResidences(this.here.condoId, { $populate: ['users', 'voter'] });
    const hidden = new Set(this.residencesToHide());
    return sortUnits(items.filter(({ _id }) => !hidden.has(_id)));
  }
}
