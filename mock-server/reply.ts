import { maskPersonalFields } from './masks.ts';
import {
  asList,
  conditionsOf,
  isObject,
  type JsonObject,
  matcher,
  omit,
  pageOf,
  sorted,
  splitWords,
} from './query.ts';
import type { Collection } from './collections.ts';
import type { RecordOf, Row, User } from './records.ts';
import { scheduleOf } from './schedule.ts';
import type { Store } from './store.ts';

/**
 * The fields that refer to records, and the collection of each. They mean the same wherever they occur. A field that is
 * missing here is never populated, and is stored as it was sent.
 */
const references: Record<string, Collection> = {
  condo: 'condos',
  condos: 'condos',
  condosOwner: 'condos',
  condosAdmin: 'condos',
  condosGatekeeper: 'condos',
  condosJanitor: 'condos',
  condosRequester: 'condos',
  defaultCondo: 'condos',
  residence: 'residences',
  residences: 'residences',
  residencesUser: 'residences',
  residencesVoter: 'residences',
  residencesRequester: 'residences',
  defaultResidence: 'residences',
  user: 'users',
  users: 'users',
  requesters: 'users',
  voter: 'users',
  likers: 'users',
  createdBy: 'users',
  updatedBy: 'users',
  moderatedBy: 'users',
  closedBy: 'users',
  requestStatusUpdatedBy: 'users',
  lastPanicEventUpdatedBy: 'users',
  destUser: 'users',
  condoUser: 'users',
  occurrenceLiker: 'users',
  commentLiker: 'users',
  readBy: 'users',
  canceledBy: 'users',
  checkedBy: 'users',
  approvedBy: 'users',
  destDependent: 'dependents',
  occurrence: 'occurrences',
  delivery: 'occurrences',
  sequence: 'trackingSteps',
  chatRoom: 'chatRooms',
  replyTo: 'chatMessages',
  reservationLocal: 'reservationLocals',
  rulesAttachments: 'files',
  picture: 'files',
  pictures: 'files',
  documents: 'files',
  signature: 'files',
  subTypeAttachments: 'files',
  files: 'files',
  comment: 'comments',
  comments: 'comments',
  checkingAccount: 'checkingAccounts',
  condoContact: 'contacts',
  condoContacts: 'contacts',
  userContacts: 'contacts',
  userContact: 'contacts',
  condoVehicles: 'vehicles',
  condoVehicle: 'vehicles',
  camera: 'cameras',
};

/** The full address of a file. Its host is another than the app's, as on a phone: the app opens no link to its own host. */
function fileAddress(path: unknown, origin: string) {
  const fileOrigin = origin.includes('localhost')
    ? origin.replace('localhost', '127.0.0.1')
    : origin.replace('127.0.0.1', 'localhost');
  return String(path ?? '').replace(/^\//, `${fileOrigin}/`);
}

/** Who reads the records, and how. A route passes its `Call`. */
export interface Reader {
  store: Store;
  me: User | undefined;
  /** The address at which the mock server was called. */
  origin: string;
  /** Send personal fields in full. */
  unmasked?: boolean;
  /** In the routes of a condominium, people have only their units in that condominium. */
  params?: { condo?: string };
}

type Serializer = (record: Row, reader: Reader) => JsonObject;

/**
 * The collections whose records are not sent just as they are stored. Personal fields are masked for all collections, as
 * masks.ts says.
 */
const serializers: Partial<Record<Collection, Serializer>> = {
  users: (person, { store, me, params }) => {
    const fields = params?.condo ? { ...person, ...unitsIn(store, params.condo, person as User) } : person;
    return person === me ? fields : omit(fields, ['panicWord', 'params']);
  },
  partners: (partner, { origin }) => ({ ...partner, logo: fileAddress(partner['logo'], origin) }),
  files: (file, { origin }) => ({
    ...file,
    url: fileAddress(file['url'], origin),
    thumbnail: fileAddress(file['thumbnail'], origin),
  }),
  cameras: (camera, { origin }) => ({
    host: new URL(origin).hostname,
    port: new URL(origin).port,
    ...camera,
    snapshotUrl: String(camera['snapshotUrl'] ?? '').replace(/^\//, `${origin}/`),
  }),
  maintenanceActions: (action, { store }) => ({ ...action, ...scheduleOf(store, action) }),
  occurrences: (occurrence, { store }) => {
    const comments = store.data.comments.filter(comment => comment.occurrence === occurrence._id);
    return {
      ...occurrence,
      comments: comments.map(comment => comment._id),
      commentsTotal: comments.length,
      ...(occurrence['type'] === 'VOTING' && { isVoting: isVoting(occurrence) }),
    };
  },
};

/** The lists of a person's units, with those in the condominium only. */
function unitsIn(store: Store, condo: string, person: User) {
  const inCondo = (units: string[]) => units.filter(unit => store.find('residences', unit)?.condo === condo);
  return {
    residencesUser: inCondo(person.residencesUser),
    residencesVoter: inCondo(person.residencesVoter),
    residencesRequester: inCondo(person.residencesRequester),
  };
}

export function isVoting({ votingFrom, votingUntil }: Row): boolean {
  const now = new Date().toISOString();
  return String(votingFrom) <= now && now <= String(votingUntil);
}

/**
 * Makes the function that turns stored records into what a query asks for: `$select` chooses fields, and `$populate` puts
 * records in place of their identifiers. Use one presenter for all records of a reply.
 */
export function createPresenter(reader: Reader) {
  const recordsById = new Map<Collection, Map<string, Row>>();

  function find(collection: Collection, id: string) {
    let records = recordsById.get(collection);
    if (!records) {
      records = new Map((reader.store.data[collection] as Row[]).map(record => [record._id, record]));
      recordsById.set(collection, records);
    }
    return records.get(id);
  }

  // The same author may be populated in hundreds of records.
  const serialized = new Map<Row, JsonObject>();
  function serialize(collection: Collection, record: Row): JsonObject {
    const known = serialized.get(record);
    if (known) return known;
    const fields = serializers[collection]?.(record, reader) ?? record;
    // People see their own data in full.
    const isInFull = reader.unmasked || record === reader.me;
    const result = isInFull ? fields : maskPersonalFields(collection, fields);
    serialized.set(record, result);
    return result;
  }

  function present(collection: Collection, record: Row, query: JsonObject): JsonObject {
    const select = query['$select'] ?? query['select'];
    const populate = query['$populate'] ?? query['populate'];
    return selectAndPopulate(serialize(collection, record), select, populate);
  }

  function selectAndPopulate(record: JsonObject, select: unknown, populate: unknown): JsonObject {
    const selected = splitWords(select);
    // Each entry is an object with `path`, `select`, `populate` and `match`, or only the path.
    const populations = asList(populate).map((entry): JsonObject =>
      isObject(entry) ? entry : { path: entry },
    );
    // A populated field is sent even if it isn't selected.
    const populated = populations.flatMap(({ path }) => splitWords(path)).filter(path => !path.includes('.'));
    let result = selected.length ? pickPaths(record, ['_id', ...selected, ...populated]) : record;
    for (const options of populations) {
      for (const path of splitWords(options['path'])) result = populateAt(result, path.split('.'), options);
    }
    return result;
  }

  function populateAt(
    record: JsonObject,
    [field = '', ...innerPath]: string[],
    options: JsonObject,
  ): JsonObject {
    if (!Object.hasOwn(record, field)) return record;
    const populateValue = (value: unknown): unknown => {
      if (Array.isArray(value)) return value.map(populateValue).filter(item => item !== null);
      if (innerPath.length) return isObject(value) ? populateAt(value, innerPath, options) : value;
      // An object that is part of the record itself is sent with all its fields.
      if (isObject(value)) return selectAndPopulate(value, undefined, options['populate']);
      const collection = references[field];
      return typeof value === 'string' && collection ? fetchRecord(collection, value, options) : value;
    };
    return { ...record, [field]: populateValue(record[field]) };
  }

  function fetchRecord(collection: Collection, id: string, options: JsonObject): JsonObject | null {
    const record = find(collection, id);
    if (!record || (options['match'] && !matcher(options['match'])(record))) return null;
    return present(collection, record, options);
  }

  return present;
}

/** Like `pick`, but the fields may be dotted paths such as "viewers.users". */
function pickPaths(record: JsonObject, paths: string[]): JsonObject {
  const picked: JsonObject = {};
  for (const path of paths) {
    const [field = '', ...innerPath] = path.split('.');
    if (!Object.hasOwn(record, field)) continue;
    const value = record[field];
    if (innerPath.length && isObject(value)) {
      // Another path may have picked something from the same object.
      const pickedBefore = isObject(picked[field]) ? picked[field] : {};
      picked[field] = { ...pickedBefore, ...pickPaths(value, [innerPath.join('.')]) };
    } else {
      picked[field] = value;
    }
  }
  return picked;
}

export interface Page {
  records: JsonObject[] | number[];
  /** The number of matching records on all pages. */
  total: number;
}

/** Filters, sorts, pages and presents the given records of a collection as the query asks. */
export function queryRecords<C extends Collection>(
  reader: Reader,
  collection: C,
  records: RecordOf<C>[],
  query: JsonObject,
): Page {
  const matching = records.filter(matcher(conditionsOf(query)));
  const total = matching.length;
  if (query['$count'] === 'true') return { records: [total], total };
  const present = createPresenter(reader);
  const page = pageOf(sorted(matching, query['$sort']), query);
  return { records: page.map(record => present(collection, record, query)), total };
}

/** The app may send a whole record where the field is a reference: only its identifier is stored. */
export function keepIdentifiers(field: string, value: unknown): unknown {
  if (Array.isArray(value)) return value.map(item => keepIdentifiers(field, item));
  if (!isObject(value)) return value;
  if (references[field] && typeof value['_id'] === 'string') return value['_id'];
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, keepIdentifiers(name, inner)]),
  );
}
