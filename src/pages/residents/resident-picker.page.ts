import { Component, computed, inject, input, signal } from '@angular/core';
import { personOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import { Dependent } from '../../models/dependent';
import { Unit } from '../../models/residence';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { DependentService } from '../../services/dependent.service';
import { matching, namedLike, unitAt } from '../../services/queries';
import { searchPatterns } from '../../util/accents';
import { bestMatchesFirst } from './name-search';

/** A dependent with the two members of a user that the openers read. */
export type DependentRow = Dependent & { readonly fullName: string; readonly residences: readonly Unit[] };

const MAX_RESULTS = 50;

/** Finds a person of the condominium by name, and closes with the selected one. */
@Component({
  selector: 'modal-resident-picker',
  templateUrl: './resident-picker.page.html',
  imports: [listPage],
})
export class ModalResidentPicker {
  /** The identifiers of people who are left out of the results. */
  readonly usersToHide = input<readonly string[]>([]);
  /** A person who is created from here is invited instead of added. */
  readonly invite = input<boolean>();
  /** Searches among dependents too. */
  readonly enableSearchDependents = input(false);

  readonly page = thisPage<User | DependentRow>();
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly dependents = inject(DependentService);
  private readonly pages = inject(PageNavigator);

  protected readonly searchUser = signal('');
  private readonly isSearching = computed(() => !!this.searchUser().trim() && this.searchUser().length >= 3);
  protected readonly usersFound = new PagedList<User | DependentRow>({
    size: Infinity,
    load: async () => (this.isSearching() ? this.find(this.searchUser().trim()) : []),
  });
  protected readonly selectedUsers = signal<User | DependentRow | undefined>(undefined);
  protected readonly offersInvitation = computed(() => {
    const user = this.here.user();
    return this.isSearching() && (user.residencesVoter.length > 0 || user.isManager());
  });
  protected readonly emptyMessage = computed(() => {
    const label = this.here.label('resident');
    if (!this.searchUser().trim()) return `Nenhum ${label} selecionado\nBusque o ${label} no campo acima`;
    if (!this.isSearching()) return `O nome do ${label} deve ter no mínimo 3 caracteres`;
    const invitation = this.offersInvitation() ? `\nConvide um ${label} clicando no botão abaixo...` : '';
    return `Nenhum ${label} encontrado${invitation}`;
  });
  protected readonly icons = { personOutline };

  protected search(text: string) {
    this.searchUser.set(text);
    this.selectedUsers.set(undefined);
    this.usersFound.clear();
    if (this.isSearching()) void this.usersFound.load();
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
    const visible = [...users, ...dependents].filter(person => !hidden.has(person._id));
    return bestMatchesFirst(visible, text);
  }

  private async findUsers(text: string) {
    const { items } = await this.condos.getUsers(this.here.condoId, {
      $populate: [{ path: 'picture', select: 'thumbnail url type' }, unitAt('residencesUser')],
      $limit: MAX_RESULTS,
      $and: namedLike(text),
    });
    return items;
  }

  private async findDependents(text: string): Promise<DependentRow[]> {
    const { items } = await this.dependents.getDependents(this.here.condoId, {
      $populate: [{ path: 'picture', select: 'thumbnail url type' }, unitAt()],
      $limit: MAX_RESULTS,
      name: matching(searchPatterns(text).join(' ')),
    });
    return items.map(dependent =>
      Object.assign(dependent, {
        fullName: dependent.name,
        residences: dependent.residence ? [dependent.residence] : [],
      }),
    );
  }
}
