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

// The kinds of fields, for the declarations below.
export const text = '' as string;
export const number = 0 as number;
export const flag = false as boolean;
/** A day, "2026-12-19", or an instant, "2026-12-19T15:00:00.000Z". */
export const date = '' as string;
/** The identifier of another record. The app may send the record itself: only its identifier is stored. */
export const id = '' as string;
/** An object whose fields aren't known here. */
export const anything = {} as Record<string, unknown>;

const labels = { singular: text, plural: text };
/** What people fill in about themselves, and managers about people whom they add. */
export const personalData = {
  firstName: text,
  lastName: text,
  ids: [{ type: text, number: text, pictures: [id] }],
  birthDate: date,
  phones: [text],
  picture: id,
  occupation: text,
  maritalStatus: text,
  specialNeeds: flag,
  specialNeedsDetails: text,
};

const features = {
  newUsers: text,
  publicOccurrencesCreation: text,
  privateOccurrencesCreation: text,
  residentsOccurrencesCreation: text,
  commentsModeration: text,
  residenceCreation: text,
  finance: text,
  financeModule: text,
  accessControl: text,
  accessLiberation: text,
  deviceAccessRequest: text,
  deliveries: text,
  deliveriesTracking: text,
  keys: text,
  gateNotebook: text,
  voting: text,
  reservations: text,
  condoDocuments: text,
  ads: text,
  maintenance: text,
  maintenanceTickets: text,
  maintenanceTicketsVisibility: text,
  lostAndFounds: text,
  condoRating: text,
  condoFaq: text,
  advices: text,
  occurrences: text,
  virtualKey: text,
  cameras: text,
  searchable: text,
  pets: text,
  panicButton: text,
  intercom: text,
  gateChat: text,
  residenceHardwareEventsHistory: text,
  dependents: text,
};

/**
 * The mock server's collections, each with the fields that the service takes when a record is created or changed. A request
 * with any other field is refused, so a misspelt name fails at once. To add a collection:
 *
 * 1. Add it here with its fields.
 * 2. Add its routes to the file of its feature in routes/, usually `...resource('condos/:condo/pets', 'pets')`. A new file
 *    also needs a line in routes.ts.
 * 3. Add demo records with `store.add('pets', { ... })` to the file of its feature in seed/. A new file also needs a line in
 *    seed.ts.
 *
 * Only where a record needs it: a type for the fields that the mock server adds (`RecordTypes` below), fields that refer to
 * other records in reply.ts (`references`), personal fields in masks.ts, and the fields that every new record has in store.ts
 * (`defaults`).
 */
export const collections = {
  users: {
    ...personalData,
    panicWord: text,
    signupStep: number,
    residenceRequester: { condo: id, residence: id, role: text },
    params: { notifications: anything },
  },
  condos: {
    name: text,
    type: text,
    cnpj: text,
    pictures: [id],
    phones: [text],
    address: text,
    number: text,
    neighborhood: text,
    city: text,
    state: text,
    zipCode: text,
    country: text,
    blockNames: [text],
    location: anything,
    googlePlaceId: text,
    timeZone: text,
    documents: [id],
    generalInfo: [{ label: text, content: text }],
    selfConfig: text,
    marketplace: flag,
    whiteLabel: id,
    params: features,
    customLabels: {
      dependent: labels,
      resident: labels,
      residence: labels,
      janitor: labels,
      gatekeeper: labels,
      admin: labels,
      owner: labels,
      condo: labels,
    },
    reservationParams: {
      numberOfSimultaneousReservations: number,
      timeOfSimultaneousReservations: number,
      simultaneousReservationsPeriodIsFixed: flag,
    },
    generalParams: anything,
    hardwareParams: {
      gatekeeperCanRegisterDevice: flag,
      gatekeeperCanEditDevice: flag,
      gatekeeperCanDeleteDevice: flag,
      residentPrintedQrCode: flag,
      visitorPrintedQrCode: flag,
      visitorsQRCodeFromUser: text,
      visitorsQRCodeFromGatekeeper: text,
      visitorsQRCodeFromGatekeeperDefaultCredits: number,
      visitorsQRCodeFromGatekeeperDefaultTime: number,
      visitorsPasswordFromGatekeeper: text,
      visitorsPasswordFromGatekeeperDefaultCredits: number,
      visitorsPasswordFromGatekeeperDefaultTime: number,
      visitorsFacialFromUser: text,
      visitorsFacialFromGatekeeper: text,
      visitorsFacialFromGatekeeperDefaultTime: number,
    },
    linear: {
      licence: text,
      enabled: flag,
      receivers: [anything],
      residentQrCode: flag,
      residentQrCodeCredits: number,
      residentQrCodeTime: number,
      residentPasswordFormat: text,
    },
  },
  residences: {
    type: text,
    identification: text,
    number: text,
    block: text,
    extensionLine: text,
    obs: text,
    params: {
      residentCanUseQRCode: flag,
      residentCanShareVisitorQRCode: flag,
      residentCanUseVirtualKey: flag,
      residentCanUseKeyboardApp: flag,
      residentCanUsePanicEvent: flag,
    },
    // Houses
    zipCode: text,
    address: text,
    lot: text,
    // Business rooms; the last four are only sent empty
    cnpj: text,
    company: text,
    lineOfWork: text,
    lessee: text,
    contract: { startDate: date, endDate: date, status: text },
    phones: [text],
    emails: [text],
    phone1: text,
    phone2: text,
    email1: text,
    email2: text,
  },
  dependents: {
    name: text,
    birthDate: date,
    kinship: text,
    rg: text,
    cpf: text,
    phone: text,
    specialNeeds: flag,
    specialNeedsDetails: text,
    picture: id,
    residence: id,
  },
  pets: {
    name: text,
    specie: text,
    breed: text,
    sex: text,
    size: text,
    birthDate: date,
    picture: id,
    residence: id,
  },
  vehicles: {
    type: text,
    brand: text,
    model: text,
    color: text,
    plate: text,
    chassis: text,
    parkingSpot: text,
    pictures: [id],
    user: id,
    residence: id,
  },
  contacts: {
    firstName: text,
    lastName: text,
    type: text,
    birthDate: date,
    ids: [{ type: text, number: text, pictures: [id] }],
    phones: [text],
    emails: [text],
    picture: id,
    condoVehicles: [id],
    company: text,
    service: text,
    obs: text,
  },
  accesses: {
    type: text,
    source: text,
    status: text,
    obs: text,
    approvedBy: id,
    approvedByName: text,
    local: text,
    inDate: date,
    outDate: date,
    condoContact: id,
    userContact: id,
    user: id,
    residence: id,
    occurrence: id,
    condoVehicle: id,
  },

  occurrences: {
    _id: id,
    type: text,
    subType: text,
    status: text,
    title: text,
    description: text,
    descriptionHtml: text,
    pictures: [id],
    residence: id,
    viewers: { residences: [id], users: [id] },
    params: { commentsModeration: text },
    closingDetails: text,
    // Votings
    votingFrom: date,
    votingUntil: date,
    voteType: text,
    votes: [{ _id: id, text, residences: [id], users: [id] }],
    defaulterCanVote: flag,
    // Deliveries and other notices of the gate
    trackingNumbers: [text],
    tags: [text],
    destUser: id,
    destDependent: id,
    receivedBy: text,
    signature: id,
    subTypeAttachments: [id],
    // Liberations of visitors
    startDate: date,
    endDate: date,
    daysAllowed: [{ day: text, startTime: text, endTime: text }],
    shouldCall: flag,
    condoContacts: [id],
    userContacts: [id],
  },
  comments: { description: text, pictures: [id] },
  views: { model: text, documentId: id },
  notebook: { type: text, priority: text, description: text },
  trackingEntries: { condo: id, residence: id, sequence: id, date, createdBy: id, obs: text },
  chatMessages: { messageBody: text, replyTo: id },

  reservationLocals: {
    _id: id,
    condo: id,
    name: text,
    description: text,
    value: number,
    capacity: number,
    status: text,
    rules: text,
    rulesAttachments: [id],
    pictures: [id],
    checklist: [text],
    periods: [{ _id: id, weekDay: number, startHour: text, endHour: text }],
    penalties: [{ time: number, value: number }],
    params: {
      minTimeToReserve: number,
      maxTimeToReserve: number,
      maxActiveReservations: number,
      blockedDays: [text],
      residentCanReserve: flag,
      defaulterCannotReserve: flag,
      needApproval: flag,
      useCondoReservationQuota: flag,
    },
  },
  reservations: { date, period: id, reservationLocal: id, residence: id, observation: text },

  files: { name: text, folder: id, tags: [text] },
  folders: { name: text, color: text, canAccess: [text], parentFolder: id, parent: { condo: id } },
  keys: { name: text, code: text, gate: flag },

  checkingAccounts: { name: text, type: text, initialBalance: number },
  financeTransactions: {
    direction: text,
    checkingAccount: id,
    date,
    competenceDate: date,
    value: number,
    paid: flag,
    description: text,
    category: text,
    subCategory: text,
    condoContact: id,
    documentNumber: text,
    paymentType: text,
    obs: text,
    files: [id],
  },
  customParams: { type: text, values: [text] },

  maintenancePlans: { name: text, description: text },
  maintenanceActions: {
    name: text,
    description: text,
    obs: text,
    value: number,
    maintenancePlan: id,
    checklistItems: [text],
    frequency: number,
    rrule: {
      freq: number,
      interval: number,
      dtstart: date,
      byweekday: [number],
      bymonth: [number],
      byhour: [number],
    },
    referenceCheckedAt: date,
  },
  maintenanceTasks: {
    maintenanceAction: id,
    executedAt: date,
    referenceExecutedAt: date,
    comment: text,
    value: number,
    files: [id],
    checklist: { status: text, items: [{ item: text, status: flag, obs: text }] },
  },
  maintenanceTickets: { title: text, type: text, description: text, files: [id], residence: id },
  ticketChanges: { type: text, comments: text, pictures: [id] },

  cameras: {
    name: text,
    manufacturer: text,
    protocol: text,
    snapshotUrl: text,
    rtspUrl: text,
    host: text,
    port: text,
    user: text,
    password: text,
  },
  actuators: { name: text },
  virtualKeys: {
    name: text,
    icon: text,
    actuator: id,
    camera: id,
    geoLocation: flag,
    maxDistance: number,
    latitude: number,
    longitude: number,
  },
  deviceRequests: {
    type: text,
    user: id,
    residence: id,
    quantity: number,
    requestDescription: text,
    condoVehicle: id,
    picture: id,
  },

  advertises: {
    title: text,
    description: text,
    price: number,
    phone: text,
    state: text,
    category: text,
    residence: id,
    public: flag,
    pictures: [id],
  },
  lostAndFounds: { title: text, foundAt: date, local: text, picture: id },
  ratingLocals: { title: text, description: text, items: [text] },
  ratings: { description: text, ratings: [{ item: text, rating: number }], residence: id },
  faqs: { question: text, answer: text },

  // The records of these are only made by the mock server itself, or by routes that declare their own fields.
  accessKeys: {},
  chatRooms: {},
  hardwareEvents: {},
  keyHistory: {},
  logins: {},
  notifications: {},
  panics: {},
  partners: {},
  terms: {},
  trackingSteps: {},
  whiteLabels: {},
};

type Value<T> = T extends unknown[] ? T : T extends object ? Partial<T> : T;

/** A record with the fields declared above. Those in `Always` are never missing. */
type Stored<C extends Collection, Always extends keyof (typeof collections)[C] = never> = Row & {
  [F in Always]: Value<(typeof collections)[C][F]>;
} & { [F in Exclude<keyof (typeof collections)[C], Always>]?: Value<(typeof collections)[C][F]> | null };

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
  '_id' | 'type' | 'status' | 'title' | 'description' | 'pictures' | 'params'
> {
  condo: string;
  createdBy: string;
  likers: string[];
  viewers: { users: string[]; residences: string[] };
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
  '_id' | 'condo' | 'name' | 'status' | 'value' | 'periods' | 'penalties' | 'params'
> {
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

export type Collection = keyof typeof collections;
export type RecordOf<C extends Collection> = C extends keyof RecordTypes ? RecordTypes[C] : Row;
export type Data = { [C in Collection]: RecordOf<C>[] };

export const createCollections = () =>
  Object.fromEntries(Object.keys(collections).map(name => [name, []])) as unknown as Data;
