/*
 * Handles accounts for the mock server: social log-in, sign-up, activation, passwords, profiles,
 * accepted terms and notifications. The handlers are split over two tables, one whose calls need
 * no signed-in user and one whose handlers rely on `call.me`. Sign-up stores a user who isn't
 * activated and has a key mailed; the request that brings the key back activates the account.
 * Social log-in puts the user it found on the call and ends in the same reply as the profile
 * request, a user with a session token. Users, sessions and activation keys live in the call's
 * store, and handlers change its records in place.
 */
import {
  closeSessions,
  findByEmail,
  hasPassword,
  mailActivationKey,
  openSession,
  requireActive,
  setPassword,
} from '../account.ts';
import { badRequest, HttpError, notFound } from '../http-error.ts';
import { include, isMember, removeFromCondo, roleLists } from '../people.ts';
import { matcher } from '../query.ts';
import { anything, flag, id, number, text } from '../collections.ts';
import type { User } from '../records.ts';
import { only, self, systemAdmin } from '../rights.ts';
import type { Call, Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, findOrThrow, listReply, recordReply, update } from './common.ts';

const forSelf = only(self);
const forSelfOrAdmin = only(self, systemAdmin);

/**
 * Keeps the token that the call came with and opens a session only when there is none, so asking
 * for the profile again doesn't pile up sessions.
 */
const me = (call: SignedInCall) => {
  const token = call.token ?? openSession(call.store, call.me);
  return { ...recordReply(call, 'users', call.me), token };
};

/** The log-in with Google or Apple. Here, their token is "google-" or "apple-" with the person's e-mail. */
const socialLogIn =
  (provider: string): Handler<Call> =>
  call => {
    // A missing parameter becomes the text "undefined", which has neither prefix and so ends in
    // the 401 below. With `google`, the prefix is 6 + 1 characters long, and `slice(7)` leaves
    // just the e-mail.
    const token = String(call.query['access_token']);
    const user = token.startsWith(`${provider}-`)
      ? findByEmail(call.store, token.slice(provider.length + 1))
      : undefined;
    if (!user) throw new HttpError(401, 'UNREGISTERED_USER: nobody has this e-mail');
    // The call itself is changed: `me` needs the user on it, and the cleared token makes `me` open
    // a new session for this user instead of returning a token that the request already carried.
    return me(Object.assign(call, { me: requireActive(user), token: undefined }));
  };

function sendActivationKey({ store, params }: Call) {
  const user = findByEmail(store, params['email'] ?? '');
  if (!user) throw notFound('user');
  mailActivationKey(store, user);
}

function signUp(call: Call) {
  const { email, password } = bodyOf(call, { email: text, login: text, password: text, signupStep: number });
  // Trimmed and in lower case before the check, the search and the storing, so that two spellings
  // of one address can't become two accounts. Anything but a string becomes empty and is refused
  // for lack of an "@".
  const address = typeof email === 'string' ? email.trim().toLowerCase() : '';
  if (!address.includes('@') || typeof password !== 'string' || !password) {
    throw badRequest('an e-mail and a password are required');
  }
  if (findByEmail(call.store, address)) {
    throw new HttpError(
      409,
      `E11000 duplicate key error collection: users index: email_1 dup key: "${address}"`,
    );
  }
  // The user has to be stored first, because the password and the activation key are both set for
  // the record that `add` returns.
  const user = call.store.add('users', { email: address, activated: false, signupStep: 1 });
  setPassword(call.store, user, password);
  mailActivationKey(call.store, user);
  return { _id: user._id };
}

/** Whoever has the mailed key activates the account with it, and may choose a new password. It works once. */
function useActivationKey(call: Call) {
  const key = String(call.query['activationKey']);
  const user = call.store.find('users', call.store.activationKeys.get(key));
  if (!user) throw new HttpError(400, 'INVALID_KEY: unknown or used activation key');
  // The body is checked before the key is deleted. A body with an undeclared field is refused
  // here, and the key can still be used for another attempt.
  const { password } = bodyOf(call, { password: text });
  if (typeof password === 'string' && password) setPassword(call.store, user, password);
  call.store.activationKeys.delete(key);
  // Also lifts a block, so a reset by mail brings back a blocked user.
  Object.assign(user, { activated: true, blocked: false });
}

function changePassword(call: SignedInCall) {
  const passwords = { oldPassword: text, newPassword: text, confirmPassword: text };
  const { oldPassword, newPassword, confirmPassword } = bodyOf(call, passwords);
  if (!hasPassword(call.store, call.me, String(oldPassword))) {
    throw new HttpError(400, 'INVALID_PASSWORD: wrong password');
  }
  if (typeof newPassword !== 'string' || !newPassword || newPassword !== confirmPassword) {
    throw badRequest('the new password and its confirmation differ');
  }
  setPassword(call.store, call.me, newPassword);
  return { token: openSession(call.store, call.me) };
}

function removeAccount({ store }: SignedInCall, user: User) {
  // The identifiers are copied into a set before the loop, for two reasons: a person with two
  // roles in one condominium would otherwise be removed from it twice, and the loop mustn't depend
  // on lists that change while it runs.
  const condos = new Set([...roleLists, 'condosRequester' as const].flatMap(field => user[field]));
  for (const condo of condos) removeFromCondo(store, user, condo);
  closeSessions(store, user);
  store.remove('users', user);
}

/**
 * The path may say `me` instead of an identifier; every other value is looked up and gives a 404
 * when unknown.
 */
const person = (call: SignedInCall) =>
  call.params['user'] === 'me' ? call.me : findOrThrow(call, 'users', call.params['user']);

const notificationsOf = ({ store, me: { _id } }: SignedInCall) =>
  store.data.notifications.filter(({ user }) => user === _id);

function activeTerms({ store }: Call) {
  // Without any enabled terms the first ones count as active, so the 404 comes only when there are
  // none at all.
  const terms = store.data.terms.find(({ enabled }) => enabled) ?? store.data.terms[0];
  if (!terms) throw notFound('terms');
  return terms;
}

export const openAccountRoutes: Routes<Call> = {
  'GET auth/google/token': socialLogIn('google'),
  'GET auth/apple/token': socialLogIn('apple'),
  /** Needs no signed-in user: the app also calls it before a log-in with Google or Apple. */
  'GET auth/logout': ({ store, authorization = '' }) =>
    void store.sessions.delete(authorization.replace('Bearer ', '')),
  'POST users': signUp,
  'PUT users/activate': useActivationKey,
  'GET users/:email/reset': sendActivationKey,
  'GET users/:email/reactivate': sendActivationKey,
  'GET use-terms/active': call => {
    // The fields are picked by hand because the record also holds `acceptedBy`, the identifiers of
    // the users who agreed.
    const { _id, enabled, useTermsText, privacyPolicyText } = activeTerms(call);
    return { _id, enabled, useTermsText, privacyPolicyText };
  },
};

export const accountRoutes: Routes = {
  'GET users/me': me,

  'GET users': only(systemAdmin)(call => listReply(call, 'users', call.store.data.users)),
  'PUT users/:user': forSelfOrAdmin(call => update(call, 'users', person(call), bodyOf(call, 'users'))),
  'DELETE users/:user': forSelfOrAdmin(call => removeAccount(call, person(call))),
  'PUT users/:user/activate': only(systemAdmin)(call => void (person(call).activated = true)),
  'PUT users/me/password': changePassword,
  'PUT users/:user/defaultCondo/:condo': forSelf(call => {
    const condo = findOrThrow(call, 'condos', call.params['condo'])._id;
    // Somebody whose request to join is still pending may already choose the condominium as
    // default.
    if (!isMember(call.me, condo) && !call.me.condosRequester.includes(condo)) throw notFound('condominium');
    call.me.defaultCondo = condo;
  }),

  'GET accepted-terms': call => ({ accepted: activeTerms(call).acceptedBy.includes(call.me._id) }),
  'POST accepted-terms/agree/:terms': call => {
    include(findOrThrow(call, 'terms', call.params['terms']).acceptedBy, call.me._id);
  },

  'GET users/:user/notifications': forSelf(call => listReply(call, 'notifications', notificationsOf(call))),
  'GET users/:user/notifications/:id': forSelf(call => {
    // Searches only the person's own notifications, so the identifier of somebody else's gives a
    // 404.
    const found = notificationsOf(call).find(({ _id }) => _id === call.params['id']);
    if (!found) throw notFound('notification');
    return recordReply(call, 'notifications', found);
  }),
  'PUT users/:user/notifications': forSelf(call => {
    // The body is a filter and not a set of new values: with a `chatRoom` in it, the notifications
    // of that room are marked as read.
    const filter = bodyOf(call, { _id: anything, type: text, chatRoom: id, read: flag });
    for (const notification of notificationsOf(call).filter(matcher(filter))) notification.read = true;
  }),

  'GET white-labels': call => listReply(call, 'whiteLabels', call.store.data.whiteLabels),
};
