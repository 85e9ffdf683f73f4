import { randomUUID } from 'node:crypto';
import type { User } from './records.ts';
import { HttpError } from './http-error.ts';
import type { Store } from './store.ts';

/** People that nobody gave a password log in with this one. */
export const demoPassword = 'lotmira';

export const findByEmail = (store: Store, email: string) => {
  const wanted = email.trim().toLowerCase();
  return store.data.users.find(user => user.email.toLowerCase() === wanted);
};

export const isPasswordOf = (store: Store, user: User, password: string) =>
  (store.passwords.get(user._id) ?? demoPassword) === password;

export function openSession(store: Store, user: User): string {
  const token = randomUUID();
  store.sessions.set(token, user._id);
  store.add('logins', { user: user._id });
  return token;
}

/** Ends every session of the user; older credentials are of no use any more. */
export function setPassword(store: Store, user: User, password: string) {
  store.passwords.set(user._id, password);
  closeSessions(store, user);
}

export function closeSessions(store: Store, user: User) {
  for (const [token, holder] of store.sessions) if (holder === user._id) store.sessions.delete(token);
}

/** Who asks, by the header `Authorization`. */
export function authenticate(store: Store, header = ''): { me: User; token: string | undefined } {
  const [scheme, text = ''] = header.split(' ');
  if (scheme === 'Bearer') {
    const me = store.find('users', store.sessions.get(text));
    if (!me) throw new HttpError(401, 'INVALID_CREDENTIALS: the session has ended');
    return { me: requireActive(me), token: text };
  }
  const [email = '', ...password] = Buffer.from(text, 'base64').toString('latin1').split(':');
  if (!email) throw new HttpError(401, 'INVALID_CREDENTIALS: nobody is logged in');
  const me = findByEmail(store, email);
  if (!me) throw new HttpError(401, 'UNREGISTERED_USER: nobody has this e-mail');
  if (!isPasswordOf(store, me, password.join(':')))
    throw new HttpError(401, 'INVALID_CREDENTIALS: wrong password');
  return { me: requireActive(me), token: undefined };
}

/** A new account may be used before its e-mail is confirmed; a blocked one may not. */
export function requireActive(user: User): User {
  if (user.blocked) throw new HttpError(403, 'INACTIVE_USER: the account has to be activated');
  return user;
}

/** Mails the key that confirms the address or, with a new password, opens the account again. */
export function mailActivationKey(store: Store, user: User) {
  const activationKey = randomUUID();
  store.activationKeys.set(activationKey, user._id);
  store.mails.push({ to: user.email, activationKey });
}
