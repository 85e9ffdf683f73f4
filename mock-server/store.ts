import { EventEmitter } from 'node:events';
import type { ChatRoom, Collection, Data, RecordOf, Row } from './records.ts';

/** What a new record of a collection holds before its own fields. */
const defaults: { [C in Collection]?: () => Partial<RecordOf<C>> } = {
  users: () => ({
    phones: [],
    ids: [],
    activated: true,
    isSystemAdmin: false,
    signupStep: 0,
    condos: [],
    condosOwner: [],
    condosAdmin: [],
    condosGatekeeper: [],
    condosJanitor: [],
    condosRequester: [],
    residencesUser: [],
    residencesVoter: [],
    residencesRequester: [],
    condoResidenceAttributes: [],
    params: {},
  }),
  condos: () => ({ type: 'APARTMENT', pictures: [], params: {}, customLabels: {} }),
  residences: () => ({
    users: [],
    requesters: [],
    voter: null,
    documents: [],
    emergencyContacts: [],
    params: {},
  }),
  occurrences: () => ({
    status: 'OPENED',
    description: '',
    pictures: [],
    likers: [],
    viewers: { users: [], residences: [] },
    params: {},
  }),
  comments: () => ({ visible: true, pictures: [], likers: [] }),
  notifications: () => ({ read: false, heading: '', message: '' }),
  files: () => ({ thumbnail: '', tags: [], bytes: 0 }),
};

export interface Mail {
  to: string;
  activationKey: string;
}

export type Store = ReturnType<typeof createStore>;

export function createStore() {
  const data: Data = {
    users: [],
    condos: [],
    residences: [],
    occurrences: [],
    comments: [],
    trackingSteps: [],
    trackingEntries: [],
    notebook: [],
    chatRooms: [],
    chatMessages: [],
    notifications: [],
    reservationLocals: [],
    reservations: [],
    files: [],
    folders: [],
    keys: [],
    keyHistory: [],
    contacts: [],
    vehicles: [],
    dependents: [],
    pets: [],
    checkingAccounts: [],
    financeTransactions: [],
    customParams: [],
    views: [],
    accesses: [],
    accessKeys: [],
    hardwareEvents: [],
    maintenancePlans: [],
    maintenanceActions: [],
    maintenanceTasks: [],
    maintenanceTickets: [],
    ticketChanges: [],
    cameras: [],
    actuators: [],
    virtualKeys: [],
    deviceRequests: [],
    logins: [],
    advertises: [],
    lostAndFounds: [],
    ratingLocals: [],
    ratings: [],
    faqs: [],
    partners: [],
    panics: [],
    terms: [],
    whiteLabels: [],
  };
  let made = 0;

  /** Identifiers look like the remote service's and grow with each record. */
  const newId = () => `6710c0de${(++made).toString(16).padStart(16, '0')}`;

  return {
    data,
    newId,
    /** Passwords stand apart from the people, so that no query can reach them. */
    passwords: new Map<string, string>(),
    /** Who holds which token. */
    sessions: new Map<string, string>(),
    /** What the service would have sent by e-mail. */
    mails: [] as Mail[],
    /** Whose account a mailed key opens. A key works once. */
    activationKeys: new Map<string, string>(),
    /** What the routes have to tell those who are connected. */
    live: new EventEmitter<{ chat: [room: ChatRoom, event: string, data: unknown] }>(),
    /** What an address of the service below /media/ answers. */
    media: new Map<string, { type: string; content: string | Uint8Array }>(),

    add<C extends Collection>(collection: C, fields: Partial<RecordOf<C>>): RecordOf<C> {
      const now = new Date().toISOString();
      const record = {
        _id: newId(),
        createdAt: now,
        updatedAt: fields.createdAt ?? now,
        ...defaults[collection]?.(),
        ...fields,
      } as RecordOf<C>;
      (data[collection] as Row[]).push(record);
      return record;
    },

    find<C extends Collection>(collection: C, id: unknown): RecordOf<C> | undefined {
      return (data[collection] as RecordOf<C>[]).find(record => record._id === id);
    },

    remove(collection: Collection, record: Row) {
      const records: Row[] = data[collection];
      const index = records.indexOf(record);
      if (index >= 0) records.splice(index, 1);
    },
  };
}
