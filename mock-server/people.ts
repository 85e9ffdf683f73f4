import type { Condo, Occurrence, Unit, User } from './records.ts';
import type { Store } from './store.ts';

/** The lists of a person that name the condominiums where the person has a role. */
export const roleLists = [
  'condosOwner',
  'condosAdmin',
  'condosGatekeeper',
  'condosJanitor',
  'condos',
] as const;

export const isManager = (user: User, condo: string) =>
  user.isSystemAdmin || user.condosOwner.includes(condo) || user.condosAdmin.includes(condo);

export const isStaff = (user: User, condo: string) =>
  isManager(user, condo) || user.condosGatekeeper.includes(condo);

/** Janitors carry parcels too; the rest of the gate's work is not theirs. */
export const worksAtGate = (user: User, condo: string, subType: unknown) =>
  isStaff(user, condo) || (subType === 'DELIVERY' && user.condosJanitor.includes(condo));

export const isMember = (user: User, condo: string) =>
  user.isSystemAdmin || roleLists.some(list => user[list].includes(condo));

/** Everybody whom a condominium lists: its people and those who ask to join. */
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

/** Notices and votings are for everybody; the rest for those it concerns and those who run the condominium. */
export function canSee(
  user: User,
  { type, condo, createdBy, viewers, residence, ...rest }: Occurrence,
): boolean {
  if (!isMember(user, condo)) return false;
  if (type !== 'PRIVATE' && type !== 'GATE') return true;
  return (
    createdBy === user._id ||
    viewers.users.includes(user._id) ||
    viewers.residences.some(unit => livesIn(user, unit)) ||
    (type === 'PRIVATE'
      ? isManager(user, condo)
      : worksAtGate(user, condo, rest.subType) || livesIn(user, residence) || rest['destUser'] === user._id)
  );
}

/** A chat is between its resident and whoever may speak for the gate. */
export const isInChat = (person: User, { condo, user }: { condo: string; user: string }) =>
  person._id === user || isStaff(person, condo);

export function include(list: string[], id: string) {
  if (!list.includes(id)) list.push(id);
}

export function exclude(list: string[], id: string) {
  const index = list.indexOf(id);
  if (index >= 0) list.splice(index, 1);
}

/** A unit names its people, and each of them names the unit. */
const unitLists = { users: 'residencesUser', requesters: 'residencesRequester' } as const;

export function addToUnit(unit: Unit, user: User, list: keyof typeof unitLists) {
  include(unit[list], user._id);
  include(user[unitLists[list]], unit._id);
}

export function takeFromUnit(unit: Unit, user: User, list: keyof typeof unitLists) {
  exclude(unit[list], user._id);
  exclude(user[unitLists[list]], unit._id);
}

/** A unit has one owner, who votes for it, or none. */
export function setOwner(store: Store, unit: Unit, owner: User | undefined) {
  const former = store.find('users', unit.voter);
  if (former) exclude(former.residencesVoter, unit._id);
  unit.voter = owner?._id ?? null;
  if (!owner) return;
  include(owner.residencesVoter, unit._id);
  takeFromUnit(unit, owner, 'requesters');
}

/** Takes somebody out of a condominium, with all roles and units there. */
export function removeFromCondo(store: Store, user: User, condo: string) {
  for (const list of [...roleLists, 'condosRequester' as const]) exclude(user[list], condo);
  for (const unit of store.data.residences.filter(one => one.condo === condo)) {
    takeFromUnit(unit, user, 'users');
    takeFromUnit(unit, user, 'requesters');
    if (unit.voter === user._id) setOwner(store, unit, undefined);
  }
  if (user.residenceRequester?.condo === condo) user.residenceRequester = null;
  if (user.defaultCondo === condo) user.defaultCondo = null;
}

export const needsRequest = ({ params }: Condo) => params['newUsers'] !== 'NO_NEED_REQUEST';
