/*
 * Manages condominiums and the people in them: joining, approval, roles, removal and the labels of
 * people in units. A membership or role is an identifier of the condominium in one of the person's
 * lists, so most handlers find the person and the condominium, change these lists in place and
 * notify those concerned. Single role changes meet in `setRole`, and the ways to become a resident
 * meet in `addMember`, which clears a pending request first. A request to join waits in
 * `condosRequester` until a manager approves it.
 */
import { findByEmail, mailActivationKey } from '../account.ts';
import { badRequest, forbidden, HttpError } from '../http-error.ts';
import { fullName, joinRequestNotification, notify } from '../notify.ts';
import {
  exclude,
  include,
  isManager,
  isMember,
  managersOf,
  membersOf,
  needsRequest,
  peopleOf,
  removeFromCondo,
  roleLists,
} from '../people.ts';
import { asList, isObject } from '../query.ts';
import { anything, id, personalData, text } from '../collections.ts';
import type { User } from '../records.ts';
import { gatekeeper, manager, member, only, self, systemAdmin } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import {
  bodyOf,
  changeOf,
  create,
  findOrThrow,
  listReply,
  personOf,
  recordReply,
  unmasked,
  update,
} from './common.ts';

const forMembers = only(member);
const forManagers = only(manager);
const forGateAndSelf = only(gatekeeper, self);

/**
 * Names the person's list that holds a role. `roleNotifications` is typed with it, so a role added
 * to `roleLists` doesn't compile until it has an entry there.
 */
type RoleList = (typeof roleLists)[number];

/** The systems of the makers of access hardware. */
const hardware = {
  linear: anything,
  controlId: anything,
  hikvision: anything,
  intelbras: anything,
  intelbrasStandAlone: anything,
  utech: anything,
  alphadigi: anything,
  bravas: anything,
  garen: anything,
  zkteco: anything,
};

const condoOf = (call: SignedInCall) => findOrThrow(call, 'condos', call.params['condo']);

/** The types of the notifications sent when somebody gets a role or loses it, and the role's name in their text. */
const roleNotifications: Record<RoleList, { given?: string; taken?: string; name: string }> = {
  condosOwner: { given: 'USER-NEW-CONDO-OWNER', name: 'síndico(a)' },
  condosAdmin: { given: 'USER-NEW-CONDO-ADMIN', taken: 'USER-REMOVED-CONDO-ADMIN', name: 'administrador(a)' },
  condosGatekeeper: {
    given: 'USER-NEW-CONDO-GATEKEEPER',
    taken: 'USER-REMOVED-CONDO-GATEKEEPER',
    name: 'porteiro(a)',
  },
  condosJanitor: { name: 'zelador(a)' },
  condos: { given: 'USER-NEW-CONDO-USER', name: 'condômino(a)' },
};

/** Gives a person a role in the condominium or takes it away, and notifies the person and the managers. */
function setRole(call: SignedInCall, person: User, role: RoleList, held: boolean) {
  const condo = condoOf(call);
  // A role that is already as wanted changes nothing and sends nothing. `setRoles` depends on
  // this, since it goes through all the roles each time.
  if (person[role].includes(condo._id) === held) return;
  (held ? include : exclude)(person[role], condo._id);
  const { given, taken, name } = roleNotifications[role];
  const type = held ? given : taken;
  // The list has been changed by now; only the notification is left out. That is so for a janitor
  // in both directions, and for an owner or resident who loses the role.
  if (!type) return;
  // Taking `condosAdmin` away sends the type `USER-REMOVED-CONDO-ADMIN` and a text that ends in
  // "não é mais administrador(a)".
  notify(call, [person, ...managersOf(call.store, condo._id)], {
    type,
    heading: condo.name,
    message: `${fullName(person)} ${held ? 'agora é' : 'não é mais'} ${name}`,
    condo: condo._id,
    condoUser: person._id,
  });
}

/** The handler of a route that gives a role to the person in its path, or takes it away. */
const roleHandler =
  (role: RoleList, held: boolean): Handler =>
  call =>
    setRole(call, personOf(call), role, held);

/**
 * A condominium has one owner, the "síndico". After the change, the former owner and the user who made the change are only
 * residents, as the app's confirmation says.
 */
function changeOwner(call: SignedInCall) {
  const person = personOf(call);
  const { condo = '' } = call.params;
  // Chosen before any list changes. The new owner is left out, so a manager who takes over the
  // ownership isn't made a resident by the loop.
  const becomeResidents = membersOf(call.store, condo).filter(
    user => user !== person && (user === call.me || user.condosOwner.includes(condo)),
  );
  // Changes the lists directly instead of through `setRole`, so the people who step down cause no
  // notifications; only the new owner's role does.
  for (const { condosOwner, condosAdmin, condos } of becomeResidents) {
    exclude(condosOwner, condo);
    exclude(condosAdmin, condo);
    include(condos, condo);
  }
  setRole(call, person, 'condosOwner', true);
}

/** The members of the request that sets all roles of a person at once. */
const roleFlags: Record<string, RoleList> = {
  setAsUser: 'condos',
  setAsJanitor: 'condosJanitor',
  setAsGatekeeper: 'condosGatekeeper',
  setAsAdmin: 'condosAdmin',
  setAsOwner: 'condosOwner',
};

function setRoles(call: SignedInCall) {
  const { roles } = bodyOf(call, { roles: roleFlags });
  // Without this check a body with no flag set to `true` would take every role away from the
  // person.
  if (!isObject(roles) || !Object.keys(roleFlags).some(flag => roles[flag] === true)) {
    throw badRequest('at least one role is required');
  }
  const person = personOf(call);
  // A flag that is absent counts as `false`. A body with only `setAsAdmin: true` gives that role
  // and takes the other four away, so the sender has to include the roles that should stay.
  for (const [flag, list] of Object.entries(roleFlags)) setRole(call, person, list, roles[flag] === true);
}

/** With an empty body somebody joins or is added by a manager. With fields in the body, a manager edits the person. */
function joinOrEdit(call: SignedInCall) {
  if (isObject(call.body) && Object.keys(call.body).length) {
    if (!manager(call)) throw forbidden();
    // Here the person must already belong to the condominium or have asked to join it, and only
    // the fields of `personalData` are accepted.
    return update(call, 'users', personOf(call), bodyOf(call, personalData));
  }
  const condo = condoOf(call);
  // Searches all users, because `personOf` wouldn't find somebody who has no tie to the
  // condominium yet.
  const person = findOrThrow(call, 'users', call.params['user']);
  if (person !== call.me && !isManager(call.me, condo._id)) throw forbidden();
  // Joining again is no error; it just has no effect.
  if (isMember(person, condo._id)) return;
  // A manager who adds somebody else skips the request even where the condominium demands one.
  // Only people who come by themselves have to wait for approval.
  if (person !== call.me || !needsRequest(condo)) return addMember(call, person);
  include(person.condosRequester, condo._id);
  notify(call, managersOf(call.store, condo._id), joinRequestNotification(condo, person));
}

/**
 * Ends a pending request before the role is given, so that nobody is a resident and a requester of
 * the same condominium at once.
 */
function addMember(call: SignedInCall, person: User) {
  const condo = condoOf(call);
  exclude(person.condosRequester, condo._id);
  // A request for a unit in another condominium stays.
  if (person.residenceRequester?.condo === condo._id) person.residenceRequester = null;
  setRole(call, person, 'condos', true);
}

function approve(call: SignedInCall) {
  const person = personOf(call);
  const condo = condoOf(call);
  // The person may get two notifications: the one for the new role, sent through `setRole`, and
  // the approval below.
  addMember(call, person);
  notify(call, [person], {
    type: 'USER-APPROVED',
    heading: 'Cadastro aprovado',
    message: `Seu acesso ao ${condo.name} foi aprovado`,
    condo: condo._id,
  });
}

function removePerson(call: SignedInCall) {
  const person = personOf(call);
  const condo = condoOf(call);
  // Has to be read before the removal, which ends the membership. Somebody who had only asked to
  // join is removed without a notification to the managers.
  const wasMember = isMember(person, condo._id);
  removeFromCondo(call.store, person, condo._id);
  if (!wasMember) return;
  notify(call, managersOf(call.store, condo._id), {
    type: 'USER-REMOVED',
    heading: condo.name,
    message: `${fullName(person)} não faz mais parte do condomínio`,
    condo: condo._id,
  });
}

/** Adds the person with an e-mail address to the condominium. Whoever has no account yet gets one. */
function addPerson(call: SignedInCall) {
  // Takes the address out of the other fields, so that only its trimmed form in lower case is
  // stored.
  const { email: address, ...body } = bodyOf(call, { ...personalData, email: text });
  const condo = condoOf(call);
  const email = String(address ?? '')
    .trim()
    .toLowerCase();
  if (!email.includes('@')) throw badRequest('an e-mail is required');
  let person = findByEmail(call.store, email);
  if (person && isMember(person, condo._id)) {
    throw new HttpError(409, 'CONDO_USER: User already is condo user');
  }
  if (!person) {
    // The fields of the body are used only for a new account; a person who already has one keeps
    // his or her own data. The new user isn't activated and gets a key by mail to do so.
    person = create(call, 'users', body, { email, activated: false, tempPass: true });
    mailActivationKey(call.store, person);
  }
  addMember(call, person);
  return recordReply(call, 'users', person);
}

/** Sets what a person is called in a unit, such as "locatário". */
function setLabelInUnit(call: SignedInCall) {
  const attributes = { condo: id, residence: id, userLabel: text };
  const { condoResidenceAttributes: sent } = bodyOf(call, { condoResidenceAttributes: attributes });
  if (!isObject(sent)) throw badRequest('condoResidenceAttributes is required');
  const person = personOf(call);
  const residence = findOrThrow(call, 'residences', sent['residence'])._id;
  // Drops the person's former label for this unit before adding the new one, so there is one label
  // per unit. Labels for other units stay as they are.
  person.condoResidenceAttributes = [
    ...person.condoResidenceAttributes.filter(attributes => attributes.residence !== residence),
    { condo: call.params['condo'] ?? '', residence, userLabel: String(sent['userLabel'] ?? '') },
  ];
}

/** The units that a person owns, lives in or asks to join. */
function unitsOf(call: SignedInCall) {
  // `personOf` finds only people of the condominium, and a system administrator may ask for his or her own units in any.
  const { _id } = self(call) ? call.me : personOf(call);
  // The condominium is compared too, because the store holds the units of all of them and a person
  // may have some in several.
  return call.store.data.residences.filter(
    ({ condo, voter, users, requesters }) =>
      condo === call.params['condo'] && (voter === _id || users.includes(_id) || requesters.includes(_id)),
  );
}

export const condoRoutes: Routes = {
  'GET condos': call =>
    listReply(
      call,
      'condos',
      call.store.data.condos.filter(
        ({ _id, params }) => params['searchable'] !== 'DISABLED' || isMember(call.me, _id),
      ),
    ),
  'POST condos': call => {
    const body = bodyOf(call, 'condos');
    const condo = create(call, 'condos', { ...body, phones: asList(body['phones']) }, {});
    // The creator becomes the owner without a notification. `setRole` wouldn't work here, as it
    // takes the condominium from the path and this path has none.
    include(call.me.condosOwner, condo._id);
    return recordReply(call, 'condos', condo);
  },
  'GET condos/:condo': call => recordReply(call, 'condos', condoOf(call)),
  'PUT condos/:condo': forManagers(call => update(call, 'condos', condoOf(call), changeOf(call, 'condos'))),
  'DELETE condos/:condo': only(systemAdmin)(call => {
    const condo = condoOf(call);
    // Comes before the condominium is removed, and covers those who asked to join as well as the
    // members, so that their lists don't keep pointing to a deleted record.
    for (const person of peopleOf(call.store, condo._id)) removeFromCondo(call.store, person, condo._id);
    call.store.remove('condos', condo);
  }),
  'PUT condos/:condo/hardware': forManagers(call =>
    update(call, 'condos', condoOf(call), bodyOf(call, hardware)),
  ),
  'GET condos/:condo/login-logs': forManagers(call => {
    // The log covers all condominiums, so it is narrowed to the present members; the set makes the
    // test for each entry quick.
    const people = new Set(membersOf(call.store, condoOf(call)._id).map(({ _id }) => _id));
    return listReply(
      call,
      'logins',
      call.store.data.logins.filter(({ user }) => people.has(String(user))),
    );
  }),
  'POST condos/:condo/import': forManagers(() => ({})),

  'GET condos/:condo/users': forMembers(call =>
    listReply(call, 'users', peopleOf(call.store, condoOf(call)._id)),
  ),
  'POST condos/:condo/users': forMembers(addPerson),
  'GET condos/:condo/users/:user': forMembers(call => recordReply(call, 'users', personOf(call))),
  'PUT condos/:condo/users/:user': joinOrEdit,
  'DELETE condos/:condo/users/:user': only(manager, self)(removePerson),
  'GET condos/:condo/users/:user/lgpd/:field': forGateAndSelf(call => {
    // Called only for its 404: `unmasked` searches all users, and this keeps the route to people
    // of the condominium.
    personOf(call);
    return unmasked('users', 'user')(call);
  }),
  'GET condos/:condo/users/:user/residences': forGateAndSelf(call =>
    listReply(call, 'residences', unitsOf(call)),
  ),
  'PUT condos/:condo/users/:user/approve': forManagers(approve),
  'PUT condos/:condo/users/:user/admins': forManagers(roleHandler('condosAdmin', true)),
  'DELETE condos/:condo/users/:user/admins': forManagers(roleHandler('condosAdmin', false)),
  'PUT condos/:condo/users/:user/owners': forManagers(changeOwner),
  'PUT condos/:condo/users/:user/gatekeeper': forManagers(roleHandler('condosGatekeeper', true)),
  'DELETE condos/:condo/users/:user/gatekeeper': forManagers(roleHandler('condosGatekeeper', false)),
  'PUT condos/:condo/users/:user/janitor': forManagers(roleHandler('condosJanitor', true)),
  'DELETE condos/:condo/users/:user/janitor': forManagers(roleHandler('condosJanitor', false)),
  'PUT condos/:condo/users/:user/roles': forManagers(setRoles),
  'PUT condos/:condo/users/:user/condoResidenceAttributes': forManagers(setLabelInUnit),
};
