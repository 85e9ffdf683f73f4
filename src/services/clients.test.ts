/*
 * Runs the service classes against a stubbed `fetch`, so that the real clients, credentials and
 * session work together and only the network is replaced. Each test gets a new injector, queues
 * replies where it needs them, calls a service and then looks at the request sent, the result or
 * the session. By default a request is answered with an empty object. Tests that need a request to
 * hang or fail set up `sent` themselves.
 */
import { Injector } from '@angular/core';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { User } from '../models/user';
import { AccessService } from './access.service';
import { BUILD_SETTINGS } from './build-settings';
import { CondoContactService } from './condo-contact.service';
import { CondoService } from './condo.service';
import { Credentials } from './http/credentials';
import { HttpService } from './http/http.service';
import { withTimeout } from './http/timeout';
import { Writes } from './http/writes';
import { NotificationService } from './notification.service';
import { OccurrenceService } from './occurrence.service';
import { ResidenceService } from './residence.service';
import { SessionService } from './session.service';
import { AcceptedTermsService } from './terms.service';
import { UserService } from './user.service';
import { VehicleService } from './vehicle.service';

const sent = vi.fn<typeof fetch>();
const reply = (body: unknown, init?: ResponseInit) => new Response(JSON.stringify(body), init);
/**
 * Queued replies are used up in order, one for each request; after them the default reply takes
 * over again.
 */
const answer = (body: unknown) => sent.mockResolvedValueOnce(reply(body));

/**
 * Replaced before each test, so the helpers below look a service up only when they are called. The
 * rows of `it.each` are built before an injector exists, which is why they hold functions and not
 * results.
 */
let services: Injector;
const users = () => services.get(UserService);
const condos = () => services.get(CondoService);
const units = () => services.get(ResidenceService);
const vehicles = () => services.get(VehicleService);
const contacts = () => services.get(CondoContactService);
const accesses = () => services.get(AccessService);
const occurrences = () => services.get(OccurrenceService);
const notifications = () => services.get(NotificationService);
const session = () => services.get(SessionService);

beforeEach(() => {
  // The reset also drops replies that an earlier test queued but never used. The default is a
  // function, so each request gets its own `Response`, whose body can be read only once.
  vi.stubGlobal(
    'fetch',
    sent.mockReset().mockImplementation(async () => reply({})),
  );
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  services = Injector.create({
    providers: [
      ...[UserService, CondoService, ResidenceService, VehicleService, CondoContactService],
      ...[OccurrenceService, NotificationService, AcceptedTermsService, AccessService],
      ...[HttpService, Credentials, SessionService, Writes],
      { provide: BUILD_SETTINGS, useValue: { apiUrl: '' } },
    ],
  });
  services.get(Credentials).token = 'abc';
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/** Method, address, body: "PUT condos/c/users/u/admins {}". */
function lastRequest() {
  const [address, request] = sent.mock.lastCall as [string, RequestInit];
  // Missing parts are dropped before joining, so a request without a body leaves no trailing
  // space: "GET condos/c/login-logs".
  return [request.method, address.replace('/api/v1/', ''), request.body].filter(Boolean).join(' ');
}

describe('the clients', () => {
  it.each([
    ['GET auth/basic', () => users().login({})],
    ['POST users/ {"login":"a"}', () => users().createUser({ login: 'a' })],
    ['GET users/a%2Fb%3F%40x.com/reset/', () => users().resetUserPassword('a/b?@x.com')],
    ['PUT users/activate?activationKey=a%26b {}', () => users().activateUserWithToken('a&b')],
    ['PUT users/activate?activationKey=k {"password":"new"}', () => users().changeUserPassword('new', 'k')],
    ['PUT users/u/activate/ {}', () => users().activateUser('u')],
    ['POST condos/c/users/ {}', () => condos().addUserToCondo('c', {})],
    ['PUT condos/c/users/u', () => condos().addCondoUser('c', 'u')],
    ['PUT condos/c/users/u/admins {}', () => condos().addAdminToCondo('c', 'u')],
    ['POST condos/c/import/ {"users":[]}', () => condos().importUsersToCondo('c', { users: [] })],
    ['PUT condos/c/hardware {"linear":{}}', () => condos().updateHardwareConfig('c', { linear: {} })],
    ['GET condos/c/login-logs', () => condos().getCondoUserLoginLogs('c')],
    ['DELETE condos/c/residences/r/voter/', () => units().removeVoterFromResidence('c', 'r')],
    ['PUT condos/c/residences/r/users/u/reject {}', () => units().rejectUserOnResidence('c', 'r', 'u')],
    ['PUT condos/c/residences/r/documents {"documents":["f"]}', () => units().addDocument('c', 'r', 'f')],
    ['POST condos/c/vehicles {}', () => vehicles().createVehicle('c', {})],
    ['PUT condos/c/vehicles/v {}', () => vehicles().updateVehicle('c', 'v', {})],
    [
      'PUT condos/c/occurrences/o {"params":{"commentsModeration":"NONE"}}',
      () => occurrences().enableCommentsOnOccurrence('c', 'o'),
    ],
    ['PUT condos/c/occurrences/o/vote {}', () => occurrences().voteFavorOcurrence('c', 'o')],
    ['DELETE condos/c/occurrences/o/vote', () => occurrences().voteAgainstOcurrence('c', 'o')],
    ['POST condos/c/occurrences/o/accesses {}', () => occurrences().createAccessFromOccurrence('c', 'o', {})],
    ['GET condos/c/accesses/activeAccesses', () => accesses().getActiveAccesses('c')],
    ['GET condos/c/accesses/activeAccesses?days=7', () => accesses().getActiveAccesses('c', 7)],
    [
      'GET users/u/notifications?read=false&%24count=true',
      () => notifications().countUserNonReadNotifications('u'),
    ],
    ['PUT users/u/notifications/ {"_id":{"$in":["n"]}}', () => notifications().readNotifications('u', ['n'])],
    [
      'PUT users/u/notifications/ {"chatRoom":"r"}',
      () => notifications().readNotifications('u', { chatRoom: 'r' }),
    ],
    ['POST accepted-terms/agree/t {}', () => services.get(AcceptedTermsService).acceptUseTerms('t')],
  ])('send %s', async (request, call) => {
    await call();
    expect(lastRequest()).toBe(request);
  });

  it('list with the total, without what this app does not know', async () => {
    sent.mockResolvedValueOnce(
      reply([{ _id: 'o1', type: 'ADVICE' }, null, { _id: 'o2', type: 'NEWER-THAN-US' }], {
        headers: { count: '7' },
      }),
    );
    // The null and the record of an unknown type are left out, which leaves one item, but the
    // total is still the 7 from the `count` header and not the length of the list.
    const { items, count } = await occurrences().getOccurrences('c', { type: 'ADVICE' });
    expect([items.map(({ _id }) => _id), count]).toEqual([['o1'], 7]);
  });

  // The reply may be a list or a single record. Of a list the first entry counts, so u is found
  // before v; an empty list and null both mean that there is no such member.
  it.each([
    [[{ _id: 'u' }, { _id: 'v' }], 'u'],
    [{ _id: 'u' }, 'u'],
    [[], undefined],
    [null, undefined],
  ])('find a member in %j', async (body, id) => {
    answer(body);
    expect((await condos().getCondoUserById('c', 'u'))?._id).toBe(id);
  });

  const device = { condoContactId: 'k', approvedByName: 'Ana', accessType: 'VISITOR', obs: '' };

  it.each([
    ['QR', undefined],
    ['SN', '1234'],
    ['VEHICLE_PLATE', 'ABC1D23'],
  ] as const)('ask for a device of type %s with the serial %s', async (type, serial) => {
    answer({ serial: 'made' });
    // Every row is given both a plate and a password, which shows that the type alone picks the
    // serial: SN takes "1234", VEHICLE_PLATE takes "ABC1D23" and QR takes neither.
    const given = { ...device, serial: 'ABC1D23', password: '1234' };
    // The "made" of the reply may be used only for a QR code; the other types resolve with the
    // serial that was given.
    expect(await accesses().generateVisitorDeviceFromGatekeeper('c', type, given)).toBe(serial ?? 'made');
    const body = { condoContact: 'k', type, approvedByName: 'Ana', accessType: 'VISITOR', serial };
    // Comparing the JSON text also fixes the order of the keys. `JSON.stringify` leaves out
    // undefined values, so the body for a QR code has no `serial` at all.
    expect(sent.mock.lastCall?.[1]?.body).toBe(JSON.stringify(body));
  });

  // Nothing is queued, so the default reply, an object without a serial, has to make the call
  // fail.
  it('take no QR code without a serial', async () => {
    await expect(accesses().generateVisitorDeviceFromGatekeeper('c', 'QR', device)).rejects.toThrow();
  });

  it('count the members of a condominium', async () => {
    answer([12]);
    expect(await condos().getNumberOfUsersFromCondo('c')).toBe(12);
    expect(lastRequest()).toBe('GET condos/c/users?%24count=true');
  });

  it('reveal one personal field', async () => {
    // The reply holds more than was asked for, and only `phones` may come back. The second call
    // below gets the default reply, where the field is absent, and resolves with undefined.
    answer({ phones: ['11987654321'], emails: ['no@x.com'] });
    expect(await contacts().getCondoContactUnmaskedField('c', 'k', 'phones')).toEqual(['11987654321']);
    expect(lastRequest()).toBe('GET condos/c/contacts/k/lgpd/phones?%24select=phones');
    expect(await contacts().getCondoContactUnmaskedField('c', 'k', 'ids')).toBeUndefined();
  });
});

describe('a log-in', () => {
  it('by a provider carries its token once encoded, and no credentials', async () => {
    answer({ _id: 'u', token: 'new' });
    expect((await users().loginWithSocial('google', 'a&b')).token).toBe('new');
    const [address, request] = sent.mock.lastCall as [string, RequestInit];
    // The "&" of the token must become "%26", or it would start another parameter; encoded twice,
    // it would read "a%2526b" and not match.
    expect(address).toMatch(/^\/api\/v1\/auth\/google\/token\?access_token=a%26b&/);
    // A token was set before the test, so the header is missing because this request leaves it
    // out, not because there was nothing to send.
    expect(new Headers(request.headers).has('Authorization')).toBe(false);
  });
});

describe('the current user', () => {
  // Makes a new `User` each time. Calling it again for the same person therefore stands for a
  // change of the record while a request is under way.
  const signIn = (record: object) => session().setUser(new User(record));
  const ana = { _id: 'ana', firstName: 'Ana' };

  it('is fetched again and shown', async () => {
    signIn(ana);
    answer({ ...ana, firstName: 'Ana Maria' });
    expect((await users().refreshUser())?.firstName).toBe('Ana Maria');
    expect(session().user()?.firstName).toBe('Ana Maria');
  });

  // Null stands for a log-out and the other record for a log-in by someone else. In both cases the
  // late reply about the earlier user must not bring that user back.
  it.each([null, { _id: 'bia' }])('stays as it is when %j has taken the place meanwhile', async next => {
    signIn(ana);
    answer(ana);
    // Not awaited yet, so that the session can change before the reply is handled.
    const refreshed = users().refreshUser();
    session().setUser(next && new User(next));
    expect(await refreshed).toBeNull();
    expect(session().user()?._id).toBe(next?._id);
  });

  it('is asked for once more when a change overtook the reply', async () => {
    signIn(ana);
    answer({ ...ana, firstName: 'Old' });
    answer({ ...ana, firstName: 'New' });
    const refreshed = users().refreshUser();
    // This change comes after the first request was sent, so its reply, "Old", is out of date and
    // must be followed by a second request.
    signIn({ ...ana, firstName: 'New' });
    await refreshed;
    expect(session().user()?.firstName).toBe('New');
  });

  it('is no longer asked for once the page is closed, also the second time', async () => {
    signIn(ana);
    answer(ana);
    // The second request never gets a reply, so only closing the page can end it.
    sent.mockReturnValueOnce(new Promise(() => undefined));
    const page = new AbortController();
    const refreshed = withTimeout(() => users().refreshUser(), { signal: page.signal });
    signIn(ana);
    // Waits for the second request to start; aborting earlier would test the first one instead.
    await vi.waitFor(() => expect(sent).toHaveBeenCalledTimes(2));
    page.abort(new Error('closed'));
    await expect(refreshed).rejects.toThrow('closed');
    // A rejected promise alone would not prove that the request was stopped. The signal must have
    // reached the second `fetch` too.
    expect(sent.mock.lastCall![1]!.signal!.aborted).toBe(true);
  });
});

it('a change of password ends, even if its reply never comes', async () => {
  // Must come before the call, so that the timers which the call starts are the fake ones.
  vi.useFakeTimers();
  const passwords = { newPassword: 'new', oldPassword: 'old', confirmPassword: 'new' };
  sent.mockReturnValueOnce(new Promise(() => undefined));
  void users().changePassword(passwords);
  // A late reply still brings the new token.
  await vi.advanceTimersByTimeAsync(15_000);
  expect(users().isChangingPassword).toBe(true);
  // This makes 30 seconds in all: the change still counts as running after 15 and must be over by
  // now.
  await vi.advanceTimersByTimeAsync(15_000);
  expect(users().isChangingPassword).toBe(false);
});

it('marks notifications read in silence, four times at most', async () => {
  // Replaces the default reply as well, so every attempt fails, not just the first.
  sent.mockReset().mockRejectedValue(new TypeError('offline'));
  await notifications().readNotifications('u', []);
  expect(sent).not.toHaveBeenCalled();
  // Awaited without a `catch`: if the failure were passed on, this test would fail here. The four
  // requests are the first attempt and three repeats.
  await notifications().readNotifications('u', ['n']);
  expect(sent).toHaveBeenCalledTimes(4);
});

it("tags a browser where the page includes the push service's own script", async () => {
  const ana = new User({ _id: 'ana', firstName: 'Ana', phones: ['11987654321'], email: 'ana@x.com' });
  // The global of the script does not exist yet, so this call must pass without an error and
  // without tagging anything.
  await notifications().registerUserOnWebPush(ana);

  const kit = { addTags: vi.fn(), removeTags: vi.fn() };
  vi.stubGlobal('OneSignal', { User: kit });
  await notifications().registerUserOnWebPush(ana);
  await notifications().unregisterUserOnWebPush();
  const tags = { _id: 'ana', firstName: 'Ana', lastName: '', phone: '11987654321', email: 'ana@x.com' };
  expect(kit.addTags.mock.calls).toEqual([[tags]]);
  // Removal has to name every tag that was set, and "phones" besides, though `addTags` got the
  // number as `phone`. The order of the names doesn't matter.
  expect(kit.removeTags.mock.calls).toEqual([[expect.arrayContaining([...Object.keys(tags), 'phones'])]]);
});
