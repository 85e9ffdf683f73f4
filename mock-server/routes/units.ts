import { fullName, notify } from '../notify.ts';
import {
  addToUnit,
  exclude,
  include,
  isManager,
  livesIn,
  managersOf,
  needsRequest,
  setOwner,
  takeFromUnit,
} from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import type { Row, Unit, User } from '../records.ts';
import { badRequest, forbidden, HttpError } from '../http-error.ts';
import { keepIdentifiers } from '../reply.ts';
import { household, manager, member, only, self, staff, unitOwner } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import {
  bodyOf,
  update,
  create,
  listReply,
  findOrThrow,
  personOf,
  resource,
  recordReply,
  unmasked,
} from './common.ts';

const members = only(member);
const managers = only(manager);
const managersOrOwner = only(manager, unitOwner);
const householdOrStaff = only(household, staff);

const unitOf = (call: SignedInCall) => findOrThrow(call, 'residences', call.params['residence']);
const unitsOf = ({ store, params }: SignedInCall) =>
  store.data.residences.filter(({ condo }) => condo === params['condo']);

/** One unit, or many at once. A taken identification refuses them all. */
function createUnits(call: SignedInCall) {
  const condo = findOrThrow(call, 'condos', call.params['condo']);
  if (!isManager(call.me, condo._id) && condo.params['residenceCreation'] !== 'PERMITTED') throw forbidden();
  const taken = new Set(unitsOf(call).map(unit => unit.identification));
  const bodies = asList(call.body).map(body => {
    const identification = isObject(body) && body['identification'];
    if (!isObject(body) || typeof identification !== 'string') throw badRequest('an identification is due');
    if (taken.has(identification)) {
      throw new HttpError(
        409,
        `E11000 duplicate key error collection: residences index: condo_1_identification_1 dup key: "${identification}"`,
      );
    }
    taken.add(identification);
    return body;
  });
  const units = bodies.map(body => create(call, 'residences', body, { condo: condo._id }));
  if (!isManager(call.me, condo._id)) for (const unit of units) setOwner(call.store, unit, call.me);
  const shown = units.map(unit => recordReply(call, 'residences', unit));
  return Array.isArray(call.body) ? shown : shown[0];
}

function tell(call: SignedInCall, unit: Unit, person: User, type: string, does: string) {
  const people = [
    person,
    ...managersOf(call.store, unit.condo),
    ...call.store.data.users.filter(livesHere(unit)),
  ];
  notify(call, people, {
    type,
    heading: `Unidade ${unit.identification}`,
    message: `${fullName(person)} ${does} "${unit.identification}"`,
    condo: unit.condo,
    residence: unit._id,
    condoUser: person._id,
  });
}

const livesHere = (unit: Unit) => (user: User) => unit.users.includes(user._id) || unit.voter === user._id;

/** The management puts people in; anybody else asks, unless the condominium lets everybody in. */
function enter(call: SignedInCall) {
  const unit = unitOf(call);
  const person = personOf(call);
  if (unit.users.includes(person._id)) return;
  const condo = findOrThrow(call, 'condos', unit.condo);
  if (isManager(call.me, condo._id) || !needsRequest(condo)) return settle(call);
  addToUnit(unit, person, 'requesters');
  tell(call, unit, person, 'USER-NEW-RESIDENCE-REQUESTER', 'está solicitando acesso à unidade');
}

function settle(call: SignedInCall) {
  const unit = unitOf(call);
  const person = personOf(call);
  takeFromUnit(unit, person, 'requesters');
  addToUnit(unit, person, 'users');
  tell(call, unit, person, 'USER-NEW-RESIDENCE-USER', 'agora mora na unidade');
}

function takeOut(call: SignedInCall) {
  takeFromUnit(unitOf(call), personOf(call), 'users');
  takeFromUnit(unitOf(call), personOf(call), 'requesters');
}

function makeOwner(call: SignedInCall) {
  setOwner(call.store, unitOf(call), personOf(call));
  tell(call, unitOf(call), personOf(call), 'USER-NEW-RESIDENCE-VOTER', 'agora é proprietário(a) da unidade');
}

/** Tells the management of a new record of a unit. */
const announce =
  (type: string, heading: string, nameField: string) =>
  (call: SignedInCall, { residence, condo, [nameField]: name }: Row) => {
    const unit = call.store.find('residences', residence);
    if (!unit) return;
    notify(call, managersOf(call.store, String(condo)), {
      type,
      heading,
      message: `${String(name)} "${unit.identification}"`,
      condo: String(condo),
      residence: unit._id,
    });
  };

const ofHousehold = { read: [household, staff], write: [household, staff] };
const ofCondo = { write: [staff] };

function removeUnit(call: SignedInCall) {
  const unit = unitOf(call);
  for (const user of call.store.data.users) {
    takeFromUnit(unit, user, 'users');
    takeFromUnit(unit, user, 'requesters');
  }
  setOwner(call.store, unit, undefined);
  call.store.remove('residences', unit);
}

const documentsOf = (body: JsonObject) => asList(keepIdentifiers('documents', body['documents'])).map(String);

export const unitRoutes: Routes = {
  'GET condos/:condo/residences': members(call => listReply(call, 'residences', unitsOf(call))),
  /** Those who wait for approval choose their unit by it. */
  'GET condos/:condo/residences/identification': call => {
    call.total = unitsOf(call).length;
    return unitsOf(call).map(({ _id, identification }) => ({ _id, identification }));
  },
  'POST condos/:condo/residences': members(createUnits),
  'GET condos/:condo/residences/:residence': members(call => recordReply(call, 'residences', unitOf(call))),
  'PUT condos/:condo/residences/:residence': managers(call =>
    update(call, 'residences', unitOf(call), bodyOf(call)),
  ),
  'DELETE condos/:condo/residences/:residence': managers(removeUnit),

  'GET condos/:condo/residences/:residence/users': members(call =>
    listReply(
      call,
      'users',
      call.store.data.users.filter(({ _id }) => unitOf(call).users.includes(_id)),
    ),
  ),
  'PUT condos/:condo/residences/:residence/users/:user': only(self, manager, unitOwner)(enter),
  'DELETE condos/:condo/residences/:residence/users/:user': only(self, manager, unitOwner)(takeOut),
  'PUT condos/:condo/residences/:residence/users/:user/approve': managersOrOwner(settle),
  'PUT condos/:condo/residences/:residence/users/:user/reject': managersOrOwner(call =>
    takeFromUnit(unitOf(call), personOf(call), 'requesters'),
  ),
  'PUT condos/:condo/residences/:residence/users/:user/voter': managersOrOwner(makeOwner),
  'DELETE condos/:condo/residences/:residence/voter': managersOrOwner(call =>
    setOwner(call.store, unitOf(call), undefined),
  ),

  'PUT condos/:condo/residences/:residence/documents': householdOrStaff(call => {
    for (const file of documentsOf(bodyOf(call))) include(unitOf(call).documents, file);
  }),
  'DELETE condos/:condo/residences/:residence/documents/:file': householdOrStaff(call =>
    exclude(unitOf(call).documents, call.params['file'] ?? ''),
  ),
  'PUT condos/:condo/residences/:residence/panic-events': householdOrStaff(call => {
    const { residentCanUsePanicEvent } = bodyOf(call);
    Object.assign(unitOf(call).params, { residentCanUsePanicEvent, lastPanicEventUpdatedBy: call.me._id });
  }),
  'PUT condos/:condo/residences/:residence/emergency-contacts': householdOrStaff(call => {
    const { emergencyContacts } = bodyOf(call);
    update(call, 'residences', unitOf(call), { emergencyContacts: asList(emergencyContacts) });
  }),

  ...resource('condos/:condo/residences/:residence/dependents', 'dependents', {
    ...ofHousehold,
    afterCreate: announce('DEPENDENT-NEW', 'Novo dependente', 'name'),
  }),
  ...resource('condos/:condo/residences/:residence/pets', 'pets', {
    ...ofHousehold,
    afterCreate: announce('PET-NEW', 'Novo pet', 'name'),
  }),
  ...resource('condos/:condo/residences/:residence/vehicles', 'vehicles', {
    ...ofHousehold,
    afterCreate: announce('VEHICLE-NEW', 'Novo veículo', 'plate'),
  }),

  ...resource('condos/:condo/dependents', 'dependents', ofCondo),
  'GET condos/:condo/dependents/:id/lgpd/:field': members(call => {
    const { residence } = findOrThrow(call, 'dependents', call.params['id']);
    if (!staff(call) && !livesIn(call.me, String(residence))) throw forbidden();
    return unmasked('dependents')(call);
  }),
  ...resource('condos/:condo/pets', 'pets', ofCondo),
  ...resource('condos/:condo/vehicles', 'vehicles'),
};
