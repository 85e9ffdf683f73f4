import { personalFields, restoreHidden } from '../masks.ts';
import { peopleOf } from '../people.ts';
import { isRecord, omit, type Query } from '../query.ts';
import type { Collection, Data, RecordOf, Row, User } from '../records.ts';
import { badRequest, notFound } from '../refusal.ts';
import { answerList, createPresenter, keepIdentifiers } from '../reply.ts';
import { member, only, type Right } from '../rights.ts';
import type { Call, Handler, Routes, SignedIn } from '../router.ts';

/** Answers a list query over the records given. */
export function list<C extends Collection>(call: Call, collection: C, records: Data[C][number][]) {
  const page = answerList(call, collection, records, call.query);
  call.total = page.total;
  return page.records;
}

export const show = <C extends Collection>(call: Call, collection: C, record: RecordOf<C>) =>
  createPresenter(call)(collection, record, call.query);

/** The record with an identifier; in a condominium's route, only one of that condominium. */
export function need<C extends Collection>(call: Call, collection: C, id: unknown): RecordOf<C> {
  const record = call.store.find(collection, id);
  const { condo } = call.params;
  if (!record || (condo && typeof record['condo'] === 'string' && record['condo'] !== condo)) {
    throw notFound(collection);
  }
  return record;
}

/** The person whom a condominium's route names: somebody of the condominium, or who asks to join it. */
export function personOf(call: SignedIn): User {
  const { condo = '', user = '' } = call.params;
  const person = peopleOf(call.store, condo).find(({ _id }) => _id === user);
  if (!person) throw notFound('user');
  return person;
}

export const bodyOf = (call: Call): Query => {
  if (!isRecord(call.body)) throw badRequest('a JSON record is due');
  return call.body;
};

/** What the service sets itself, or by a route of its own. */
const ownFields = [
  ...['_id', 'condo', 'createdAt', 'createdBy', 'updatedAt', 'updatedBy'],
  ...['users', 'requesters', 'voter', 'likers', 'comments', 'commentsTotal'],
];

/** What a person tells of himself or herself, and the management of new people. */
export const personalData = [
  ...['firstName', 'lastName', 'ids', 'birthDate', 'phones', 'picture'],
  ...['occupation', 'maritalStatus', 'specialNeeds', 'specialNeedsDetails'],
];

/** The fields of a body as they are kept: identifiers in place of records, and what was hidden as it was. */
function fieldsOf(collection: Collection, body: Query, kept: Query): Query {
  const personal: Query =
    collection in personalFields ? personalFields[collection as keyof typeof personalFields] : {};
  const entries = Object.entries(omit(body, ownFields)).map(([field, sent]) => {
    const value = keepIdentifiers(field, sent);
    return [field, field in personal ? restoreHidden(field, value, kept[field]) : value];
  });
  return Object.fromEntries(entries);
}

export function create<C extends Collection>(
  call: SignedIn,
  collection: C,
  body: Query,
  own: Partial<RecordOf<C>>,
) {
  const fields = { ...fieldsOf(collection, body, {}), ...own, createdBy: call.me._id } as Partial<
    RecordOf<C>
  >;
  return call.store.add(collection, fields);
}

/** Changes the fields that are sent and keeps the others; `params` are kept one by one. */
export function change(call: SignedIn, collection: Collection, record: Row, body: Query) {
  const fields = fieldsOf(collection, body, record);
  if (isRecord(fields['params']) && isRecord(record['params'])) {
    fields['params'] = { ...record['params'], ...fields['params'] };
  }
  Object.assign(record, fields, { updatedAt: new Date().toISOString(), updatedBy: call.me._id });
}

interface ResourceOptions {
  read?: Right[];
  write?: Right[];
  /** Removed records stay, marked `deleted`, because others refer to them. */
  keepsDeleted?: boolean;
  /** What else happens when a record is made. */
  made?: (call: SignedIn, record: Row) => void;
}

/**
 * The five routes of a plain resource. A part of the path such as ':residence' is also a field of its records:
 * they are found by it, and new ones get it.
 */
export function resource(path: string, collection: Collection, options: ResourceOptions = {}): Routes {
  const { read = [member], write = [member], keepsDeleted = false, made } = options;
  const scopeOf = ({ params }: Call) => omit(params, ['id']);
  const records = (call: Call) => {
    const scope = Object.entries(scopeOf(call));
    const all: Row[] = call.store.data[collection];
    return all.filter(record => scope.every(([field, value]) => record[field] === value));
  };
  const one = (call: Call) => {
    const record = records(call).find(({ _id }) => _id === call.params['id']);
    if (!record) throw notFound(collection);
    return record;
  };
  const routes: Record<string, [Right[], Handler]> = {
    [`GET ${path}`]: [read, call => list(call, collection, records(call))],
    [`GET ${path}/:id`]: [read, call => show(call, collection, one(call))],
    [`POST ${path}`]: [
      write,
      call => {
        const record = create(call, collection, bodyOf(call), scopeOf(call));
        made?.(call, record);
        return show(call, collection, record);
      },
    ],
    [`PUT ${path}/:id`]: [
      write,
      call => {
        const record = one(call);
        change(call, collection, record, bodyOf(call));
        return show(call, collection, record);
      },
    ],
    [`DELETE ${path}/:id`]: [
      write,
      call => {
        const record = one(call);
        if (keepsDeleted) record['deleted'] = true;
        else call.store.remove(collection, record);
      },
    ],
  };
  return Object.fromEntries(
    Object.entries(routes).map(([key, [rights, handle]]) => [key, only(...rights)(handle)]),
  );
}

/** One personal field of a record in the clear. */
export const unmasked =
  (collection: keyof typeof personalFields, idParam = 'id'): Handler =>
  call => {
    const { field = '' } = call.params;
    if (!Object.hasOwn(personalFields[collection], field)) throw notFound(`field ${field}`);
    const record = need(call, collection, call.params[idParam]);
    const query = { ...call.query, $select: field };
    return createPresenter({ ...call, unmasked: true })(collection, record, query);
  };
