/*
 * Checks what a session keeps across starts of the app and which condominium stays on show when
 * the user is fetched again. Two maps play the device's plain and secure storage, and `start`
 * builds a new session on top of them, so that only what was stored survives. The maps are emptied
 * before each test.
 */
import { Injector } from '@angular/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { secureStorage } from '../platform/secure-storage';
import { Condo } from '../models/condo';
import { User } from '../models/user';
import { Credentials } from './http/credentials';
import { SessionService } from './session.service';

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factories need these stores by
 * then.
 */
const device = vi.hoisted(() => {
  // A missing key gives an empty string, which the session takes as no credential.
  const store = (kept: Map<string, string>) => ({
    get: async (key: string) => kept.get(key) ?? '',
    set: async (key: string, value: string) => void kept.set(key, value),
    remove: async (key: string) => void kept.delete(key),
  });
  const plain = new Map<string, string>();
  const secure = new Map<string, string>();
  return { plain, secure, storage: store(plain), secureStorage: store(secure) };
});
vi.mock('../platform/storage', () => ({ storage: device.storage }));
vi.mock('../platform/secure-storage', () => ({ secureStorage: device.secureStorage }));

let session: SessionService;
let credentials: Credentials;

/** The app as it starts on this device. */
function start() {
  // A new injector gives new instances, so nothing kept in memory carries over from the previous
  // start.
  const services = Injector.create({ providers: [SessionService, Credentials] });
  session = services.get(SessionService);
  credentials = services.get(Credentials);
  return session.loadSessionFromLocalData();
}

beforeEach(() => {
  // Puts back `secureStorage.set`, which the last test replaces; otherwise later tests would fail
  // to write.
  vi.restoreAllMocks();
  device.plain.clear();
  device.secure.clear();
});

it('a token that was kept goes before the password, until somebody signs out', async () => {
  await start();
  await session.saveAuthorizationOnLocalData('ana@x.com', 'segredo');
  await session.saveTokenOnLocalData('abc');
  // Both credentials are stored by now, and the header uses the token.
  expect(await start()).toBe(true);
  expect(credentials.header()).toBe('Bearer abc');

  session.clearSession();
  expect(credentials.header()).toBe('Basic ');
  // `clearSession` does not wait for the device, but loading waits for the queued removals, so the
  // new start finds nothing.
  expect(await start()).toBe(false);
});

// The fetched user always has 'a' as default, so 'b' in the last column means that the choice made
// before has won.
it.each([
  ['stays, whatever the service names', { condos: ['a', 'b'] }, 'b'],
  ['stays for a system administrator without a role there', { isSystemAdmin: true, condos: ['a'] }, 'b'],
  ['changes when the user has left it', { condos: ['a'] }, 'a'],
  [
    'changes when the user still waits there and is approved elsewhere',
    { condos: ['a'], condosRequester: ['b'] },
    'a',
  ],
])('the condominium on show %s', async (_, fetched, shown) => {
  await start();
  session.setUser(new User({ condos: ['a', 'b'] }), new Condo('b'));
  expect(session.condo()?._id).toBe('b');
  session.setUser(new User({ ...fetched, defaultCondo: { _id: 'a' } }));
  expect(session.condo()?._id).toBe(shown);
});

it('what an earlier version left in the plain store is moved', async () => {
  device.plain.set('authorizationHeader', 'YW5h');
  expect(await start()).toBe(true);
  expect([credentials.header(), [...device.plain], [...device.secure]]).toEqual([
    'Basic YW5h',
    [],
    [['authorizationHeader', 'YW5h']],
  ]);
});

it('a device that refuses to write still lets in whom it knows', async () => {
  device.plain.set('token', 'abc');
  // The move writes before it deletes. As the write fails, the deletion is not reached and the
  // plain copy remains for the next start.
  vi.spyOn(secureStorage, 'set').mockRejectedValue(new Error('No keystore'));
  expect(await start()).toBe(true);
  expect([credentials.header(), device.plain.get('token')]).toEqual(['Bearer abc', 'abc']);
});
