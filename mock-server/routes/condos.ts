import { findByEmail, mailActivationKey } from '../account.ts';
import { fullName, notify, joinRequestNotification } from '../notify.ts';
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
import { asList, isObject, pick } from '../query.ts';
import type { User } from '../records.ts';
import { badRequest, forbidden, HttpError } from '../http-error.ts';
import { manager, member, only, self, staff, systemAdmin } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import {
  bodyOf,
  update,
  create,
  listReply,
  findOrThrow,
  personalData,
  personOf,
  recordReply,
  unmasked,
} from './common.ts';

const members = only(member);
const managers = only(manager);

type RoleList = (typeof roleLists)[number];

const condoOf = (call: SignedInCall) => findOrThrow(call, 'condos', call.params['condo']);

/** What people are told when somebody gets a role or loses it. */
const roleNews: Record<RoleList, { given?: string; taken?: string; name: string }> = {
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

function setRole(call: SignedInCall, person: User, role: RoleList, held: boolean) {
  const condo = condoOf(call);
  if (person[role].includes(condo._id) === held) return;
  (held ? include : exclude)(person[role], condo._id);
  const { given, taken, name } = roleNews[role];
  const type = held ? given : taken;
  if (!type) return;
  notify(call, [person, ...managersOf(call.store, condo._id)], {
    type,
    heading: condo.name,
    message: `${fullName(person)} ${held ? 'agora é' : 'não é mais'} ${name}`,
    condo: condo._id,
    condoUser: person._id,
  });
}

const role =
  (list: RoleList, held: boolean): Handler =>
  call =>
    setRole(call, personOf(call), list, held);

/** There is one owner. As the app has said by then, the former one and whoever makes the change are residents afterwards. */
function changeOwner(call: SignedInCall) {
  const person = personOf(call);
  const { condo = '' } = call.params;
  for (const former of membersOf(call.store, condo)) {
    if (former === person || !(former === call.me || former.condosOwner.includes(condo))) continue;
    exclude(former.condosOwner, condo);
    exclude(former.condosAdmin, condo);
    include(former.condos, condo);
  }
  setRole(call, person, 'condosOwner', true);
}

const roleFlags: Record<string, RoleList> = {
  setAsUser: 'condos',
  setAsJanitor: 'condosJanitor',
  setAsGatekeeper: 'condosGatekeeper',
  setAsAdmin: 'condosAdmin',
  setAsOwner: 'condosOwner',
};

function setRoles(call: SignedInCall) {
  const { roles } = bodyOf(call);
  if (!isObject(roles) || !Object.keys(roleFlags).some(flag => roles[flag] === true)) {
    throw badRequest('at least one role is due');
  }
  const person = personOf(call);
  for (const [flag, list] of Object.entries(roleFlags)) setRole(call, person, list, roles[flag] === true);
}

/** With an empty body somebody joins, or is added by the management; with a JSON body the management edits. */
function joinOrEdit(call: SignedInCall) {
  if (isObject(call.body) && Object.keys(call.body).length) {
    if (!manager(call)) throw forbidden();
    return update(call, 'users', personOf(call), pick(call.body, personalData));
  }
  const condo = condoOf(call);
  const person = findOrThrow(call, 'users', call.params['user']);
  if (person !== call.me && !isManager(call.me, condo._id)) throw forbidden();
  if (isMember(person, condo._id)) return;
  if (person !== call.me || !needsRequest(condo)) return admit(call, person);
  exclude(person.condosRequester, condo._id);
  person.condosRequester.push(condo._id);
  notify(call, managersOf(call.store, condo._id), joinRequestNotification(condo, person));
}

function admit(call: SignedInCall, person: User) {
  const condo = condoOf(call);
  exclude(person.condosRequester, condo._id);
  if (person.residenceRequester?.condo === condo._id) person.residenceRequester = null;
  setRole(call, person, 'condos', true);
}

function approve(call: SignedInCall) {
  const person = personOf(call);
  const condo = condoOf(call);
  admit(call, person);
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

/** Adds a person who is new here, with an account if there is none yet. */
function addPerson(call: SignedInCall) {
  const body = bodyOf(call);
  const condo = condoOf(call);
  const email = String(body['email'] ?? '')
    .trim()
    .toLowerCase();
  if (!email.includes('@')) throw badRequest('an e-mail is due');
  const known = findByEmail(call.store, email);
  if (known && isMember(known, condo._id)) {
    throw new HttpError(409, 'CONDO_USER: User already is condo user');
  }
  const fields = pick(body, personalData);
  const person = known ?? create(call, 'users', fields, { email, activated: false, tempPass: true });
  if (!known) mailActivationKey(call.store, person);
  admit(call, person);
  return recordReply(call, 'users', person);
}

function labelInUnit(call: SignedInCall) {
  const { condoResidenceAttributes: sent } = bodyOf(call);
  if (!isObject(sent)) throw badRequest('condoResidenceAttributes is due');
  const person = personOf(call);
  const residence = findOrThrow(call, 'residences', sent['residence'])._id;
  person.condoResidenceAttributes = [
    ...person.condoResidenceAttributes.filter(one => one.residence !== residence),
    { condo: call.params['condo'] ?? '', residence, userLabel: String(sent['userLabel'] ?? '') },
  ];
}

const unitsOf = (call: SignedInCall) => {
  // A system administrator may ask for her own in a condominium that doesn't list her.
  const { _id } = self(call) ? call.me : personOf(call);
  const people = ({
    voter,
    users,
    requesters,
  }: {
    voter: string | null;
    users: string[];
    requesters: string[];
  }) => [voter, ...users, ...requesters];
  return call.store.data.residences.filter(
    unit => unit.condo === call.params['condo'] && people(unit).includes(_id),
  );
};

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
    const body = bodyOf(call);
    const condo = create(call, 'condos', { ...body, phones: asList(body['phones']) }, {});
    include(call.me.condosOwner, condo._id);
    return recordReply(call, 'condos', condo);
  },
  'GET condos/:condo': call => recordReply(call, 'condos', condoOf(call)),
  'PUT condos/:condo': managers(call => update(call, 'condos', condoOf(call), bodyOf(call))),
  'DELETE condos/:condo': only(systemAdmin)(call => {
    const condo = condoOf(call);
    for (const person of peopleOf(call.store, condo._id)) removeFromCondo(call.store, person, condo._id);
    call.store.remove('condos', condo);
  }),
  'PUT condos/:condo/hardware': managers(call => update(call, 'condos', condoOf(call), bodyOf(call))),
  'GET condos/:condo/login-logs': managers(call => {
    const people = new Set(membersOf(call.store, condoOf(call)._id).map(({ _id }) => _id));
    return listReply(
      call,
      'logins',
      call.store.data.logins.filter(({ user }) => people.has(String(user))),
    );
  }),
  'POST condos/:condo/import': managers(() => ({})),

  'GET condos/:condo/users': members(call =>
    listReply(call, 'users', peopleOf(call.store, condoOf(call)._id)),
  ),
  'POST condos/:condo/users': members(addPerson),
  'GET condos/:condo/users/:user': members(call => recordReply(call, 'users', personOf(call))),
  'PUT condos/:condo/users/:user': joinOrEdit,
  'DELETE condos/:condo/users/:user': only(manager, self)(removePerson),
  'GET condos/:condo/users/:user/lgpd/:field': only(
    staff,
    self,
  )(call => {
    personOf(call);
    return unmasked('users', 'user')(call);
  }),
  'GET condos/:condo/users/:user/residences': only(
    staff,
    self,
  )(call => listReply(call, 'residences', unitsOf(call))),
  'PUT condos/:condo/users/:user/approve': managers(approve),
  'PUT condos/:condo/users/:user/admins': managers(role('condosAdmin', true)),
  'DELETE condos/:condo/users/:user/admins': managers(role('condosAdmin', false)),
  'PUT condos/:condo/users/:user/owners': managers(changeOwner),
  'PUT condos/:condo/users/:user/gatekeeper': managers(role('condosGatekeeper', true)),
  'DELETE condos/:condo/users/:user/gatekeeper': managers(role('condosGatekeeper', false)),
  'PUT condos/:condo/users/:user/janitor': managers(role('condosJanitor', true)),
  'DELETE condos/:condo/users/:user/janitor': managers(role('condosJanitor', false)),
  'PUT condos/:condo/users/:user/roles': managers(setRoles),
  'PUT condos/:condo/users/:user/condoResidenceAttributes': managers(labelInUnit),
};
