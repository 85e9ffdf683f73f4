/*
 * Lets a member close a delivery through the pick-up route: the delivery is looked up, its state
 * and the caller's unit are checked, and only then is the record changed.
 */
import { fullName } from '../notify.ts';
import { livesIn } from '../people.ts';
import { notFound, Refusal } from '../refusal.ts';
import { member, only } from '../rights.ts';
import type { Routes, SignedIn } from '../router.ts';
import { change, need } from './common.ts';

const members = only(member);

function deliveryOf(call: SignedIn) {
  const delivery = need(call, 'occurrences', call.params['delivery']);
  // Deliveries are one kind of occurrence, so the id of another kind is refused as if no such
  // delivery existed.
  if (delivery.subType !== 'DELIVERY') throw notFound('delivery');
  return delivery;
}

/** The resident has read the code that the gate shows. */
function pickUp(call: SignedIn) {
  const delivery = deliveryOf(call);
  if (delivery.status === 'CLOSED') throw new Refusal(409, 'The package has already been closed');
  if (!delivery.viewers.residences.some(unit => livesIn(call.me, unit))) {
    throw new Refusal(403, 'The package does not belong to user residence');
  }
  change(call, 'occurrences', delivery, {
    status: 'CLOSED',
    receivedBy: fullName(call.me),
    closingDetails: 'Retirada por QR Code.',
  });
}

export const gateRoutes: Routes = {
  'PUT condos/:condo/package/:delivery/close/qrcode': members(pickUp),
};
