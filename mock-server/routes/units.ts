/*
 * Manages a condominium's units and what belongs to them: residents, requests to join, the owner,
 * documents, emergency contacts, dependents, pets and vehicles. Handlers find their unit and
 * person from the path through `unitOf` and `personOf`, so one can hand over to another with
 * nothing but the call. A person either joins at once or waits among the `requesters` until the
 * request is approved or rejected. The route table says who may do what, and some handlers add
 * checks that depend on the records.
 */
import { badRequest, forbidden, HttpError } from '../http-error.ts';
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
import { asList, type JsonObject } from '../query.ts';
import { collections, flag, id, text } from '../collections.ts';
import type { Row, Unit, User } from '../records.ts';
import { keepIdentifiers } from '../reply.ts';
import { gatekeeper, household, manager, member, only, self, staff, unitOwner } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import {
  bodyOf,
  changeOf,
  checkFields,
  create,
  findOrThrow,
  listReply,
  personOf,
  recordReply,
  resource,
  unmasked,
  update,
} from './common.ts';

const forMembers = only(member);
const forManagers = only(manager);
const forManagersOrOwner = only(manager, unitOwner);
const forHouseholdOrManagers = only(household, manager);

const unitOf = (call: SignedInCall) => findOrThrow(call, 'residences', call.params['residence']);
const unitsOf = ({ store, params }: SignedInCall) =>
  store.data.residences.filter(({ condo }) => condo === params['condo']);

/** Creates one unit or a list of them. If one identification is taken, none is created. */
function createUnits(call: SignedInCall) {
  const condo = findOrThrow(call, 'condos', call.params['condo']);
  // A member who isn't a manager may create units only where the condominium permits it.
  if (!isManager(call.me, condo._id) && condo.params['residenceCreation'] !== 'PERMITTED') throw forbidden();
  const taken = new Set(unitsOf(call).map(unit => unit.identification));
  // Checking and creating are separate passes. An error in the third unit must be thrown before
  // the first one is stored, or half of the list would remain.
  const bodies = asList(call.body).map(sent => {
    const body = checkFields(sent, collections.residences);
    const { identification } = body;
    if (typeof identification !== 'string') throw badRequest('an identification is required');
    if (taken.has(identification)) {
      // The text has the form of MongoDB's duplicate key error. A caller that looks for "E11000"
      // would miss a reworded message.
      throw new HttpError(
        409,
        `E11000 duplicate key error collection: residences index: condo_1_identification_1 dup key: "${identification}"`,
      );
    }
    // Adding each identification catches duplicates within the request as well: if "102" is sent
    // twice, the second is refused even though no such unit exists yet.
    taken.add(identification);
    return body;
  });
  const units = bodies.map(body => create(call, 'residences', body, { condo: condo._id }));
  // Someone who isn't a manager becomes the owner of the units they create. This comes before the
  // replies are built, so that those are made from units that already have their owner.
  if (!isManager(call.me, condo._id)) for (const unit of units) setOwner(call.store, unit, call.me);
  const shown = units.map(unit => recordReply(call, 'residences', unit));
  // A list is answered with a list, even if it has one unit, and a single object with a single
  // object.
  return Array.isArray(call.body) ? shown : shown[0];
}

/** Notifies the person, the managers and the unit's people. The text is "<person> <does> <unit>". */
function notifyOf(call: SignedInCall, unit: Unit, person: User, type: string, does: string) {
  // The voter is matched besides the residents, so an owner who isn't among `users` is told too.
  const unitPeople = call.store.data.users.filter(
    ({ _id }) => unit.users.includes(_id) || unit.voter === _id,
  );
  // The person is named separately because someone who only asks to join isn't in `users` yet.
  const people = [person, ...managersOf(call.store, unit.condo), ...unitPeople];
  notify(call, people, {
    type,
    heading: `Unidade ${unit.identification}`,
    message: `${fullName(person)} ${does} "${unit.identification}"`,
    condo: unit.condo,
    residence: unit._id,
    condoUser: person._id,
  });
}

/** Managers add people at once. Others only ask for it, unless the condominium needs no approval. */
function addOrRequest(call: SignedInCall) {
  const unit = unitOf(call);
  const person = personOf(call);
  // Someone who already lives in the unit is left as they are, and nobody is notified.
  if (unit.users.includes(person._id)) return;
  const condo = findOrThrow(call, 'condos', unit.condo);
  // `addResident` finds the same unit and person again from the path, so the call is all it needs.
  if (isManager(call.me, condo._id) || !needsRequest(condo)) return addResident(call);
  addToUnit(unit, person, 'requesters');
  notifyOf(call, unit, person, 'USER-NEW-RESIDENCE-REQUESTER', 'está solicitando acesso à unidade');
}

/**
 * Serves both the approval of a request and the direct way in from `addOrRequest`. It takes the
 * person off the requesters before adding them to the residents, so that no request stays open for
 * someone who has moved in.
 */
function addResident(call: SignedInCall) {
  const unit = unitOf(call);
  const person = personOf(call);
  takeFromUnit(unit, person, 'requesters');
  addToUnit(unit, person, 'users');
  notifyOf(call, unit, person, 'USER-NEW-RESIDENCE-USER', 'agora mora na unidade');
}

/**
 * Clears both lists, so the same route lets a resident leave and a requester withdraw. Nobody is
 * notified.
 */
function removeResident(call: SignedInCall) {
  takeFromUnit(unitOf(call), personOf(call), 'users');
  takeFromUnit(unitOf(call), personOf(call), 'requesters');
}

function makeOwner(call: SignedInCall) {
  // The owner is set first because `notifyOf` chooses whom to tell by the unit's voter at that
  // moment.
  setOwner(call.store, unitOf(call), personOf(call));
  notifyOf(
    call,
    unitOf(call),
    personOf(call),
    'USER-NEW-RESIDENCE-VOTER',
    'agora é proprietário(a) da unidade',
  );
}

/** For `afterCreate`: notifies the managers of a new record of a unit, with the record's name from one of its fields. */
const notifyManagers =
  (type: string, heading: string, nameField: string) =>
  (call: SignedInCall, { residence, condo, [nameField]: name }: Row) => {
    // The unit comes from the new record, not from the path. If it isn't in the store, the record
    // stays but no notification is sent.
    const unit = call.store.find('residences', residence);
    if (!unit) return;
    // With "plate" as the name field, a vehicle "ABC1D23" of unit "101" gives the message `ABC1D23
    // "101"`.
    notify(call, managersOf(call.store, String(condo)), {
      type,
      heading,
      message: `${String(name)} "${unit.identification}"`,
      condo: String(condo),
      residence: unit._id,
    });
  };

/**
 * Staff may read these records, but changing them is left to the household and the managers.
 */
const ofHousehold = { read: [household, staff], write: [household, manager] };
/**
 * Has no `afterCreate`, so a dependent or pet created through the condominium's own routes doesn't
 * set off `notifyManagers`, unlike one created under its unit.
 */
const ofCondo = { write: [manager] };

function removeUnit(call: SignedInCall) {
  const unit = unitOf(call);
  // Everybody is detached while the unit still exists, because the helpers need it. The loop goes
  // over the store's users: one over `unit.users` could skip people while the helper takes them
  // out.
  for (const user of call.store.data.users) {
    takeFromUnit(unit, user, 'users');
    takeFromUnit(unit, user, 'requesters');
  }
  // An owner of `undefined` leaves the unit without one, as in the route that deletes the voter.
  setOwner(call.store, unit, undefined);
  call.store.remove('residences', unit);
}

/**
 * Turns each entry into a string, the type that the `:file` parameter has when a document is
 * removed.
 */
const documentsOf = (body: JsonObject) => asList(keepIdentifiers('documents', body['documents'])).map(String);

export const unitRoutes: Routes = {
  'GET condos/:condo/residences': forMembers(call => listReply(call, 'residences', unitsOf(call))),
  // Open to everybody: people who ask to join the condominium choose their unit from this list.
  'GET condos/:condo/residences/identification': call => {
    // The total is set by hand because this reply doesn't go through `listReply`. No right is
    // required here, so only the identifier and the identification are given out; a field added to
    // this list would be visible to whoever calls it.
    call.total = unitsOf(call).length;
    return unitsOf(call).map(({ _id, identification }) => ({ _id, identification }));
  },
  'POST condos/:condo/residences': forMembers(createUnits),
  'GET condos/:condo/residences/:residence': forMembers(call =>
    recordReply(call, 'residences', unitOf(call)),
  ),
  'PUT condos/:condo/residences/:residence': forManagers(call =>
    update(call, 'residences', unitOf(call), changeOf(call, 'residences')),
  ),
  'DELETE condos/:condo/residences/:residence': forManagers(removeUnit),

  'GET condos/:condo/residences/:residence/users': forMembers(call =>
    listReply(
      call,
      'users',
      call.store.data.users.filter(({ _id }) => unitOf(call).users.includes(_id)),
    ),
  ),
  'PUT condos/:condo/residences/:residence/users/:user': only(self, manager, unitOwner)(addOrRequest),
  'DELETE condos/:condo/residences/:residence/users/:user': only(self, manager, unitOwner)(removeResident),
  'PUT condos/:condo/residences/:residence/users/:user/approve': forManagersOrOwner(addResident),
  'PUT condos/:condo/residences/:residence/users/:user/reject': forManagersOrOwner(call =>
    takeFromUnit(unitOf(call), personOf(call), 'requesters'),
  ),
  'PUT condos/:condo/residences/:residence/users/:user/voter': forManagersOrOwner(makeOwner),
  'DELETE condos/:condo/residences/:residence/voter': forManagersOrOwner(call =>
    setOwner(call.store, unitOf(call), undefined),
  ),

  'PUT condos/:condo/residences/:residence/documents': forHouseholdOrManagers(call => {
    // Adds the sent files to the unit's documents one by one instead of replacing the list.
    for (const file of documentsOf(bodyOf(call, { documents: [id] }))) include(unitOf(call).documents, file);
  }),
  'DELETE condos/:condo/residences/:residence/documents/:file': forHouseholdOrManagers(call =>
    exclude(unitOf(call).documents, call.params['file'] ?? ''),
  ),
  'PUT condos/:condo/residences/:residence/panic-events': forHouseholdOrManagers(call => {
    const { residentCanUsePanicEvent } = bodyOf(call, { residentCanUsePanicEvent: flag });
    // Merges into the existing `params`, so the unit's other settings survive, and records who
    // made the last change.
    Object.assign(unitOf(call).params, { residentCanUsePanicEvent, lastPanicEventUpdatedBy: call.me._id });
  }),
  'PUT condos/:condo/residences/:residence/emergency-contacts': forHouseholdOrManagers(call => {
    const contact = { name: text, phone: text, parentage: text };
    // The contacts are handed to `update` as a whole list, unlike the documents above.
    const { emergencyContacts } = bodyOf(call, { emergencyContacts: [contact] });
    update(call, 'residences', unitOf(call), { emergencyContacts: asList(emergencyContacts) });
  }),

  ...resource('condos/:condo/residences/:residence/dependents', 'dependents', {
    ...ofHousehold,
    afterCreate: notifyManagers('DEPENDENT-NEW', 'Novo dependente', 'name'),
  }),
  ...resource('condos/:condo/residences/:residence/pets', 'pets', {
    ...ofHousehold,
    afterCreate: notifyManagers('PET-NEW', 'Novo pet', 'name'),
  }),
  ...resource('condos/:condo/residences/:residence/vehicles', 'vehicles', {
    ...ofHousehold,
    afterCreate: notifyManagers('VEHICLE-NEW', 'Novo veículo', 'plate'),
  }),

  ...resource('condos/:condo/dependents', 'dependents', ofCondo),
  'GET condos/:condo/dependents/:id/lgpd/:field': forMembers(call => {
    const { residence } = findOrThrow(call, 'dependents', call.params['id']);
    // Being a member is enough to reach this route but not to see the field: apart from
    // gatekeepers, the caller must live in the dependent's unit. The check has to come before
    // `unmasked`, whose handler is called at once with the same call.
    if (!gatekeeper(call) && !livesIn(call.me, String(residence))) throw forbidden();
    return unmasked('dependents')(call);
  }),
  ...resource('condos/:condo/pets', 'pets', ofCondo),
  ...resource('condos/:condo/vehicles', 'vehicles'),
};
