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
import { addApartments, addHouses, addPerson, settleFamilies } from './seed/people.ts';
import { addReservations } from './seed/reservations.ts';
import { addTerms } from './seed/terms.ts';
import { addOneOfEverything } from './seed/units.ts';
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

/** One log-in for each kind of person. */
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

export function seed(store: Store) {
  const acacias = addAcacias(store);
  const vilaSolar = addVilaSolar(store);
  const apartments = addApartments(store, acacias);
  const houses = addHouses(store, vilaSolar);
  const cast = addDemoPeople(store, acacias, vilaSolar);

  const home = (person: User, unit: Unit, owner: User) => {
    addToUnit(unit, person, 'users');
    setOwner(store, unit, owner);
    person.defaultResidence ??= unit._id;
  };
  const [ownerHome, unitOwnerHome, residentHome] = ['302A', '502B', '204C'].map(name =>
    apartments.find(({ identification }) => identification === name)!,
  );
  settleFamilies(
    store,
    acacias,
    apartments.filter(unit => ![ownerHome, unitOwnerHome, residentHome].includes(unit)),
    20,
  );
  const neighbours = membersOf(store, acacias._id).filter(person => person.residencesUser.length);
  home(cast.owner, ownerHome!, cast.owner);
  home(cast.unitOwner, unitOwnerHome!, cast.unitOwner);
  home(cast.resident, residentHome!, neighbours[0]!);
  settleFamilies(store, vilaSolar, houses.slice(0, 10), 300);
  home(cast.unitOwner, houses[11]!, cast.unitOwner);

  addRequesters(store, acacias, apartments, neighbours);
  addHouseholds(store, acacias, apartments, cast.gatekeeper);
  addFeed(store, acacias, apartments, { ...cast, neighbours });
  addVillaFeed(store, vilaSolar, cast.admin, membersOf(store, vilaSolar._id));
  addNotifications(store, acacias, Object.values(cast));
  addFinances(store, acacias, cast.admin);
  addGate(store, acacias, cast);
  addReservations(store, acacias, apartments);
  addVisitors(store, acacias, cast);
  addTerms(store);
  addCommunity(store, acacias, vilaSolar);
  addOneOfEverything(store, unitOwnerHome!);
  addDevices(store, acacias, apartments);
  addKeys(store, acacias);
  addDocuments(store, acacias, cast.owner);
  addMaintenance(store, acacias, cast);
}

/** The demo people; two of them belong to both condominiums. */
function addDemoPeople(store: Store, acacias: Condo, vilaSolar: Condo) {
  const add = ({ name, email }: DemoPerson, number: number, own: Partial<User>) => {
    const [firstName, lastName] = name.split(' ');
    return addPerson(store, number, { firstName, lastName, email, ...own });
  };
  const here = () => [acacias._id];
  const both = [acacias._id, vilaSolar._id];
  const atHome = { defaultCondo: acacias._id };

  add(demo.waiting, 7, { condosRequester: here() });
  add(demo.withoutCondo, 8, {});
  add(demo.blocked, 9, { condos: here(), activated: false, blocked: true, ...atHome });
  // Without any condominium of her own she would be led to the sign-up; in this one she holds no role.
  add(demo.systemAdmin, 13, { isSystemAdmin: true, condos: [vilaSolar._id], ...atHome });
  store.add('users', { email: demo.withoutData.email, activated: false, signupStep: 1 });
  return {
    owner: add(demo.owner, 1, { condosOwner: here(), condos: here(), ...atHome }),
    admin: add(demo.admin, 2, { condosAdmin: here(), condosOwner: [vilaSolar._id], ...atHome }),
    unitOwner: add(demo.unitOwner, 6, { condos: both, ...atHome }),
    resident: add(demo.resident, 11, { condos: here(), ...atHome }),
    gatekeeper: add(demo.gatekeeper, 12, { condosGatekeeper: here(), ...atHome }),
    janitor: add(demo.janitor, 16, { condosJanitor: here(), ...atHome }),
  };
}

/** People who want to come in: to the condominium, with and without a unit, and to one unit. */
function addRequesters(store: Store, { _id }: Condo, units: Unit[], [, neighbour]: User[]) {
  const asks = (number: number, index: number, role: string) =>
    addPerson(store, number, {
      condosRequester: [_id],
      residenceRequester: { condo: _id, residence: units[index]!._id, role },
    });
  asks(401, 7, 'OWNER_AND_RESIDENT');
  asks(402, 27, 'RESIDENT_ONLY');
  addToUnit(units[30]!, neighbour!, 'requesters');
}
