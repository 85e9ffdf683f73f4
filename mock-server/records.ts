/**
 * A record as the mock server stores it. References to other records are stored as identifiers; a query may ask for the
 * records themselves. Besides the fields declared here, a record may have any others.
 */
export interface Row {
  _id: string;
  createdAt: string;
  updatedAt: string;
  [field: string]: unknown;
}

export interface Document {
  type: string;
  number: string;
  pictures?: string[];
}

export interface User extends Row {
  email: string;
  firstName?: string;
  lastName?: string;
  phones: string[];
  ids: Document[];
  birthDate?: string;
  picture?: string | null;
  /** The e-mail is confirmed. */
  activated: boolean;
  /** Refused at login until the account is activated. */
  blocked?: boolean;
  isSystemAdmin: boolean;
  signupStep: number;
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
  residenceRequester?: { condo: string; residence?: string; role?: string } | null;
  condoResidenceAttributes: { condo: string; residence: string; userLabel: string }[];
  params: Record<string, unknown>;
}

export interface Condo extends Row {
  name: string;
  type: string;
  pictures: string[];
  params: Record<string, string>;
  customLabels: Record<string, { singular: string; plural: string }>;
}

export interface Unit extends Row {
  condo: string;
  identification: string;
  users: string[];
  requesters: string[];
  voter: string | null;
  documents: string[];
  emergencyContacts: { name: string; phone: string; parentage: string }[];
  params: Record<string, unknown>;
}

export interface Occurrence extends Row {
  type: string;
  status: string;
  condo: string;
  title: string;
  description: string;
  createdBy: string;
  residence?: string | null;
  subType?: string;
  pictures: string[];
  likers: string[];
  viewers: { users: string[]; residences: string[] };
  params: Record<string, string>;
  votes?: { _id: string; text: string; residences: string[]; users: string[] }[];
}

export interface Comment extends Row {
  condo: string;
  occurrence: string;
  createdBy: string;
  description: string;
  visible: boolean;
  pictures: string[];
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
export interface StoredFile extends Row {
  name: string;
  url: string;
  thumbnail: string;
  type: string;
  format: string;
  bytes: number;
  tags: string[];
}

/** The conversation between the gate and one resident, `user`, about one unit. */
export interface ChatRoom extends Row {
  condo: string;
  residence: string;
  user: string;
}

export interface ChatMessage extends Row {
  chatRoom: string;
  createdBy: string;
  readBy: string[];
}

/** A weekly slot of a common area; 0 is Sunday. */
export interface Period {
  _id: string;
  weekDay: number;
  startHour: string;
  endHour: string;
}

export interface CommonArea extends Row {
  condo: string;
  name: string;
  status: string;
  value: number;
  periods: Period[];
  penalties: { time: number; value: number }[];
  params: Record<string, unknown> & { blockedDays?: string[]; maxActiveReservations?: number };
}

export interface Reservation extends Row {
  condo: string;
  reservationLocal: string;
  residence: string;
  period: string;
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

/**
 * The mock server's collections, each with the type of its records. To add one:
 *
 * 1. Add a line here. `Row` will do as the type, unless the mock server itself reads the record's fields.
 * 2. Add its routes to the file of its feature in routes/, usually `...resource('condos/:condo/pets', 'pets')`. A new file
 *    also needs a line in routes.ts.
 * 3. Add demo records with `store.add('pets', { ... })` to the file of its feature in seed/. A new file also needs a line in
 *    seed.ts.
 *
 * Only where a record needs it: fields that refer to other records are listed in reply.ts (`references`), personal fields in
 * masks.ts, and the fields that every new record has in store.ts (`defaults`).
 */
export const createCollections = () => ({
  users: [] as User[],
  condos: [] as Condo[],
  residences: [] as Unit[],
  occurrences: [] as Occurrence[],
  comments: [] as Comment[],
  trackingSteps: [] as Row[],
  trackingEntries: [] as Row[],
  notebook: [] as Row[],
  chatRooms: [] as ChatRoom[],
  chatMessages: [] as ChatMessage[],
  notifications: [] as Notification[],
  reservationLocals: [] as CommonArea[],
  reservations: [] as Reservation[],
  files: [] as StoredFile[],
  folders: [] as Row[],
  keys: [] as Row[],
  keyHistory: [] as Row[],
  contacts: [] as Row[],
  vehicles: [] as Row[],
  dependents: [] as Row[],
  pets: [] as Row[],
  checkingAccounts: [] as Row[],
  financeTransactions: [] as Row[],
  customParams: [] as Row[],
  views: [] as Row[],
  accesses: [] as Row[],
  accessKeys: [] as Row[],
  hardwareEvents: [] as Row[],
  maintenancePlans: [] as Row[],
  maintenanceActions: [] as Row[],
  maintenanceTasks: [] as Row[],
  maintenanceTickets: [] as Row[],
  ticketChanges: [] as Row[],
  cameras: [] as Row[],
  actuators: [] as Row[],
  virtualKeys: [] as Row[],
  deviceRequests: [] as Row[],
  logins: [] as Row[],
  advertises: [] as Row[],
  lostAndFounds: [] as Row[],
  ratingLocals: [] as Row[],
  ratings: [] as Row[],
  faqs: [] as Row[],
  partners: [] as Row[],
  panics: [] as Row[],
  terms: [] as Terms[],
  whiteLabels: [] as Row[],
});

export type Data = ReturnType<typeof createCollections>;
export type Collection = keyof Data;
export type RecordOf<C extends Collection> = Data[C][number];
