import { computed, inject, Injectable, signal } from '@angular/core';
import { Condo } from '../models/condo';
import { withChanges } from '../models/read';
import { User } from '../models/user';
import { secureStorage } from '../platform/secure-storage';
import { storage } from '../platform/storage';
import { basicCredential, Credentials } from './http/credentials';

/** Who is using the app: the credentials that authorise each request, and the current user. */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly credentials = inject(Credentials);
  private readonly current = signal<User | null>(null);

  readonly user = this.current.asReadonly();
  readonly condo = computed(() => this.current()?.defaultCondo ?? null);

  /**
   * The condominium on show stays the same as long as the user is a member of it, whatever the service has as the user's
   * default. To show another one, name it.
   */
  setUser(user: User | null, condo = this.condo()) {
    const shown =
      condo && user?.isApprovedOnCondo(condo)
        ? withChanges<User>(user, { defaultCondo: user.findCondo(condo) ?? condo })
        : user;
    this.current.set(shown?.filterResidencesByDefaultCondo() ?? null);
  }

  /** Updates a condominium of the user. Pages call `Here.store` instead. */
  storeCondo(condo: Condo) {
    this.current.update(user => user?.withCondo(condo) ?? null);
  }

  /** Keeps the token in memory. saveTokenOnLocalData stores it for the next start too. */
  setToken(token: string) {
    this.credentials.token = token;
  }

  /** Resolves with whether there are credentials. */
  async loadSessionFromLocalData(): Promise<boolean> {
    const [authorizationHeader, token] = await Promise.all([load('authorizationHeader'), load('token')]);
    Object.assign(this.credentials, { authorizationHeader, token });
    return !!(authorizationHeader || token);
  }

  /** Resolves once it is stored on the device. */
  saveAuthorizationOnLocalData(email: string, password: string): Promise<unknown> {
    this.credentials.authorizationHeader = basicCredential(email, password);
    return keep('authorizationHeader', this.credentials.authorizationHeader);
  }

  saveTokenOnLocalData(token: string): Promise<unknown> {
    this.credentials.token = token;
    return keep('token', token);
  }

  clearSession() {
    this.credentials.clear();
    void this.forgetOnDevice();
    this.current.set(null);
  }

  /** Deletes the stored credentials and files, and resolves once they are gone. */
  async forgetOnDevice() {
    await Promise.all([forget('authorizationHeader'), forget('token'), forgetFiles()]);
  }

  saveLocalNotFirstAccess(seen: boolean) {
    void storage.set('notFirstAccess', seen);
  }

  async loadNotFirstAccess(): Promise<boolean> {
    return (await storage.get('notFirstAccess')) === true;
  }
}

/** A file that can't be deleted doesn't prevent the log-out. */
const forgetFiles = () =>
  import('../platform/saved-files').then(({ deleteFiles }) => deleteFiles()).catch(() => undefined);

/** Changes the secure storage one at a time, so that a log-out right after a log-in wins. */
let changes: Promise<unknown> = Promise.resolve();

function inOrder(change: () => Promise<unknown>) {
  // If the device can't store it, the user logs in again at the next start.
  changes = changes.then(change).catch(() => undefined);
  return changes;
}

function keep(key: string, value: string) {
  return inOrder(() => secureStorage.set(key, value));
}

function forget(key: string) {
  return Promise.all([inOrder(() => secureStorage.remove(key)), inOrder(() => storage.remove(key))]);
}

/** Credentials that an earlier version left in the plain storage are moved to the secure one. */
async function load(key: string): Promise<string> {
  await changes;
  const [plain, secret] = await Promise.all([storage.get(key), secureStorage.get(key)]);
  if (!plain) return secret;
  const value = secret || String(plain);
  await inOrder(async () => {
    await secureStorage.set(key, value);
    await storage.remove(key);
  });
  return value;
}
