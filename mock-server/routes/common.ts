import { badRequest, notFound } from '../http-error.ts';
import { personalFields, restoreMasked } from '../masks.ts';
import { peopleOf } from '../people.ts';
import { asList, isObject, type JsonObject, omit } from '../query.ts';
import { anything, type Collection, collections, readOnly, requiredFields } from '../collections.ts';
import type { Data, RecordOf, Row, User } from '../records.ts';
import { createPresenter, keepIdentifiers, queryRecords } from '../reply.ts';
import { member, only, type Right } from '../rights.ts';
import type { Call, Handler, Routes, SignedInCall } from '../router.ts';

/** Replies to a list request with those of the given records that its query asks for. */
export function listReply<C extends Collection>(call: Call, collection: C, records: Data[C][number][]) {
  const page = queryRecords(call, collection, records, call.query);
  call.total = page.total;
  return page.records;
}

/** Replies with a record, as the request's query asks for it. */
export const recordReply = <C extends Collection>(call: Call, collection: C, record: RecordOf<C>) =>
  createPresenter(call)(collection, record, call.query);

/** Finds a record by its identifier, or replies 404. In the routes of a condominium, only its own records are found. */
export function findOrThrow<C extends Collection>(call: Call, collection: C, id: unknown): RecordOf<C> {
  const record = call.store.find(collection, id);
  const { condo } = call.params;
  if (!record || (condo && typeof record['condo'] === 'string' && record['condo'] !== condo)) {
    throw notFound(collection);
  }
  return record;
}

/** The `:user` in a condominium's route: a member of the condominium, or somebody who asks to join it. */
export function personOf(call: SignedInCall): User {
  const { condo = '', user = '' } = call.params;
  const person = peopleOf(call.store, condo).find(({ _id }) => _id === user);
  if (!person) throw notFound('user');
  return person;
}

/**
 * The body of a request. It may have the fields of a collection, or for other requests those given here: a body with any
 * other is refused.
 */
export const bodyOf = (call: Call, allowed: Collection | JsonObject): JsonObject =>
  checkFields(call.body, typeof allowed === 'string' ? collections[allowed] : allowed);

/** The objects within a body are checked too, except those declared as `anything`. */
export function checkFields(body: unknown, allowed: JsonObject, path = ''): JsonObject {
  if (!isObject(body)) throw badRequest('a JSON object is required');
  for (const [field, value] of Object.entries(body)) {
    if (!Object.hasOwn(allowed, field)) throw wrongBody(`there is no field "${path}${field}"`);
    const [inner] = asList(allowed[field]);
    if (!isObject(inner) || inner === anything) continue;
    for (const item of asList(value)) if (isObject(item)) checkFields(item, inner, `${path}${field}.`);
  }
  return body;
}

/** The body of a request that changes a record. It must have the fields that the service has always been sent. */
export function changeOf(call: Call, collection: Collection): JsonObject {
  const body = bodyOf(call, collection);
  for (const path of requiredFields[collection] ?? []) {
    const [field = '', inner] = path.split('.');
    const isMissing = inner ? isObject(body[field]) && !(inner in body[field]) : !(field in body);
    if (isMissing) throw wrongBody(`the field "${path}" is missing`);
  }
  return body;
}

/** It is also printed, because the app doesn't show the reason: either the app or the declaration is wrong. */
function wrongBody(reason: string) {
  const refusal = badRequest(reason);
  console.error(refusal.message);
  return refusal;
}

/** The fields of a body as they are stored: with identifiers instead of records, and masked values as they were before. */
function fieldsToStore(collection: Collection, body: JsonObject, stored: JsonObject): JsonObject {
  const personal = personalFields[collection] ?? {};
  const declared: JsonObject = collections[collection];
  const changed = Object.entries(body).filter(([field]) => declared[field] !== readOnly);
  const entries = changed.map(([field, sent]) => {
    const value = keepIdentifiers(field, sent);
    return [field, field in personal ? restoreMasked(field, value, stored[field]) : value];
  });
  return Object.fromEntries(entries);
}

/** Stores a new record with the fields of the body and those that the route sets. */
export function create<C extends Collection>(
  call: SignedInCall,
  collection: C,
  body: JsonObject,
  routeFields: Partial<RecordOf<C>>,
) {
  const fields = { ...fieldsToStore(collection, body, {}), ...routeFields, createdBy: call.me._id };
  return call.store.add(collection, fields as Partial<RecordOf<C>>);
}

/** Replaces the fields that the body has. `params` is merged: those that are not in the body stay. */
export function update(call: SignedInCall, collection: Collection, record: Row, body: JsonObject) {
  const fields = fieldsToStore(collection, body, record);
  if (isObject(fields['params']) && isObject(record['params'])) {
    fields['params'] = { ...record['params'], ...fields['params'] };
  }
  Object.assign(record, fields, { updatedAt: new Date().toISOString(), updatedBy: call.me._id });
}

interface ResourceOptions {
  /** Who may read; every member of the condominium by default. */
  read?: Right[];
  /** Who may create, change and delete; every member of the condominium by default. */
  write?: Right[];
  /** Who may delete, if not everybody who may change. */
  remove?: Right[];
  /** A deleted record is only marked as `deleted`, because others refer to it. */
  softDelete?: boolean;
  afterCreate?: (call: SignedInCall, record: Row) => void;
}

/**
 * The five usual routes of a collection: list, read, create, change and delete. Each parameter of the path is also a field of
 * the records: 'condos/:condo/pets' lists the pets whose `condo` is that of the path, and sets it on new ones.
 */
export function resource(path: string, collection: Collection, options: ResourceOptions = {}): Routes {
  const { read = [member], write = [member], remove = write, softDelete = false, afterCreate } = options;
  const fieldsFromPath = ({ params }: Call) => omit(params, ['id']);
  const recordsOf = (call: Call) => {
    const fields = Object.entries(fieldsFromPath(call));
    const all: Row[] = call.store.data[collection];
    return all.filter(record => fields.every(([field, value]) => record[field] === value));
  };
  const recordOf = (call: Call) => {
    const record = recordsOf(call).find(({ _id }) => _id === call.params['id']);
    if (!record) throw notFound(collection);
    return record;
  };
  const forReaders = only(...read);
  const forWriters = only(...write);
  return {
    [`GET ${path}`]: forReaders(call => listReply(call, collection, recordsOf(call))),
    [`GET ${path}/:id`]: forReaders(call => recordReply(call, collection, recordOf(call))),
    [`POST ${path}`]: forWriters(call => {
      const record = create(call, collection, bodyOf(call, collection), fieldsFromPath(call));
      afterCreate?.(call, record);
      return recordReply(call, collection, record);
    }),
    [`PUT ${path}/:id`]: forWriters(call => {
      const record = recordOf(call);
      update(call, collection, record, changeOf(call, collection));
      return recordReply(call, collection, record);
    }),
    [`DELETE ${path}/:id`]: only(...remove)(call => {
      const record = recordOf(call);
      if (softDelete) record['deleted'] = true;
      else call.store.remove(collection, record);
    }),
  };
}

/** The handler that sends one personal field of a record in full, where the other routes mask it. */
export const unmasked =
  (collection: Collection, idParam = 'id'): Handler =>
  call => {
    const { field = '' } = call.params;
    if (!Object.hasOwn(personalFields[collection] ?? {}, field)) throw notFound(`field ${field}`);
    const record = findOrThrow(call, collection, call.params[idParam]);
    const query = { ...call.query, $select: field };
    return createPresenter({ ...call, unmasked: true })(collection, record, query);
  };
