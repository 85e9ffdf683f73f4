import { personalFields, restoreMasked } from '../masks.ts';
import { peopleOf } from '../people.ts';
import { isObject, omit, type JsonObject } from '../query.ts';
import type { Collection, Data, RecordOf, Row, User } from '../records.ts';
import { badRequest, notFound } from '../http-error.ts';
import { queryRecords, createPresenter, keepIdentifiers } from '../reply.ts';
import { member, only, type Right } from '../rights.ts';
import type { Call, Handler, Routes, SignedInCall } from '../router.ts';

/** Answers a list query over the records given. */
export function listReply<C extends Collection>(call: Call, collection: C, records: Data[C][number][]) {
  const page = queryRecords(call, collection, records, call.query);
  call.total = page.total;
  return page.records;
}

export const recordReply = <C extends Collection>(call: Call, collection: C, record: RecordOf<C>) =>
  createPresenter(call)(collection, record, call.query);

/** The record with an identifier; in a condominium's route, only one of that condominium. */
export function findOrThrow<C extends Collection>(call: Call, collection: C, id: unknown): RecordOf<C> {
  const record = call.store.find(collection, id);
  const { condo } = call.params;
  if (!record || (condo && typeof record['condo'] === 'string' && record['condo'] !== condo)) {
    throw notFound(collection);
  }
  return record;
}

/** The person whom a condominium's route names: somebody of the condominium, or who asks to join it. */
export function personOf(call: SignedInCall): User {
  const { condo = '', user = '' } = call.params;
  const person = peopleOf(call.store, condo).find(({ _id }) => _id === user);
  if (!person) throw notFound('user');
  return person;
}

export const bodyOf = (call: Call): JsonObject => {
  if (!isObject(call.body)) throw badRequest('a JSON record is due');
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
function fieldsOf(collection: Collection, body: JsonObject, kept: JsonObject): JsonObject {
  const personal: JsonObject =
    collection in personalFields ? personalFields[collection as keyof typeof personalFields] : {};
  const entries = Object.entries(omit(body, ownFields)).map(([field, sent]) => {
    const value = keepIdentifiers(field, sent);
    return [field, field in personal ? restoreMasked(field, value, kept[field]) : value];
  });
  return Object.fromEntries(entries);
}

export function create<C extends Collection>(
  call: SignedInCall,
  collection: C,
  body: JsonObject,
  own: Partial<RecordOf<C>>,
) {
  const fields = { ...fieldsOf(collection, body, {}), ...own, createdBy: call.me._id } as Partial<
    RecordOf<C>
  >;
  return call.store.add(collection, fields);
}

/** Changes the fields that are sent and keeps the others; `params` are kept one by one. */
export function update(call: SignedInCall, collection: Collection, record: Row, body: JsonObject) {
  const fields = fieldsOf(collection, body, record);
  if (isObject(fields['params']) && isObject(record['params'])) {
    fields['params'] = { ...record['params'], ...fields['params'] };
  }
  Object.assign(record, fields, { updatedAt: new Date().toISOString(), updatedBy: call.me._id });
}

interface ResourceOptions {
  read?: Right[];
  write?: Right[];
  /** Removed records stay, marked `deleted`, because others refer to them. */
  softDelete?: boolean;
  /** What else happens when a record is made. */
  afterCreate?: (call: SignedInCall, record: Row) => void;
}

/**
 * The five routes of a plain resource. A part of the path such as ':residence' is also a field of its records:
 * they are found by it, and new ones get it.
 */
export function resource(path: string, collection: Collection, options: ResourceOptions = {}): Routes {
  const { read = [member], write = [member], softDelete = false, afterCreate } = options;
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
    [`GET ${path}`]: [read, call => listReply(call, collection, records(call))],
    [`GET ${path}/:id`]: [read, call => recordReply(call, collection, one(call))],
    [`POST ${path}`]: [
      write,
      call => {
        const record = create(call, collection, bodyOf(call), scopeOf(call));
        afterCreate?.(call, record);
        return recordReply(call, collection, record);
      },
    ],
    [`PUT ${path}/:id`]: [
      write,
      call => {
        const record = one(call);
        update(call, collection, record, bodyOf(call));
        return recordReply(call, collection, record);
      },
    ],
    [`DELETE ${path}/:id`]: [
      write,
      call => {
        const record = one(call);
        if (softDelete) record['deleted'] = true;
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
    const record = findOrThrow(call, collection, call.params[idParam]);
    const query = { ...call.query, $select: field };
    return createPresenter({ ...call, unmasked: true })(collection, record, query);
  };
