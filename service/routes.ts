/*
 * Builds the route lookup from two tables: handlers for members are wrapped so that signIn runs
 * before them, while the open ones are passed on unwrapped.
 */
import { signIn } from './account.ts';
import { type Call, createRouter, type Handler, type Routes } from './router.ts';
import { accountRoutes, openAccountRoutes } from './routes/account.ts';

const signedIn =
  (handle: Handler): Handler<Call> =>
  call =>
    handle(Object.assign(call, signIn(call.store, call.authorization)));

const forMembers: Routes = { ...accountRoutes };

export const findRoute = createRouter({
  ...Object.fromEntries(Object.entries(forMembers).map(([key, handle]) => [key, signedIn(handle)])),
  ...openAccountRoutes,
});
