import { badRequest, HttpError } from '../http-error.ts';
import { manager, only, staff } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, findOrThrow, listReply, resource } from './common.ts';

const KEYS = 'condos/:condo/keys';

/** Refuses the request when the key has another status: somebody else may have lent it or taken it back meanwhile. */
function keyWithStatus(call: SignedInCall, status: string) {
  const key = findOrThrow(call, 'keys', call.params['id']);
  if (key['status'] !== status) throw new HttpError(409, `KEY_STATUS: the key is not ${status}`);
  return key;
}

function addHistory(call: SignedInCall, type: 'IN' | 'OUT') {
  const { _id, person, residence } = findOrThrow(call, 'keys', call.params['id']);
  const unit = call.store.find('residences', residence)?.identification ?? '';
  call.store.add('keyHistory', { key: _id, type, person, residence: unit, obs: bodyOf(call)['obs'] ?? '' });
}

function borrow(call: SignedInCall) {
  const key = keyWithStatus(call, 'AVAILABLE');
  const { person, residence } = bodyOf(call);
  if (!person) throw badRequest('a person is required');
  const unit = residence ? findOrThrow(call, 'residences', residence)._id : null;
  Object.assign(key, {
    status: 'UNAVAILABLE',
    person,
    residence: unit,
    borrowDate: new Date().toISOString(),
  });
  addHistory(call, 'OUT');
}

function takeBack(call: SignedInCall) {
  const key = keyWithStatus(call, 'UNAVAILABLE');
  addHistory(call, 'IN');
  Object.assign(key, { status: 'AVAILABLE', person: '', residence: null, borrowDate: null });
}

export const keyRoutes: Routes = {
  ...resource(KEYS, 'keys', {
    read: [staff],
    write: [manager],
    afterCreate: (_, key) => (key['status'] = 'AVAILABLE'),
  }),
  [`PUT ${KEYS}/:id/borrow`]: only(staff)(borrow),
  [`PUT ${KEYS}/:id/return`]: only(staff)(takeBack),
  [`GET ${KEYS}/:id/history`]: only(staff)(call => {
    const { _id } = findOrThrow(call, 'keys', call.params['id']);
    const entries = call.store.data.keyHistory.filter(({ key }) => key === _id);
    return listReply(call, 'keyHistory', entries);
  }),
};
