import { maskPersonalFields } from './masks.ts';
import {
  asList,
  conditionsOf,
  isObject,
  matcher,
  omit,
  pageOf,
  type JsonObject,
  sorted,
  splitWords,
} from './query.ts';
import type { Collection, Data, Row, User } from './records.ts';
import { scheduleOf } from './schedule.ts';
import type { Store } from './store.ts';

/** Which collection a field refers to, wherever the field stands. */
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
  destDependent: 'dependents',
  occurrence: 'occurrences',
  delivery: 'occurrences',
  sequence: 'trackingSteps',
  chatRoom: 'chatRooms',
  replyTo: 'chatMessages',
  readBy: 'users',
  reservationLocal: 'reservationLocals',
  rulesAttachments: 'files',
  canceledBy: 'users',
  checkedBy: 'users',
  comment: 'comments',
  comments: 'comments',
  picture: 'files',
  pictures: 'files',
  documents: 'files',
  signature: 'files',
  subTypeAttachments: 'files',
  checkingAccount: 'checkingAccounts',
  condoContact: 'contacts',
  files: 'files',
  condoContacts: 'contacts',
  userContacts: 'contacts',
  condoVehicles: 'vehicles',
  userContact: 'contacts',
  condoVehicle: 'vehicles',
  approvedBy: 'users',
  camera: 'cameras',
};

/** Files have another host than the app, as on a phone: the app follows no link to its own. */
function storedAt(path: unknown, origin: string) {
  const host = origin.replace(/localhost|127\.0\.0\.1/, own =>
    own === 'localhost' ? '127.0.0.1' : 'localhost',
  );
  return String(path ?? '').replace(/^\//, `${host}/`);
}

/** Who reads, and at which address of the service. */
export interface Reader {
  store: Store;
  me: User | undefined;
  origin: string;
  /** Personal fields are shown in the clear. */
  unmasked?: boolean;
  /** A path below a condominium shows people with their units in that condominium only. */
  params?: { condo?: string };
}

type Serializer = (record: Row, reader: Reader) => JsonObject;

/** What leaves the service where it differs from what is kept. */
const serializers: Partial<Record<Collection, Serializer>> = {
  users: (person, { store, me, unmasked, params }) => {
    const here = params?.condo ? { ...person, ...unitsIn(store, params.condo, person as User) } : person;
    if (person === me) return here;
    const shown = omit(here, ['panicWord', 'params']);
    return unmasked ? shown : maskPersonalFields('users', shown);
  },
  contacts: (contact, { unmasked }) => (unmasked ? contact : maskPersonalFields('contacts', contact)),
  dependents: (dependent, { unmasked }) =>
    unmasked ? dependent : maskPersonalFields('dependents', dependent),
  partners: (partner, { unmasked, origin }) => ({
    ...(unmasked ? partner : maskPersonalFields('partners', partner)),
    logo: storedAt(partner['logo'], origin),
  }),
  files: (file, { origin }) => ({
    ...file,
    url: storedAt(file['url'], origin),
    thumbnail: storedAt(file['thumbnail'], origin),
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
    const shown = {
      ...occurrence,
      comments: comments.map(comment => comment._id),
      commentsTotal: comments.length,
    };
    return occurrence['type'] === 'VOTING' ? { ...shown, isVoting: isVoting(occurrence) } : shown;
  },
};

function unitsIn(store: Store, condo: string, person: User) {
  const here = (units: string[]) => units.filter(unit => store.find('residences', unit)?.condo === condo);
  const { residencesUser, residencesVoter, residencesRequester } = person;
  return {
    residencesUser: here(residencesUser),
    residencesVoter: here(residencesVoter),
    residencesRequester: here(residencesRequester),
  };
}

export function isVoting({ votingFrom, votingUntil }: Row): boolean {
  const now = new Date().toISOString();
  return String(votingFrom) <= now && now <= String(votingUntil);
}

/** Shows records as a query asks: chosen fields, and records in place of identifiers. */
export function createPresenter(reader: Reader) {
  const indexes = new Map<Collection, Map<string, Row>>();

  function find(collection: Collection, id: string) {
    let index = indexes.get(collection);
    if (!index) {
      index = new Map((reader.store.data[collection] as Row[]).map(record => [record._id, record]));
      indexes.set(collection, index);
    }
    return index.get(id);
  }

  /** One author may stand below hundreds of records. */
  const shownFaces = new Map<Row, JsonObject>();
  function faceOf(collection: Collection, record: Row): JsonObject {
    const face = shownFaces.get(record) ?? serializers[collection]?.(record, reader) ?? record;
    shownFaces.set(record, face);
    return face;
  }

  function show(collection: Collection, record: Row, query: JsonObject): JsonObject {
    return shape(
      faceOf(collection, record),
      query['$select'] ?? query['select'],
      query['$populate'] ?? query['populate'],
    );
  }

  function shape(record: JsonObject, select: unknown, populate: unknown): JsonObject {
    const fields = splitWords(select);
    const wishes = asList(populate).map((wish): JsonObject => (isObject(wish) ? wish : { path: wish }));
    // What is to be filled in counts as chosen.
    const filled = wishes.flatMap(({ path }) => splitWords(path)).filter(path => !path.includes('.'));
    let shown = fields.length ? choose(record, ['_id', ...fields, ...filled]) : record;
    for (const options of wishes) {
      for (const path of splitWords(options['path'])) shown = fill(shown, path.split('.'), options);
    }
    return shown;
  }

  function fill(record: JsonObject, [field = '', ...rest]: string[], options: JsonObject): JsonObject {
    if (!Object.hasOwn(record, field)) return record;
    const inner = (value: unknown): unknown => {
      if (Array.isArray(value)) return value.map(inner).filter(one => one !== null);
      if (rest.length) return isObject(value) ? fill(value, rest, options) : value;
      // A part of the record itself is not fetched, and so comes whole.
      if (isObject(value)) return shape(value, undefined, options['populate']);
      return typeof value === 'string' && references[field]
        ? expand(references[field], value, options)
        : value;
    };
    return { ...record, [field]: inner(record[field]) };
  }

  function expand(collection: Collection, id: string, options: JsonObject): JsonObject | null {
    const found = find(collection, id);
    if (!found || (options['match'] && !matcher(options['match'])(found))) return null;
    return show(collection, found, options);
  }

  return show;
}

/** Fields may be dotted paths. */
function choose(record: JsonObject, fields: string[]): JsonObject {
  const picked: JsonObject = {};
  for (const field of fields) {
    const [head = '', ...rest] = field.split('.');
    if (!Object.hasOwn(record, head)) continue;
    const value = record[head];
    picked[head] =
      rest.length && isObject(value)
        ? { ...(isObject(picked[head]) ? picked[head] : {}), ...choose(value, [rest.join('.')]) }
        : value;
  }
  return picked;
}

export interface Page {
  records: JsonObject[] | number[];
  total: number;
}

/** Answers a list query over some records of a collection. */
export function queryRecords<C extends Collection>(
  reader: Reader,
  collection: C,
  records: Data[C][number][],
  query: JsonObject,
): Page {
  const found = records.filter(matcher(conditionsOf(query)));
  if (query['$count'] === 'true') return { records: [found.length], total: found.length };
  const show = createPresenter(reader);
  const page = pageOf(sorted(found, query['$sort']), query);
  return { records: page.map(record => show(collection, record, query)), total: found.length };
}

/** References arrive as identifiers or as whole records; identifiers are kept. */
export function keepIdentifiers(field: string, value: unknown): unknown {
  if (Array.isArray(value)) return value.map(one => keepIdentifiers(field, one));
  if (!isObject(value)) return value;
  if (references[field] && typeof value['_id'] === 'string') return value['_id'];
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, keepIdentifiers(name, inner)]),
  );
}
