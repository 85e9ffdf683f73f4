import { forbidden } from './http-error.ts';
import { isManager, isMember, isStaff, keepsGate, livesIn } from './people.ts';
import type { Handler, SignedInCall } from './router.ts';

/** Whether the signed-in user may use a route, judged by the condominium, unit or user in the route's path. */
export type Right = (call: SignedInCall) => boolean;

export const member: Right = ({ me, params }) => isMember(me, params['condo'] ?? '');
/** Managers, gatekeepers and janitors. */
export const staff: Right = ({ me, params }) => isStaff(me, params['condo'] ?? '');
/** Managers and gatekeepers. */
export const gatekeeper: Right = ({ me, params }) => keepsGate(me, params['condo'] ?? '');
export const manager: Right = ({ me, params }) => isManager(me, params['condo'] ?? '');
export const systemAdmin: Right = ({ me }) => me.isSystemAdmin;
export const household: Right = ({ me, params }) => livesIn(me, params['residence']);
export const unitOwner: Right = ({ me, params }) => me.residencesVoter.includes(params['residence'] ?? '');
export const self: Right = ({ me, params }) => params['user'] === me._id || params['user'] === 'me';

/** Wraps the handler of a route: it runs for users who have at least one of the rights, and refuses all others. */
export const only =
  (...rights: Right[]) =>
  (handle: Handler): Handler =>
  call => {
    if (!rights.some(right => right(call))) throw forbidden();
    return handle(call);
  };
