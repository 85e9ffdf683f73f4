import { badRequest, Refusal } from '../refusal.ts';
import { manager, only, staff } from '../rights.ts';
import type { Routes, SignedIn } from '../router.ts';
import { bodyOf, list, need, resource } from './common.ts';

const KEYS = 'condos/:condo/keys';

/** The key of the path, which somebody else may have lent or taken back meanwhile. */
function keyThatIs(call: SignedIn, status: string) {
  const key = need(call, 'keys', call.params['id']);
  if (key['status'] !== status) throw new Refusal(409, `KEY_STATUS: the key is not ${status}`);
  return key;
}

function note(call: SignedIn, type: 'IN' | 'OUT') {
  const { _id, person, residence } = need(call, 'keys', call.params['id']);
  const unit = call.store.find('residences', residence)?.identification ?? '';
  call.store.add('keyHistory', { key: _id, type, person, residence: unit, obs: bodyOf(call)['obs'] ?? '' });
}

function borrow(call: SignedIn) {
  const key = keyThatIs(call, 'AVAILABLE');
  const { person, residence } = bodyOf(call);
  if (!person) throw badRequest('a person is due');
  const unit = residence ? need(call, 'residences', residence)._id : null;
  Object.assign(key, {
    status: 'UNAVAILABLE',
    person,
    residence: unit,
    borrowDate: new Date().toISOString(),
  });
  note(call, 'OUT');
}

function takeBack(call: SignedIn) {
  const key = keyThatIs(call, 'UNAVAILABLE');
  note(call, 'IN');
  Object.assign(key, { status: 'AVAILABLE', person: '', residence: null, borrowDate: null });
}

export const keyRoutes: Routes = {
  ...resource(KEYS, 'keys', {
    read: [staff],
    write: [manager],
    made: (_, key) => (key['status'] = 'AVAILABLE'),
  }),
  [`PUT ${KEYS}/:id/borrow`]: only(staff)(borrow),
  [`PUT ${KEYS}/:id/return`]: only(staff)(takeBack),
  [`GET ${KEYS}/:id/history`]: only(staff)(call => {
    const { _id } = need(call, 'keys', call.params['id']);
    const entries = call.store.data.keyHistory.filter(({ key }) => key === _id);
    return list(call, 'keyHistory', entries);
  }),
};
