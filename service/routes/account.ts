/*
 * Answers both sign-in reads with the user's shown record plus a token, opening a session only
 * when the call carries none; logout deletes the session.
 */
import { openSession } from '../account.ts';
import type { Routes, Call, SignedIn } from '../router.ts';
import { show } from './common.ts';

export const openAccountRoutes: Routes<Call> = {};

const me = (call: SignedIn) => ({
  ...show(call, 'users', call.me),
  token: call.token ?? openSession(call.store, call.me),
});

export const accountRoutes: Routes = {
  'GET users/me': me,
  'GET auth/basic': me,
  'GET auth/logout': ({ store, token }) => void store.sessions.delete(token ?? ''),
};
