/*
 * Builds the demo data in one pass: condominiums first, then their units and people, and last the
 * content that belongs to them. Everything goes into the one store that is passed along, and the
 * units and people returned by the early steps are handed to the later ones. The order matters,
 * since homes are given out by name or index and the lists of members are read from the store at
 * the moment of the call. The people who can log in are also exported as a list.
 */
import { demoPassword } from './account.ts';
import { addToUnit, membersOf, setOwner } from './people.ts';
import type { Condo, Unit, User } from './records.ts';
import { addCommunity } from './seed/community.ts';
import { addAcacias, addVilaSolar } from './seed/condos.ts';
import { addDevices } from './seed/devices.ts';
import { addDocuments } from './seed/documents.ts';
import { addFeed, addNotifications, addVillaFeed } from './seed/feed.ts';
import { addFinances } from './seed/finance.ts';
import { addGate } from './seed/gate.ts';
import { addHouseholds } from './seed/household.ts';
import { addKeys } from './seed/keys.ts';
import { addMaintenance } from './seed/maintenance.ts';
import { addApartments, addFamilies, addHouses, addPerson } from './seed/people.ts';
import { addReservations } from './seed/reservations.ts';
import { addTerms } from './seed/terms.ts';
import { addSpecialCases } from './seed/units.ts';
import { addVisitors } from './seed/visitors.ts';
import type { Store } from './store.ts';

export interface DemoPerson {
  /** What the person is, in Portuguese. */
  role: string;
  name: string;
  email: string;
  password: string;
}

const demoPerson = (role: string, name: string, mailName: string): DemoPerson => ({
  role,
  name,
  email: `${mailName}@lotmira.test`,
  password: demoPassword,
});

/** One log-in for each role or state that an account can have. */
const demo = {
  owner: demoPerson('síndica', 'Helena Duarte', 'helena'),
  admin: demoPerson('administrador', 'Rogério Tavares', 'rogerio'),
  unitOwner: demoPerson('proprietário e morador', 'Marcos Andrade', 'marcos'),
  resident: demoPerson('moradora', 'Júlia Ferraz', 'julia'),
  gatekeeper: demoPerson('porteiro', 'Severino Lima', 'severino'),
  janitor: demoPerson('zelador', 'Adilson Prado', 'adilson'),
  waiting: demoPerson('aguardando aprovação', 'Camila Rocha', 'camila'),
  withoutData: demoPerson('cadastro sem dados pessoais', '', 'novo'),
  withoutCondo: demoPerson('cadastro sem condomínio', 'Bruno Salles', 'bruno'),
  blocked: demoPerson('conta inativa', 'Tereza Nogueira', 'tereza'),
  systemAdmin: demoPerson('administradora do sistema', 'Renata Vilela', 'renata'),
};

export const demoPeople: DemoPerson[] = Object.values(demo);

/** Fills the store with the demo data of two condominiums. */
export function seed(store: Store) {
  const acacias = addAcacias(store);
  const vilaSolar = addVilaSolar(store);
  const apartments = addApartments(store, acacias);
  const houses = addHouses(store, vilaSolar);
  const people = addDemoPeople(store, acacias, vilaSolar);

  // The first home stays the default one: `unitOwner` moves into 502B and later into a house, and
  // `??=` leaves 502B in `defaultResidence`. The owner may be someone other than the person who
  // moves in.
  const moveIn = (person: User, unit: Unit, owner: User) => {
    addToUnit(unit, person, 'users');
    setOwner(store, unit, owner);
    person.defaultResidence ??= unit._id;
  };
  // The name must exist among the apartments: the `!` hides a miss from the type checker, and the
  // failure would surface only where the unit is used.
  const apartmentOf = (name: string) => apartments.find(({ identification }) => identification === name)!;
  const ownerHome = apartmentOf('302A');
  const unitOwnerHome = apartmentOf('502B');
  const residentHome = apartmentOf('204C');
  // The three demo homes are held back, so that no family is put there before the demo people move
  // in.
  const otherApartments = apartments.filter(unit => ![ownerHome, unitOwnerHome, residentHome].includes(unit));
  addFamilies(store, acacias, otherApartments, 20);
  // Read after the families are in and before the demo people get a home, so that the filter on
  // `residencesUser` leaves out members without a unit.
  const neighbours = membersOf(store, acacias._id).filter(person => person.residencesUser.length);
  moveIn(people.owner, ownerHome, people.owner);
  moveIn(people.unitOwner, unitOwnerHome, people.unitOwner);
  moveIn(people.resident, residentHome, neighbours[0]!);
  // Only the first ten houses are offered to families; `houses[11]` lies outside the slice and is
  // kept for the next line.
  addFamilies(store, vilaSolar, houses.slice(0, 10), 300);
  moveIn(people.unitOwner, houses[11]!, people.unitOwner);

  // Takes the second neighbour, since the first one has just become the owner of the resident's
  // apartment.
  addRequesters(store, acacias, apartments, neighbours[1]!);
  addHouseholds(store, acacias, apartments, people.gatekeeper);
  addFeed(store, acacias, apartments, { ...people, neighbours });
  addVillaFeed(store, vilaSolar, people.admin, membersOf(store, vilaSolar._id));
  addNotifications(store, acacias, Object.values(people));
  addFinances(store, acacias, people.admin);
  addGate(store, acacias, people);
  addReservations(store, acacias, apartments);
  addVisitors(store, acacias, people);
  addTerms(store);
  addCommunity(store, acacias, vilaSolar);
  addSpecialCases(store, unitOwnerHome);
  addDevices(store, acacias, apartments);
  addKeys(store, acacias);
  addDocuments(store, acacias, people.owner);
  addMaintenance(store, acacias, people);
}

/** The demo people; two of them belong to both condominiums. */
function addDemoPeople(store: Store, acacias: Condo, vilaSolar: Condo) {
  // Splits the name at the spaces and keeps the first two words. `fields` comes last, so it can
  // override the name or the email.
  const add = ({ name, email }: DemoPerson, number: number, fields: Partial<User>) => {
    const [firstName, lastName] = name.split(' ');
    return addPerson(store, number, { firstName, lastName, email, ...fields });
  };
  // Each list is a new array: a person's lists are changed in place.
  const inAcacias = () => [acacias._id];
  // One shared array is enough here, because only one person receives it.
  const inBoth = [acacias._id, vilaSolar._id];
  const byDefault = { defaultCondo: acacias._id };

  add(demo.waiting, 7, { condosRequester: inAcacias() });
  add(demo.withoutCondo, 8, {});
  add(demo.blocked, 9, { condos: inAcacias(), activated: false, blocked: true, ...byDefault });
  // Without any condominium, she would be taken to the sign-up.
  add(demo.systemAdmin, 13, { isSystemAdmin: true, condos: [vilaSolar._id], ...byDefault });
  // Bypasses `add`, which would pass on an empty first name; this record has no name and no
  // condominium at all.
  store.add('users', { email: demo.withoutData.email, activated: false, signupStep: 1 });
  return {
    owner: add(demo.owner, 1, { condosOwner: inAcacias(), condos: inAcacias(), ...byDefault }),
    admin: add(demo.admin, 2, { condosAdmin: inAcacias(), condosOwner: [vilaSolar._id], ...byDefault }),
    unitOwner: add(demo.unitOwner, 6, { condos: inBoth, ...byDefault }),
    resident: add(demo.resident, 11, { condos: inAcacias(), ...byDefault }),
    gatekeeper: add(demo.gatekeeper, 12, { condosGatekeeper: inAcacias(), ...byDefault }),
    janitor: add(demo.janitor, 16, { condosJanitor: inAcacias(), ...byDefault }),
  };
}

/** Two people ask to join the condominium and a unit, and a neighbour asks to join another unit. */
function addRequesters(store: Store, { _id }: Condo, units: Unit[], neighbour: User) {
  // The newcomers carry the request themselves, in `condosRequester` and `residenceRequester`,
  // while the neighbour below, who already has a home, is entered through the unit.
  const addRequester = (number: number, unit: Unit, role: string) =>
    addPerson(store, number, {
      condosRequester: [_id],
      residenceRequester: { condo: _id, residence: unit._id, role },
    });
  addRequester(401, units[7]!, 'OWNER_AND_RESIDENT');
  addRequester(402, units[27]!, 'RESIDENT_ONLY');
  addToUnit(units[30]!, neighbour, 'requesters');
}
