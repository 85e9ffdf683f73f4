/*
 * Serves the work at the gate: the tracking and pick-up of deliveries, and the gatekeepers'
 * notebook. A delivery is an occurrence with the subtype DELIVERY, and the delivery handlers load
 * it through `deliveryOf`. Its history is a separate collection of entries, each linking the
 * delivery to a tracking step. Once the delivery is CLOSED, it can be neither picked up nor
 * tracked further.
 */
import { badRequest, forbidden, HttpError, notFound } from '../http-error.ts';
import { fullName } from '../notify.ts';
import { livesIn, worksAtGate } from '../people.ts';
import type { User } from '../records.ts';
import { gatekeeper, member, only } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, create, findOrThrow, listReply, recordReply, update } from './common.ts';

const forMembers = only(member);

function deliveryOf(call: SignedInCall) {
  const delivery = findOrThrow(call, 'occurrences', call.params['delivery']);
  // The id of any other kind of occurrence is treated as unknown.
  if (delivery.subType !== 'DELIVERY') throw notFound('delivery');
  return delivery;
}

/** A resident takes the delivery by scanning the QR code that the gate shows. */
function pickUp(call: SignedInCall) {
  const delivery = deliveryOf(call);
  if (delivery.status === 'CLOSED') throw new HttpError(409, 'The package has already been closed');
  // One matching unit is enough. A delivery without units in `viewers` can't be picked up this way
  // by anybody.
  if (!delivery.viewers.residences.some(unit => livesIn(call.me, unit))) {
    throw new HttpError(403, 'The package does not belong to user residence');
  }
  update(call, 'occurrences', delivery, {
    status: 'CLOSED',
    receivedBy: fullName(call.me),
    closingDetails: 'Retirada por QR Code.',
  });
}

const listOfCondo = (call: SignedInCall, collection: 'trackingSteps' | 'notebook') =>
  listReply(
    call,
    collection,
    call.store.data[collection].filter(({ condo }) => condo === call.params['condo']),
  );

function historyOf(call: SignedInCall) {
  const { _id } = deliveryOf(call);
  return call.store.data.trackingEntries.filter(({ delivery }) => delivery === _id);
}

/** A delivery reaches each tracking step only once, and none after it was handed over. */
function addTrackingEntry(call: SignedInCall) {
  const { _id: delivery, condo, status, subType } = deliveryOf(call);
  // The route has no `only` wrapper, so this is its check of rights. It uses the condominium
  // stored with the delivery, not the one in the path.
  if (!worksAtGate(call.me, condo, subType)) throw forbidden();
  const body = bodyOf(call, 'trackingEntries');
  const step = findOrThrow(call, 'trackingSteps', body['sequence']);
  if (status === 'CLOSED') throw new HttpError(409, 'DELIVERY_ALREADY_CLOSED');
  // `sequence` holds the id of a tracking step, not a position. The error below has the form of
  // MongoDB's duplicate key error.
  if (historyOf(call).some(({ sequence }) => sequence === step._id)) {
    throw new HttpError(409, 'E11000 duplicate key error collection: histories index: delivery_1_sequence_1');
  }
  return recordReply(call, 'trackingEntries', create(call, 'trackingEntries', body, { condo, delivery }));
}

function roleOf({ isSystemAdmin, condosOwner, condosAdmin }: User, condo: string) {
  // The first match wins: an owner who is also an admin is an OWNER. GATEKEEPER is the fallback
  // without a test of its own, which relies on the route's `only(gatekeeper)`.
  if (isSystemAdmin) return 'SYSTEM_ADMIN';
  if (condosOwner.includes(condo)) return 'OWNER';
  return condosAdmin.includes(condo) ? 'ADMIN' : 'GATEKEEPER';
}

function writeInNotebook(call: SignedInCall) {
  const { condo = '' } = call.params;
  const body = bodyOf(call, 'notebook');
  if (typeof body['description'] !== 'string') throw badRequest('a description is required');
  // The role is stored with the entry, so it stays as it was at the time of writing when the
  // user's roles change later.
  const entry = create(call, 'notebook', body, { condo, role: roleOf(call.me, condo) });
  return recordReply(call, 'notebook', entry);
}

const TRACKING = 'v3/condos/:condo/delivery-tracking';

export const gateRoutes: Routes = {
  [`GET ${TRACKING}/sequence`]: forMembers(call => listOfCondo(call, 'trackingSteps')),
  [`GET ${TRACKING}/:delivery/history`]: forMembers(call =>
    listReply(call, 'trackingEntries', historyOf(call)),
  ),
  [`POST ${TRACKING}/:delivery/history`]: addTrackingEntry,
  'GET condos/:condo/gate-notebook': only(gatekeeper)(call => listOfCondo(call, 'notebook')),
  'POST condos/:condo/gate-notebook': only(gatekeeper)(writeInNotebook),
  'PUT condos/:condo/package/:delivery/close/qrcode': forMembers(pickUp),
};
