import { fullName } from '../notify.ts';
import { livesIn, worksAtGate } from '../people.ts';
import type { User } from '../records.ts';
import { badRequest, forbidden, notFound, Refusal } from '../refusal.ts';
import { member, only, staff } from '../rights.ts';
import type { Routes, SignedIn } from '../router.ts';
import { bodyOf, change, create, list, need, show } from './common.ts';

const members = only(member);

function deliveryOf(call: SignedIn) {
  const delivery = need(call, 'occurrences', call.params['delivery']);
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

const inCondo = (call: SignedIn, collection: 'trackingSteps' | 'notebook') =>
  list(
    call,
    collection,
    call.store.data[collection].filter(({ condo }) => condo === call.params['condo']),
  );

function historyOf(call: SignedIn) {
  const { _id } = deliveryOf(call);
  return call.store.data.trackingEntries.filter(({ delivery }) => delivery === _id);
}

/** A parcel passes each step once, and none after it has been handed over. */
function move(call: SignedIn) {
  const { _id: delivery, condo, status, subType } = deliveryOf(call);
  if (!worksAtGate(call.me, condo, subType)) throw forbidden();
  const step = need(call, 'trackingSteps', bodyOf(call)['sequence']);
  if (status === 'CLOSED') throw new Refusal(409, 'DELIVERY_ALREADY_CLOSED');
  if (historyOf(call).some(({ sequence }) => sequence === step._id)) {
    throw new Refusal(409, 'E11000 duplicate key error collection: histories index: delivery_1_sequence_1');
  }
  return show(call, 'trackingEntries', create(call, 'trackingEntries', bodyOf(call), { condo, delivery }));
}

function roleOf({ isSystemAdmin, condosOwner, condosAdmin }: User, condo: string) {
  if (isSystemAdmin) return 'SYSTEM_ADMIN';
  return condosOwner.includes(condo) ? 'OWNER' : condosAdmin.includes(condo) ? 'ADMIN' : 'GATEKEEPER';
}

function note(call: SignedIn) {
  const { condo = '' } = call.params;
  if (typeof bodyOf(call)['description'] !== 'string') throw badRequest('a description is due');
  return show(
    call,
    'notebook',
    create(call, 'notebook', bodyOf(call), { condo, role: roleOf(call.me, condo) }),
  );
}

const tracking = 'v3/condos/:condo/delivery-tracking';

export const gateRoutes: Routes = {
  [`GET ${tracking}/sequence`]: members(call => inCondo(call, 'trackingSteps')),
  [`GET ${tracking}/:delivery/history`]: members(call => list(call, 'trackingEntries', historyOf(call))),
  [`POST ${tracking}/:delivery/history`]: move,
  'GET condos/:condo/gate-notebook': only(staff)(call => inCondo(call, 'notebook')),
  'POST condos/:condo/gate-notebook': only(staff)(note),
  'PUT condos/:condo/package/:delivery/close/qrcode': members(pickUp),
};
