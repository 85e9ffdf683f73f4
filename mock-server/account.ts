import { randomUUID } from 'node:crypto';
import { HttpError } from './http-error.ts';
import type { User } from './records.ts';
import type { Store } from './store.ts';

/** The password of everybody who has not been given another one. */
export const demoPassword = 'lotmira';

export const findByEmail = (store: Store, email: string) => {
  const searched = email.trim().toLowerCase();
  return store.data.users.find(user => user.email.toLowerCase() === searched);
};

export const hasPassword = (store: Store, user: User, password: string) =>
  (store.passwords.get(user._id) ?? demoPassword) === password;

export function openSession(store: Store, user: User): string {
  const token = randomUUID();
  store.sessions.set(token, user._id);
  store.add('logins', { user: user._id });
  return token;
}

/** Also ends every session of the user. */
export function setPassword(store: Store, user: User, password: string) {
  store.passwords.set(user._id, password);
  closeSessions(store, user);
}

export function closeSessions(store: Store, user: User) {
  for (const [token, userId] of store.sessions) if (userId === user._id) store.sessions.delete(token);
}

/** Finds the user whom an `Authorization` header names, by a session's token or by e-mail and password. */
export function authenticate(store: Store, header = ''): { me: User; token: string | undefined } {
  const [scheme, credentials = ''] = header.split(' ');
  if (scheme === 'Bearer') {
    const me = store.find('users', store.sessions.get(credentials));
    if (!me) throw new HttpError(401, 'INVALID_CREDENTIALS: the session has ended');
    return { me: requireActive(me), token: credentials };
  }
  // The password may itself contain colons.
  const [email = '', ...password] = Buffer.from(credentials, 'base64').toString('latin1').split(':');
  if (!email) throw new HttpError(401, 'INVALID_CREDENTIALS: nobody is logged in');
  const me = findByEmail(store, email);
  if (!me) throw new HttpError(401, 'UNREGISTERED_USER: nobody has this e-mail');
  if (!hasPassword(store, me, password.join(':')))
    throw new HttpError(401, 'INVALID_CREDENTIALS: wrong password');
  return { me: requireActive(me), token: undefined };
}

/** A new account may be used before its e-mail is confirmed; a blocked one may not. */
export function requireActive(user: User): User {
  if (user.blocked) throw new HttpError(403, 'INACTIVE_USER: the account has to be activated');
  return user;
}

/** Whoever uses the mailed key confirms the address, reactivates a blocked account and may choose a new password. */
export function mailActivationKey(store: Store, user: User) {
  const activationKey = randomUUID();
  store.activationKeys.set(activationKey, user._id);
  store.mails.push({ to: user.email, activationKey });
}
