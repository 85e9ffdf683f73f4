/**
 * The records the service keeps. References are bare identifiers; a query asks for the records behind them.
 * Every record takes fields that are not named here.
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

/** `user` is the person who is told. */
export interface Notification extends Row {
  user: string;
  type: string;
  read: boolean;
  heading: string;
  message: string;
  condo?: string;
  occurrence?: string;
}

/** `url` is an address of this service (it starts with a slash) or a full one. */
export interface StoredFile extends Row {
  name: string;
  url: string;
  thumbnail: string;
  type: string;
  format: string;
  bytes: number;
  tags: string[];
}

/** The talk between the gate and one resident, `user`, about one unit. */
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

/** One more kind of record is one more line here. */
export interface Data {
  users: User[];
  condos: Condo[];
  residences: Unit[];
  occurrences: Occurrence[];
  comments: Comment[];
  trackingSteps: Row[];
  trackingEntries: Row[];
  notebook: Row[];
  chatRooms: ChatRoom[];
  chatMessages: ChatMessage[];
  notifications: Notification[];
  reservationLocals: CommonArea[];
  reservations: Reservation[];
  files: StoredFile[];
  folders: Row[];
  keys: Row[];
  keyHistory: Row[];
  contacts: Row[];
  vehicles: Row[];
  dependents: Row[];
  pets: Row[];
  checkingAccounts: Row[];
  financeTransactions: Row[];
  customParams: Row[];
  views: Row[];
  accesses: Row[];
  accessKeys: Row[];
  hardwareEvents: Row[];
  maintenancePlans: Row[];
  maintenanceActions: Row[];
  maintenanceTasks: Row[];
  maintenanceTickets: Row[];
  ticketChanges: Row[];
  cameras: Row[];
  actuators: Row[];
  virtualKeys: Row[];
  deviceRequests: Row[];
  logins: Row[];
  advertises: Row[];
  lostAndFounds: Row[];
  ratingLocals: Row[];
  ratings: Row[];
  faqs: Row[];
  partners: Row[];
  panics: Row[];
  terms: Terms[];
  whiteLabels: Row[];
}

export type Collection = keyof Data;
export type RecordOf<C extends Collection> = Data[C][number];
