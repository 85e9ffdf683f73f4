import { Component, computed, inject, input, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { alertCircleOutline, peopleOutline, personOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { StateRow } from '../../components/lists/state-row';
import { pageFrame } from '../../components/page-frame';
import { PersonPicture } from '../../components/people/person-picture';
import { CustomLabelPipe } from '../../components/text/pipes';
import { searchBar } from '../../components/widgets/search-bar';
import { Dependent } from '../../models/dependent';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { DependentService } from '../../services/dependent.service';
import { searchPatterns } from '../../text/accents';
import { bestMatchesFirst, namedLike } from './name-search';

/** A dependent with what openers read of a user. */
export type DependentRow = Dependent & { readonly fullName: string; readonly residences: readonly Unit[] };

const MOST_ROWS = 50;

/** Finds a person of the condominium by name, and hands the person back. */
@Component({
  selector: 'modal-resident-picker',
  templateUrl: './resident-picker.page.html',
  styleUrl: './resident-picker.page.css',
  imports: [
    pageFrame,
    CustomLabelPipe,
    IonItem,
    IonRadio,
    IonRadioGroup,
    searchBar,
    IonSpinner,
    PersonPicture,
    StateRow,
  ],
})
export class ModalResidentPicker {
  /** Identifiers of people who are not offered. */
  readonly usersToHide = input<readonly string[]>([]);
  /** Somebody who isn't found is invited rather than added. */
  readonly invite = input<boolean>();
  /** Offers dependents too. */
  readonly enableSearchDependents = input(false);

  readonly page = thisPage<User | DependentRow>();
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly dependents = inject(DependentService);
  private readonly pages = inject(Navigator);

  protected readonly searchUser = signal('');
  protected readonly isTooShort = computed(() => this.searchUser().length < 3);
  protected readonly usersFound = new PagedList<User | DependentRow>({
    size: MOST_ROWS,
    load: () => this.find(this.searchUser().trim()),
  });
  protected readonly selectedUsers = signal<User | DependentRow | undefined>(undefined);
  protected readonly isVoterOrAdmin = computed(() => {
    const user = this.here.user();
    return user.residencesVoter.length > 0 || user.isManager();
  });
  protected readonly icons = { alertCircleOutline, peopleOutline, personOutline };

  protected search(text: string) {
    this.searchUser.set(text);
    this.selectedUsers.set(undefined);
    this.usersFound.clear();
    if (text.trim() && !this.isTooShort()) void this.usersFound.load();
  }

  protected async addUser() {
    const added = await this.pages.openModal('CreateUserModal', { invite: this.invite() });
    if (added) this.search(`${added.firstName} ${added.lastName}`);
  }

  protected nameOf(person: User | DependentRow) {
    return person instanceof User ? person.fullName : `${person.name} (dependente)`;
  }

  private async find(text: string) {
    const [users, dependents] = await Promise.all([
      this.findUsers(text),
      this.enableSearchDependents() ? this.findDependents(text) : [],
    ]);
    const hidden = new Set(this.usersToHide());
    const offered = [...users, ...dependents].filter(person => !hidden.has(person._id));
    return bestMatchesFirst(offered, text);
  }

  private async findUsers(text: string) {
    const { items } = await this.condos.getUsers(this.here.condoId, {
      $populate: [
        { path: 'picture', select: 'thumbnail url type' },
        { path: 'residencesUser', select: 'identification' },
      ],
      $limit: MOST_ROWS,
      $and: namedLike(text),
    });
    return items;
  }

  private async findDependents(text: string): Promise<DependentRow[]> {
    const { items } = await this.dependents.getDependents(this.here.condoId, {
      $populate: [
        { path: 'picture', select: 'thumbnail url type' },
        { path: 'residence', select: 'identification' },
      ],
      $limit: MOST_ROWS,
      name: { $regex: searchPatterns(text).join(' '), $options: 'i' },
    });
    return items.map(dependent =>
      Object.assign(dependent, {
        fullName: dependent.name,
        residences: dependent.residence ? [dependent.residence] : [],
      }),
    );
  }
}
