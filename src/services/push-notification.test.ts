/*
 * Checks how the hub sorts notifications into badges, and that a late reply of the service does
 * not undo what happened while it was under way. A real hub and a real session are built before
 * each test, and mocks take the place of the calls to the service. Tests put records in through
 * `load` or `push` and read the result through `badges` or `ids`. The session gets its user first,
 * because the hub files nothing while nobody is signed in.
 */
import { Injector } from '@angular/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Condo } from '../models/condo';
import { Notification } from '../models/notification';
import { User } from '../models/user';
import { Credentials } from './http/credentials';
import { NotificationService } from './notification.service';
import { PushNotificationService } from './push-notification.service';
import { SessionService } from './session.service';
import { UserService } from './user.service';

/**
 * The condominium on show in these tests. Its `params` matter only to the test of public
 * occurrences; `c2` has none.
 */
const condo = { _id: 'c1', params: { publicOccurrencesCreation: 'ONLY_ADMINS' } };
/**
 * A member of both condominiums with a unit in `c1` only. The unit can be matched by its id, `r1`,
 * or by its name, `302A`, and the records below use both ways.
 */
const ana = {
  _id: 'ana',
  condos: [condo, { _id: 'c2' }],
  defaultCondo: condo,
  residencesUser: [{ _id: 'r1', condo: 'c1', identification: '302A' }],
};
/**
 * The plain case that most records are spread from: it belongs to `c1` and to no unit, so it
 * counts in `all` and `feed` alone.
 */
const advice = { type: 'OCCURRENCE-NEW', condo: 'c1', occurrence: { _id: 'o', type: 'ADVICE' } };

const readNotifications = vi.fn(async () => undefined);
const getMyNotifications = vi.fn();
const markAllUserNotificationsAsRead = vi.fn(async () => undefined);
const refreshUser = vi.fn(async () => null);
let hub: PushNotificationService;
let session: SessionService;

beforeEach(() => {
  // Forgets the recorded calls but keeps the implementations given to `vi.fn`, so the mocks still
  // return promises. An answer set on `getMyNotifications` stays too, so each test that loads sets
  // its own.
  vi.clearAllMocks();
  const services = Injector.create({
    providers: [
      ...[PushNotificationService, SessionService, Credentials],
      {
        provide: NotificationService,
        useValue: { readNotifications, getMyNotifications, markAllUserNotificationsAsRead },
      },
      { provide: UserService, useValue: { refreshUser } },
    ],
  });
  hub = services.get(PushNotificationService);
  session = services.get(SessionService);
  // Names no condominium, so the user's default, `c1`, is on show.
  session.setUser(new User(ana));
});

/**
 * Ids follow the position in the list: the first record is `n0`, the second `n1`. A record with an
 * `_id` of its own would keep it, since it is spread last.
 */
const build = (records: readonly object[]) =>
  records.map((record, place) => new Notification({ _id: `n${place}`, ...record }));
const load = (...records: object[]) => hub.setUserNotifications(() => build(records));
/**
 * Pushes share the id `p` unless the record names another, so pushing twice means the same
 * notification arriving twice.
 */
const push = (record: object) => hub.onPushNotificationReceived({ _id: 'p', ...record });

/** How many each badge counts; those that count nothing are left out. */
function badges() {
  const counts = {
    all: hub.allNotifications().length,
    feed: hub.feedNotifications().length,
    gate: hub.gateNotifications().length,
    residents: hub.condoResidentsNotifications().length,
    units: hub.condoResidencesNotifications().length,
    reservations: hub.reservationNotifications().length,
    ownUnits: hub.residenceNotifications().length,
    ads: hub.advertisesNotifications().length,
  };
  // Zero is falsy, so empty badges drop out and an expectation lists just those that count
  // something.
  return Object.fromEntries(Object.entries(counts).filter(([, count]) => count));
}

describe('the badges', () => {
  // The two deliveries differ in the unit alone: both count at the gate, but the one for `r9`
  // stays out of the feed. The new owner's record has no unit id, so `ownUnits` can match it only
  // by the quoted name in its message.
  it.each([
    ['a notice', advice, { all: 1, feed: 1 }],
    [
      'a delivery for the own unit',
      { ...advice, occurrence: { _id: 'o', type: 'GATE', residence: 'r1' } },
      { all: 1, feed: 1, gate: 1 },
    ],
    [
      'a delivery for another unit',
      { ...advice, occurrence: { _id: 'o', type: 'GATE', residence: 'r9' } },
      { all: 1, gate: 1 },
    ],
    [
      'a new owner of the own unit',
      { type: 'USER-NEW-RESIDENCE-VOTER', condo: 'c1', message: 'Novo dono em "302A"' },
      { all: 1, units: 1, ownUnits: 1 },
    ],
    ['another condominium', { ...advice, condo: 'c2' }, { all: 1 }],
  ])('count %s', (_, record, expected) => {
    load(record);
    expect(badges()).toEqual(expected);
  });

  it('follow the condominium on show, and vanish with the person', () => {
    // One notification for each condominium: `all` counts both, while the other badges count what
    // belongs to the one on show.
    load(advice, { type: 'ADVERTISE-NEW', condo: 'c2' });
    expect(badges()).toEqual({ all: 2, feed: 1 });
    // The condominium has to be named here, because `setUser` otherwise keeps the one on show.
    session.setUser(new User(ana), new Condo('c2'));
    expect(badges()).toEqual({ all: 2, ads: 1 });
    session.clearSession();
    expect(badges()).toEqual({});
    // Another person signs in, and must not find the list of the one before.
    session.setUser(new User({ ...ana, _id: 'bia' }));
    expect(badges()).toEqual({});
  });

  it('leave out what was deleted, and tell the service so', () => {
    // `n0` and `n2` have lost their occurrence, but `n2` belongs to `c2`, which is not on show. So
    // `n0` alone is reported as read, though `all` still counts three.
    load({ ...advice, occurrence: null }, advice, { ...advice, occurrence: null, condo: 'c2' });
    expect(badges()).toEqual({ all: 3, feed: 1 });
    expect(readNotifications.mock.calls).toEqual([['ana', ['n0']]]);
  });

  it('lose at once what has been read', () => {
    load(advice, advice, advice);
    hub.readNotifications(['n1', 'n2']);
    expect(badges()).toEqual({ all: 1, feed: 1 });
    expect(readNotifications).toHaveBeenLastCalledWith('ana', ['n1', 'n2']);
  });
});

describe('a push', () => {
  it('of this condominium is filed, once', () => {
    push(advice);
    push(advice);
    expect(badges()).toEqual({ all: 1, feed: 1 });
    expect(hub.feedNotifications()[0].isPush).toBe(true);
    expect(refreshUser).not.toHaveBeenCalled();
  });

  it('about a new resident loads the user again', () => {
    push({ type: 'USER-NEW-RESIDENCE-USER', condo: 'c1', message: '"302A"' });
    expect(refreshUser).toHaveBeenCalledOnce();
  });

  it('about a public occurrence that residents may not write is read at once', () => {
    const occurrence = { _id: 'o', type: 'PUBLIC' };
    // The same push for `c2` goes first, to show that `ONLY_ADMINS` of the condominium on show is
    // what causes the reading.
    push({ ...advice, occurrence, condo: 'c2' });
    expect(readNotifications).not.toHaveBeenCalled();
    push({ ...advice, occurrence });
    expect(badges()).toEqual({});
    expect(readNotifications).toHaveBeenCalledWith('ana', ['p']);
  });

  it('that lets the user in is told, not filed', () => {
    const told: string[] = [];
    hub.approvals.subscribe(({ _id }) => told.push(_id));
    // The user is not a member of `c9` yet, so the push has to get through although it is for
    // another condominium.
    push({ type: 'USER-APPROVED', condo: 'c9' });
    expect([told, badges()]).toEqual([['p'], {}]);
  });

  it('without data, of another condominium or for nobody does nothing', () => {
    hub.onPushNotificationReceived(undefined);
    push({ ...advice, condo: 'c2' });
    session.clearSession();
    push(advice);
    expect(badges()).toEqual({});
    expect(readNotifications).not.toHaveBeenCalled();
  });
});

describe('a reply that is older than', () => {
  // Second in the reply below, hence `n1`: reading its room leaves `n0` and `n2`.
  const chat = { type: 'CHAT-NEW-MESSAGE', condo: 'c1', chatRoom: 'room' };
  const ids = () => hub.allNotifications().map(({ _id }) => _id);

  // Each change happens between the request and its reply of three unread notifications. A push of
  // another condominium is not filed on arrival, as a test above shows, yet it has to be in the
  // list once the older reply is applied.
  it.each([
    ['a reading', () => hub.readNotifications(['n0']), ['n1', 'n2']],
    ['the reading of a chat room', () => hub.readAllChatRoomUserNotifications('room'), ['n0', 'n2']],
    ['the reading of everything', () => hub.readAllNotifications(), []],
    ['a push', () => push(advice), ['n0', 'n1', 'n2', 'p']],
    ['a push of another condominium', () => push({ ...advice, condo: 'c2' }), ['n0', 'n1', 'n2', 'p']],
    ['a push that was then read', () => (push(advice), hub.readNotifications(['p'])), ['n0', 'n1', 'n2']],
  ])('%s does not undo it', async (_, change, expected) => {
    let answer: (unread: readonly Notification[]) => void;
    // The promise runs its callback at once, so `answer` is set before the request starts, and the
    // test decides when the reply arrives.
    getMyNotifications.mockReturnValue(new Promise(resolve => (answer = resolve)));
    // Has to start before the change; otherwise the reply would not be older than it.
    const loading = hub.loadUserNotifications();
    await change();
    answer!(build([advice, chat, advice]));
    hub.setUserNotifications(await loading);
    expect(ids()).toEqual(expected);
  });

  it('a reading that the service had not stored yet does not undo it', async () => {
    let confirm: () => void;
    // Holds back the first confirmation, so the reading of `n0` is still being stored while the
    // list is loaded.
    readNotifications.mockReturnValueOnce(new Promise(resolve => (confirm = () => resolve(undefined))));
    getMyNotifications.mockResolvedValue(build([advice, advice]));
    hub.readNotifications(['n0']);
    // The reply still has `n0`, but the hub leaves it out as long as its reading is pending.
    hub.setUserNotifications(await hub.loadUserNotifications());
    expect(ids()).toEqual(['n1']);

    // It could not be stored, so the notification is still unread.
    confirm!();
    // The hub learns of the confirmation some promise steps later, so the list is loaded again
    // until `n0` is back.
    await vi.waitFor(async () => {
      hub.setUserNotifications(await hub.loadUserNotifications());
      expect(ids()).toEqual(['n0', 'n1']);
    });
  });

  it('the reading of everything leaves only what is pushed meanwhile, also if a list is loaded then', async () => {
    load(advice);
    // Not awaited yet: the push and the second list have to come while the reading is under way.
    const reading = hub.readAllNotifications();
    push(advice);
    load(advice, advice);
    await reading;
    expect(ids()).toEqual(['p']);
  });
});
