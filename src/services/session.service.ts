import { computed, inject, Injectable, signal } from '@angular/core';
import { Condo } from '../models/condo';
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

  /** From here on only the units of the condominium on show are seen, whichever it becomes. */
  setUser(user: User | null) {
    this.current.set(user?.filterResidencesByDefaultCondo() ?? null);
  }

  /** A condominium that has been changed. Pages come here through `Here.store`. */
  storeCondo(condo: Condo) {
    this.current.update(user => user?.withCondo(condo) ?? null);
  }

  /** Held for this run; saveTokenOnLocalData keeps it for the next start too. */
  setToken(token: string) {
    this.credentials.token = token;
  }

  /** Answers whether there is anything to log in with. */
  async loadSessionFromLocalData(): Promise<boolean> {
    const [authorizationHeader, token] = await Promise.all([load('authorizationHeader'), load('token')]);
    Object.assign(this.credentials, { authorizationHeader, token });
    return !!(authorizationHeader || token);
  }

  /** Like the next one, it resolves once the device has it. */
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

  /** Resolves once nothing is left that the next start could log in with, nor any file that the person has seen here. */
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

/** A file that can't be deleted keeps nobody here. */
const forgetFiles = () =>
  import('../platform/saved-files').then(({ deleteFiles }) => deleteFiles()).catch(() => undefined);

/** One change of the secure store at a time: a log-out right after a log-in must win. */
let changes: Promise<unknown> = Promise.resolve();

function inOrder(change: () => Promise<unknown>) {
  // A device that refuses to write only costs a new login at the next start.
  changes = changes.then(change).catch(() => undefined);
  return changes;
}

function keep(key: string, value: string) {
  return inOrder(() => secureStorage.set(key, value));
}

function forget(key: string) {
  return Promise.all([inOrder(() => secureStorage.remove(key)), inOrder(() => storage.remove(key))]);
}

/** A credential that an earlier version left in the plain store moves to the secure one. */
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
