import { restoreHidden } from '../masks.ts';
import { isRecord, type Query } from '../query.ts';
import type { Collection, Data, RecordOf, Row } from '../records.ts';
import { badRequest, notFound } from '../refusal.ts';
import { answerList, createPresenter, keepIdentifiers } from '../reply.ts';
import type { Call, SignedIn } from '../router.ts';

/** Answers a list query over the records given. */
export function list<C extends Collection>(call: Call, collection: C, records: Data[C][number][]) {
  const page = answerList(call, collection, records, call.query);
  call.total = page.total;
  return page.records;
}

export const show = <C extends Collection>(call: Call, collection: C, record: RecordOf<C>) =>
  createPresenter(call)(collection, record, call.query);

/** The record that the path names; refused when there is none. */
export function named<C extends Collection>(call: Call, collection: C, id: unknown): RecordOf<C> {
  const record = call.store.find(collection, id);
  if (!record) throw notFound(collection);
  return record;
}

export const bodyOf = (call: Call): Query => {
  if (!isRecord(call.body)) throw badRequest('a JSON record is due');
  return call.body;
};

const kept = ['_id', 'createdAt', 'createdBy', 'updatedAt', 'updatedBy'];

/** The fields of a body as they are stored: identifiers for records, and nothing that the service sets itself. */
export function fieldsOf(body: Query, stored: Query = {}): Query {
  const entries = Object.entries(body).filter(([field]) => !kept.includes(field));
  return Object.fromEntries(
    entries.map(([field, value]) => [
      field,
      restoreHidden(field, keepIdentifiers(field, value), stored[field]),
    ]),
  );
}

/** Changes the fields that are sent and keeps the others. */
export function change(call: SignedIn, record: Row, body: Query) {
  Object.assign(record, fieldsOf(body, record), {
    updatedAt: new Date().toISOString(),
    updatedBy: call.me._id,
  });
}
