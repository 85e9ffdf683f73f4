/*
 * Serves the keys kept at the gate, which are lent and taken back. A key alternates between
 * AVAILABLE and UNAVAILABLE, and each change adds an entry to `keyHistory`. The key itself holds
 * only the current borrower; earlier ones are found in the history.
 */
import { badRequest, HttpError } from '../http-error.ts';
import { id, text } from '../collections.ts';
import { gatekeeper, manager, only } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, findOrThrow, listReply, resource } from './common.ts';

const KEYS = 'condos/:condo/keys';

/** Refuses the request when the key has another status: somebody else may have lent it or taken it back meanwhile. */
function keyWithStatus(call: SignedInCall, status: string) {
  const key = findOrThrow(call, 'keys', call.params['id']);
  if (key['status'] !== status) throw new HttpError(409, `KEY_STATUS: the key is not ${status}`);
  return key;
}

function addHistory(call: SignedInCall, type: 'IN' | 'OUT', obs: unknown = '') {
  // The borrower is read from the key, so this must run while the key still has one: after the
  // assignment in `borrow`, but before the one in `takeBack`.
  const { _id, person, residence } = findOrThrow(call, 'keys', call.params['id']);
  // The history stores the unit's identification, not its id, or an empty text if the key was lent
  // without a unit.
  const unit = call.store.find('residences', residence)?.identification ?? '';
  call.store.add('keyHistory', { key: _id, type, person, residence: unit, obs });
}

function borrow(call: SignedInCall) {
  const key = keyWithStatus(call, 'AVAILABLE');
  const { person, residence, obs } = bodyOf(call, { person: text, residence: id, obs: text });
  if (!person) throw badRequest('a person is required');
  // A unit is optional, but one that is given must exist. This is settled before the key is
  // changed.
  const unit = residence ? findOrThrow(call, 'residences', residence)._id : null;
  Object.assign(key, {
    status: 'UNAVAILABLE',
    person,
    residence: unit,
    borrowDate: new Date().toISOString(),
  });
  addHistory(call, 'OUT', obs);
}

function takeBack(call: SignedInCall) {
  const key = keyWithStatus(call, 'UNAVAILABLE');
  addHistory(call, 'IN', bodyOf(call, { obs: text })['obs']);
  Object.assign(key, { status: 'AVAILABLE', person: '', residence: null, borrowDate: null });
}

export const keyRoutes: Routes = {
  ...resource(KEYS, 'keys', {
    read: [gatekeeper],
    write: [manager],
    // Without this status, `borrow` would refuse a new key.
    afterCreate: (_, key) => (key['status'] = 'AVAILABLE'),
  }),
  [`PUT ${KEYS}/:id/borrow`]: only(gatekeeper)(borrow),
  [`PUT ${KEYS}/:id/return`]: only(gatekeeper)(takeBack),
  [`GET ${KEYS}/:id/history`]: only(gatekeeper)(call => {
    const { _id } = findOrThrow(call, 'keys', call.params['id']);
    const entries = call.store.data.keyHistory.filter(({ key }) => key === _id);
    return listReply(call, 'keyHistory', entries);
  }),
};
