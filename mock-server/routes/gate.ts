import { fullName } from '../notify.ts';
import { livesIn, worksAtGate } from '../people.ts';
import type { User } from '../records.ts';
import { badRequest, forbidden, notFound, HttpError } from '../http-error.ts';
import { member, only, staff } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, update, create, listReply, findOrThrow, recordReply } from './common.ts';

const members = only(member);

function deliveryOf(call: SignedInCall) {
  const delivery = findOrThrow(call, 'occurrences', call.params['delivery']);
  if (delivery.subType !== 'DELIVERY') throw notFound('delivery');
  return delivery;
}

/** The resident has read the code that the gate shows. */
function pickUp(call: SignedInCall) {
  const delivery = deliveryOf(call);
  if (delivery.status === 'CLOSED') throw new HttpError(409, 'The package has already been closed');
  if (!delivery.viewers.residences.some(unit => livesIn(call.me, unit))) {
    throw new HttpError(403, 'The package does not belong to user residence');
  }
  update(call, 'occurrences', delivery, {
    status: 'CLOSED',
    receivedBy: fullName(call.me),
    closingDetails: 'Retirada por QR Code.',
  });
}

const inCondo = (call: SignedInCall, collection: 'trackingSteps' | 'notebook') =>
  listReply(
    call,
    collection,
    call.store.data[collection].filter(({ condo }) => condo === call.params['condo']),
  );

function historyOf(call: SignedInCall) {
  const { _id } = deliveryOf(call);
  return call.store.data.trackingEntries.filter(({ delivery }) => delivery === _id);
}

/** A parcel passes each step once, and none after it has been handed over. */
function move(call: SignedInCall) {
  const { _id: delivery, condo, status, subType } = deliveryOf(call);
  if (!worksAtGate(call.me, condo, subType)) throw forbidden();
  const step = findOrThrow(call, 'trackingSteps', bodyOf(call)['sequence']);
  if (status === 'CLOSED') throw new HttpError(409, 'DELIVERY_ALREADY_CLOSED');
  if (historyOf(call).some(({ sequence }) => sequence === step._id)) {
    throw new HttpError(409, 'E11000 duplicate key error collection: histories index: delivery_1_sequence_1');
  }
  return recordReply(
    call,
    'trackingEntries',
    create(call, 'trackingEntries', bodyOf(call), { condo, delivery }),
  );
}

function roleOf({ isSystemAdmin, condosOwner, condosAdmin }: User, condo: string) {
  if (isSystemAdmin) return 'SYSTEM_ADMIN';
  return condosOwner.includes(condo) ? 'OWNER' : condosAdmin.includes(condo) ? 'ADMIN' : 'GATEKEEPER';
}

function note(call: SignedInCall) {
  const { condo = '' } = call.params;
  if (typeof bodyOf(call)['description'] !== 'string') throw badRequest('a description is due');
  return recordReply(
    call,
    'notebook',
    create(call, 'notebook', bodyOf(call), { condo, role: roleOf(call.me, condo) }),
  );
}

const tracking = 'v3/condos/:condo/delivery-tracking';

export const gateRoutes: Routes = {
  [`GET ${tracking}/sequence`]: members(call => inCondo(call, 'trackingSteps')),
  [`GET ${tracking}/:delivery/history`]: members(call => listReply(call, 'trackingEntries', historyOf(call))),
  [`POST ${tracking}/:delivery/history`]: move,
  'GET condos/:condo/gate-notebook': only(staff)(call => inCondo(call, 'notebook')),
  'POST condos/:condo/gate-notebook': only(staff)(note),
  'PUT condos/:condo/package/:delivery/close/qrcode': members(pickUp),
};
