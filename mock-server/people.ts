import type { Condo, Occurrence, Unit, User } from './records.ts';
import type { Store } from './store.ts';

/** A user has one list of condominiums for each role. */
export const roleLists = [
  'condosOwner',
  'condosAdmin',
  'condosGatekeeper',
  'condosJanitor',
  'condos',
] as const;

export const isManager = (user: User, condo: string) =>
  user.isSystemAdmin || user.condosOwner.includes(condo) || user.condosAdmin.includes(condo);

export const keepsGate = (user: User, condo: string) =>
  isManager(user, condo) || user.condosGatekeeper.includes(condo);

/** Managers, gatekeepers and janitors. */
export const isStaff = (user: User, condo: string) =>
  keepsGate(user, condo) || user.condosJanitor.includes(condo);

/** A janitor handles deliveries, but no other occurrences of the gate. */
export const worksAtGate = (user: User, condo: string, subType: unknown) =>
  subType === 'DELIVERY' ? isStaff(user, condo) : keepsGate(user, condo);

export const isMember = (user: User, condo: string) =>
  user.isSystemAdmin || roleLists.some(list => user[list].includes(condo));

/** The members of a condominium and those who ask to join it. */
export const peopleOf = (store: Store, condo: string) =>
  store.data.users.filter(user =>
    [...roleLists, 'condosRequester' as const].some(list => user[list].includes(condo)),
  );

export const membersOf = (store: Store, condo: string) =>
  store.data.users.filter(user => roleLists.some(list => user[list].includes(condo)));

export const managersOf = (store: Store, condo: string) =>
  store.data.users.filter(user => user.condosOwner.includes(condo) || user.condosAdmin.includes(condo));

export const livesIn = (user: User, unit: string | null | undefined) =>
  !!unit && (user.residencesUser.includes(unit) || user.residencesVoter.includes(unit));

/**
 * Every member sees notices, votings and public occurrences. The others are seen by their author and viewers, and by the
 * managers or, for those of the gate, by the gate's staff and the recipients.
 */
export function canSee(user: User, occurrence: Occurrence): boolean {
  const { type, subType, condo, createdBy, viewers, residence } = occurrence;
  if (!isMember(user, condo)) return false;
  if (type !== 'PRIVATE' && type !== 'GATE') return true;
  if (createdBy === user._id || viewers.users.includes(user._id)) return true;
  if (viewers.residences.some(unit => livesIn(user, unit))) return true;
  if (type === 'PRIVATE') return isManager(user, condo);
  return worksAtGate(user, condo, subType) || livesIn(user, residence) || occurrence['destUser'] === user._id;
}

/** A chat room belongs to one resident and the gate. */
export const isInChat = (person: User, { condo, user }: { condo: string; user: string }) =>
  person._id === user || keepsGate(person, condo);

/** Adds an identifier unless the list has it. */
export function include(list: string[], id: string) {
  if (!list.includes(id)) list.push(id);
}

export function exclude(list: string[], id: string) {
  const index = list.indexOf(id);
  if (index >= 0) list.splice(index, 1);
}

/** A unit lists its people, and each of them lists the unit: the unit's list, and the user's list that goes with it. */
const userListOf = { users: 'residencesUser', requesters: 'residencesRequester' } as const;

export function addToUnit(unit: Unit, user: User, list: keyof typeof userListOf) {
  include(unit[list], user._id);
  include(user[userListOf[list]], unit._id);
}

export function takeFromUnit(unit: Unit, user: User, list: keyof typeof userListOf) {
  exclude(unit[list], user._id);
  exclude(user[userListOf[list]], unit._id);
}

/** A unit has at most one owner, who votes for it. */
export function setOwner(store: Store, unit: Unit, owner: User | undefined) {
  const formerOwner = store.find('users', unit.voter);
  if (formerOwner) exclude(formerOwner.residencesVoter, unit._id);
  unit.voter = owner?._id ?? null;
  if (!owner) return;
  include(owner.residencesVoter, unit._id);
  takeFromUnit(unit, owner, 'requesters');
}

/** The person loses all roles and units in the condominium. */
export function removeFromCondo(store: Store, user: User, condo: string) {
  for (const list of [...roleLists, 'condosRequester' as const]) exclude(user[list], condo);
  for (const unit of store.data.residences.filter(residence => residence.condo === condo)) {
    takeFromUnit(unit, user, 'users');
    takeFromUnit(unit, user, 'requesters');
    if (unit.voter === user._id) setOwner(store, unit, undefined);
  }
  if (user.residenceRequester?.condo === condo) user.residenceRequester = null;
  if (user.defaultCondo === condo) user.defaultCondo = null;
}

/** Whether somebody who wants to join the condominium or a unit has to wait for an approval. */
export const needsRequest = ({ params }: Condo) => params['newUsers'] !== 'NO_NEED_REQUEST';
