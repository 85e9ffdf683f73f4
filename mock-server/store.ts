import { EventEmitter } from 'node:events';
import type { Collection } from './collections.ts';
import { type ChatRoom, createCollections, type RecordOf, type Row } from './records.ts';

/** The fields that a new record of a collection has unless it is given others. */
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
  const data = createCollections();
  let lastId = 0;

  /** Identifiers look like the service's: 24 hexadecimal digits, each higher than the one before. */
  const newId = () => `6710c0de${(++lastId).toString(16).padStart(16, '0')}`;

  return {
    data,
    newId,
    /** The users' passwords by user identifier. They are kept out of the user records, so that no query can read them. */
    passwords: new Map<string, string>(),
    /** User identifiers by session token. */
    sessions: new Map<string, string>(),
    /** The e-mails that the service would have sent. */
    mails: [] as Mail[],
    /** User identifiers by activation key. A key works once. */
    activationKeys: new Map<string, string>(),
    /** The routes emit chat events here; the chat socket passes them on to the people who are connected. */
    events: new EventEmitter<{ chat: [room: ChatRoom, event: string, data: unknown] }>(),
    /** The contents of uploaded files and of the few web pages, by path. */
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
