import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { Household } from '../../../components/household/household';
import { Loaded } from '../../../components/lists/loaded';
import { UnitChanges } from '../../../components/units/unit-changes';
import { sameId, withChanges, without } from '../../../models/read';
import type { Residence } from '../../../models/residence';
import type { User } from '../../../models/user';
import { Actions } from '../../../navigation/actions';
import { Here } from '../../../navigation/here';
import { CondoService } from '../../../services/condo.service';
import { ResidenceService } from '../../../services/residence.service';
import { ownUnitQuery } from './unit-query';

/** The lists of a user's record that hold the user's units. */
type UserUnitList = 'residencesVoter' | 'residencesUser' | 'residencesRequester';
const NO_UNITS = { residencesVoter: [], residencesUser: [], residencesRequester: [] };

/** The units that the user owns, lives in or asked to join, and which of them is selected. Shared by the page's parts. */
@Injectable()
export class OwnUnits {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  readonly userResidences = new Loaded<readonly Residence[]>({
    load: async () =>
      (await this.condos.getResidencesFromUser(this.condo._id, this.user._id, this.query)).items,
    arrived: units => this.here.storeUser(user => units.reduce(this.withUnit, user.withResidences(NO_UNITS))),
    failed: error =>
      void this.actions.explain(error, {
        title: 'Falha de comunicação',
        message: 'Não foi possível baixar seus dados, tente novamente.',
        button: 'OK',
      }),
  });
  private readonly units = computed(() => this.userResidences.value() ?? []);
  private readonly selectedResidenceId = signal('');
  /** The first unit until another one is selected. */
  readonly selectedResidence = computed(
    () => this.units().find(({ _id }) => _id === this.selectedResidenceId()) ?? this.units().at(0),
  );
  /** The selected unit's identifier, or "" while the user only asks to join it and so can't see its household. */
  readonly householdUnitId = computed(() => {
    const unit = this.selectedResidence();
    return unit?.isUser(this.user) || unit?.isOwner(this.user) ? unit._id : '';
  });
  readonly household = new Household({ change: (id, changes) => this.change(id, changes) });
  readonly changes = new UnitChanges({
    show: ({ _id }, outcome) => this.change(_id, outcome),
    refetch: unit => this.updateResidence(unit),
    failures: 'alert',
  });

  constructor() {
    effect(() => {
      const unitId = this.householdUnitId();
      if (unitId) untracked(() => void this.household.load(unitId));
    });
  }

  get user() {
    return this.here.user();
  }

  get condo() {
    return this.here.condo();
  }

  get isAdmin() {
    return this.user.isManager();
  }

  get condoNeedsRequest() {
    return this.condo.params.newUsers === 'NEED_REQUEST';
  }

  private get query() {
    return ownUnitQuery(this.user, this.condo);
  }

  selectResidence(id: string) {
    this.selectedResidenceId.set(id);
  }

  isRequester(unit: Residence): boolean {
    return unit.requesters.some(requester => sameId(requester, this.user));
  }

  isVoterOrAdmin(unit: Residence): boolean {
    return this.isAdmin || unit.isOwner(this.user);
  }

  /** Owners may accept and reject requests only where the administration doesn't have to approve new users. */
  mayAnswerRequests(unit: Residence): boolean {
    return this.isAdmin || (!this.condoNeedsRequest && unit.isOwner(this.user));
  }

  /** Whether the user may change the unit's owner and add residents. */
  canChoosePeople(unit: Residence): boolean {
    const ownersMay = !!this.condo.generalParams.residences?.voterCanAddResidenceUser;
    return this.isAdmin || (ownersMay && unit.isOwner(this.user));
  }

  /** Fetches a unit that the user has just joined or created, and selects it. */
  async add(chosen: Residence) {
    const fetched = await this.getResidence(chosen._id);
    // Where owners are hidden, the service doesn't name the user as the owner of a first unit either.
    const unit = chosen.isOwner(this.user) ? withChanges(fetched, { voter: chosen.voter }) : fetched;
    this.userResidences.change(units => [...units, unit]);
    this.here.storeUser(user => this.withUnit(user, unit));
    this.selectResidence(unit._id);
  }

  /** Fetches the people of a unit again after a change. */
  async updateResidence({ _id }: Residence) {
    const { voter, users, requesters } = await this.getResidence(_id);
    this.change(_id, () => ({ voter, users, requesters }));
  }

  confirmRemoveResident(unit: Residence, person: User) {
    const failure = `Não foi possível remover este ${this.changes.resident}, tente novamente.`;
    return this.changes.remove(unit, person, { verb: 'remover', loading: 'Removendo...', failure });
  }

  change(id: string, changes: (before: Residence) => Partial<Residence>) {
    const before = this.units().find(({ _id }) => _id === id);
    if (!before) return;
    const changed = withChanges(before, changes(before));
    this.userResidences.change(units => units.map(unit => (unit === before ? changed : unit)));
    this.here.storeUser(user => this.withUnit(user, changed));
  }

  remove(unit: Residence) {
    this.userResidences.change(units => without(units, unit));
  }

  private getResidence(id: string) {
    return this.residences.getResidenceById(this.condo._id, id, this.query);
  }

  /**
   * Other pages, such as the dashboard and the form of a report, read the units from the session's user. A change there concerns
   * one unit alone: the user may have joined another one since this page was loaded.
   */
  private readonly withUnit = (user: User, unit: Residence): User => {
    const role = this.getUserRoleOnResidence(unit);
    const changed = (list: UserUnitList) => {
      if (list !== role) return without(user[list], unit);
      const index = user[list].findIndex(listed => sameId(listed, unit));
      return index < 0 ? [...user[list], unit] : user[list].with(index, unit);
    };
    return user.withResidences({
      residencesVoter: changed('residencesVoter'),
      residencesUser: changed('residencesUser'),
      residencesRequester: changed('residencesRequester'),
    });
  };

  /** The one list of the user's record in which a unit belongs. An owner's unit isn't listed again for a resident. */
  private getUserRoleOnResidence(unit: Residence): UserUnitList | undefined {
    if (unit.isOwner(this.user)) return 'residencesVoter';
    if (unit.isUser(this.user)) return 'residencesUser';
    return this.isRequester(unit) ? 'residencesRequester' : undefined;
  }
}
