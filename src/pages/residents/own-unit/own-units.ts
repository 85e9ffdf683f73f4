import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { Household } from '../../../components/household/household';
import { Loaded } from '../../../components/lists/loaded';
import { UnitChanges } from '../../../components/units/unit-changes';
import { changed, sameId, without } from '../../../models/read';
import type { Residence, Unit } from '../../../models/residence';
import type { User } from '../../../models/user';
import { Actions } from '../../../navigation/actions';
import { Here } from '../../../navigation/here';
import { CondoService } from '../../../services/condo.service';
import { ResidenceService } from '../../../services/residence.service';
import { ownUnitQuery } from './unit-query';

type OwnList = 'residencesVoter' | 'residencesUser' | 'residencesRequester';

/** The units that the signed-in person owns, lives in or asked to join, and the one of them on show. */
@Injectable()
export class OwnUnits {
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly residences = inject(ResidenceService);
  private readonly actions = inject(Actions);

  readonly userResidences = new Loaded<readonly Residence[]>({
    load: async () =>
      (await this.condos.getResidencesFromUser(this.condo._id, this.user._id, this.query)).items,
    arrived: units => this.storeUnits(units),
    failed: error =>
      void this.actions.explain(error, {
        title: 'Falha de comunicação',
        message: 'Não foi possível baixar seus dados, tente novamente.',
        button: 'OK',
      }),
  });
  private readonly listed = computed(() => this.userResidences.value() ?? []);
  private readonly selectedResidenceId = signal('');
  readonly selectedResidence = computed(
    () => this.listed().find(({ _id }) => _id === this.selectedResidenceId()) ?? this.listed().at(0),
  );
  /** Whoever only asks to join doesn't see the household. */
  readonly home = computed(() => {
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
      const home = this.home();
      if (home) untracked(() => void this.household.load(home));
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
    return unit.requesters.some(each => sameId(each, this.user));
  }

  isVoterOrAdmin(unit: Residence): boolean {
    return this.isAdmin || unit.isOwner(this.user);
  }

  /** An owner lets people in where the administration needn't. */
  mayAnswerRequests(unit: Residence): boolean {
    return this.isAdmin || (!this.condoNeedsRequest && unit.isOwner(this.user));
  }

  /** Whether the person may choose who owns the unit and who lives there. */
  canChoosePeople(unit: Residence): boolean {
    const ownersMay = !!this.condo.generalParams.residences?.voterCanAddResidenceUser;
    return this.isAdmin || (ownersMay && unit.isOwner(this.user));
  }

  /** Shows one more unit. */
  async add(id: string) {
    const unit = await this.getResidence(id);
    this.userResidences.change(units => [...units, unit]);
    this.selectResidence(id);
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

  /** Changes a unit here, and for whoever else reads the person's units, as the home screen does. */
  change(id: string, changes: (before: Residence) => Partial<Residence>) {
    this.userResidences.change(units =>
      units.map(unit => (unit._id === id ? changed(unit, changes(unit)) : unit)),
    );
    const asShown = (unit: Unit) => (sameId(unit, id) && this.listed().find(({ _id }) => _id === id)) || unit;
    this.here.storeUser(user => user.withResidences(byList(list => user[list].map(asShown))));
  }

  drop(unit: Residence) {
    this.userResidences.change(units => without(units, unit));
  }

  private getResidence(id: string) {
    return this.residences.getResidenceById(this.condo._id, id, this.query);
  }

  private storeUnits(all: readonly Residence[]) {
    if (all.length) {
      const units = byList(list => all.filter(unit => this.getUserRoleOnResidence(unit) === list));
      this.here.storeUser(user => user.withResidences(units));
    }
    this.selectResidence('');
  }

  /** The list of the person's record that a unit belongs in: one only. */
  private getUserRoleOnResidence(unit: Residence): OwnList | undefined {
    if (unit.isOwner(this.user)) return 'residencesVoter';
    if (unit.isUser(this.user)) return 'residencesUser';
    return this.isRequester(unit) ? 'residencesRequester' : undefined;
  }
}

const byList = (unitsOf: (list: OwnList) => readonly Unit[]) => ({
  residencesVoter: unitsOf('residencesVoter'),
  residencesUser: unitsOf('residencesUser'),
  residencesRequester: unitsOf('residencesRequester'),
});
