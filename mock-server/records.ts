import { type Collection, collections } from './collections.ts';

/**
 * A record as the mock server stores it. References to other records are stored as identifiers; a query may ask for the
 * records themselves. Besides the fields declared for it, a record may have any others.
 */
export interface Row {
  _id: string;
  createdAt: string;
  updatedAt: string;
  [field: string]: unknown;
}

type Value<T> = T extends unknown[] ? T : T extends object ? Partial<T> : T;

type Declared = typeof collections;

/** A record with the fields that are declared in collections.ts. Those in `Always` are never missing. */
type Stored<C extends Collection, Always extends keyof Declared[C] = never> = Row & {
  [F in Always]: Value<Declared[C][F]>;
} & { [F in Exclude<keyof Declared[C], Always | '_id'>]?: Value<Declared[C][F]> | null };

export interface User extends Stored<'users', 'ids' | 'phones' | 'signupStep' | 'params'> {
  email: string;
  /** The e-mail is confirmed. */
  activated: boolean;
  /** Refused at login until the account is activated. */
  blocked?: boolean;
  isSystemAdmin: boolean;
  condos: string[];
  condosOwner: string[];
  condosAdmin: string[];
  condosGatekeeper: string[];
  condosJanitor: string[];
  condosRequester: string[];
  residencesUser: string[];
  residencesVoter: string[];
  residencesRequester: string[];
  defaultCondo?: string | null;
  defaultResidence?: string | null;
  condoResidenceAttributes: { condo: string; residence: string; userLabel: string }[];
}

export type Condo = Stored<'condos', 'name' | 'type' | 'pictures' | 'params' | 'customLabels'>;

export interface Unit extends Stored<'residences', 'identification' | 'params'> {
  condo: string;
  users: string[];
  requesters: string[];
  voter: string | null;
  documents: string[];
  emergencyContacts: { name: string; phone: string; parentage: string }[];
}

export interface Occurrence extends Stored<
  'occurrences',
  'type' | 'status' | 'title' | 'description' | 'pictures' | 'params'
> {
  condo: string;
  createdBy: string;
  likers: string[];
  viewers: Declared['occurrences']['viewers'];
}

export interface Comment extends Stored<'comments', 'description' | 'pictures'> {
  condo: string;
  occurrence: string;
  createdBy: string;
  visible: boolean;
  likers: string[];
}

/** `user` is the person who receives it. */
export interface Notification extends Row {
  user: string;
  type: string;
  read: boolean;
  heading: string;
  message: string;
  condo?: string;
  occurrence?: string;
}

/** `url` is a path on the mock server (it starts with a slash) or a full address. */
export interface StoredFile extends Stored<'files', 'name' | 'tags'> {
  url: string;
  thumbnail: string;
  type: string;
  format: string;
  bytes: number;
}

/** The conversation between the gate and one resident, `user`, about one unit. */
export interface ChatRoom extends Row {
  condo: string;
  residence: string;
  user: string;
}

export interface ChatMessage extends Stored<'chatMessages', 'messageBody'> {
  chatRoom: string;
  createdBy: string;
  readBy: string[];
}

export interface CommonArea extends Stored<
  'reservationLocals',
  'name' | 'status' | 'value' | 'periods' | 'penalties' | 'params'
> {
  condo: string;
  deleted?: boolean;
}

/** A weekly slot of a common area; 0 is Sunday. */
export type Period = CommonArea['periods'][number];

export interface Reservation extends Stored<'reservations', 'period' | 'reservationLocal' | 'residence'> {
  condo: string;
  status: string;
  value: number;
  startDate: string;
  endDate: string;
}

/** A version of the terms of use. */
export interface Terms extends Row {
  enabled: boolean;
  useTermsText: string;
  privacyPolicyText: string;
  acceptedBy: string[];
}

/** The types of the records whose fields the mock server itself reads or adds. */
interface RecordTypes {
  users: User;
  condos: Condo;
  residences: Unit;
  occurrences: Occurrence;
  comments: Comment;
  chatRooms: ChatRoom;
  chatMessages: ChatMessage;
  notifications: Notification;
  reservationLocals: CommonArea;
  reservations: Reservation;
  files: StoredFile;
  terms: Terms;
}

export type RecordOf<C extends Collection> = C extends keyof RecordTypes ? RecordTypes[C] : Row;
export type Data = { [C in Collection]: RecordOf<C>[] };

export const createCollections = () =>
  Object.fromEntries(Object.keys(collections).map(name => [name, []])) as unknown as Data;
