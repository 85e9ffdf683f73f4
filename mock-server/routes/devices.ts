/*
 * Serves a condominium's cameras, actuators, virtual keys, device requests and hardware events.
 * The first three get their usual routes from `resource`, with writing left to managers. A device
 * request starts as PENDING and can be edited or decided only while it has that status. Staff
 * routes cover the whole condominium and unit routes a single unit, yet they share handlers,
 * because `requestsOf` narrows the list by the params that the path has.
 */
import { badRequest, forbidden, notFound } from '../http-error.ts';
import { number, text } from '../collections.ts';
import type { JsonObject } from '../query.ts';
import type { Row } from '../records.ts';
import { household, manager, member, only, staff } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, changeOf, create, findOrThrow, listReply, recordReply, resource, update } from './common.ts';

/** The device requests of the condominium or, in the routes of a unit, of that unit. */
const requestsOf = ({ store, params }: SignedInCall) =>
  store.data.deviceRequests.filter(
    ({ condo, residence }) => condo === params['condo'] && residence === (params['residence'] ?? residence),
  );

/** Once a request has been approved, rejected or canceled, it can't be changed. */
function pendingRequest(call: SignedInCall): Row {
  // Searching in `requestsOf` instead of by id alone ties the request to the path: the id of
  // another unit's request gives the same error as an unknown id.
  const request = requestsOf(call).find(({ _id }) => _id === call.params['id']);
  if (!request) throw notFound('device request');
  if (request['requestStatus'] !== 'PENDING') throw badRequest('the request has been decided');
  return request;
}

function checked(body: JsonObject) {
  // A missing or non-numeric quantity becomes NaN, and NaN >= 1 is false, so the negation refuses
  // it along with 0. Testing for `< 1` would let NaN pass.
  if (!body['type'] || !body['user'] || !(Number(body['quantity']) >= 1)) {
    throw badRequest('a type, a person and a quantity are required');
  }
  return body;
}

const listRequests = (call: SignedInCall) => listReply(call, 'deviceRequests', requestsOf(call));

const editRequest = (call: SignedInCall) =>
  update(call, 'deviceRequests', pendingRequest(call), checked(changeOf(call, 'deviceRequests')));

const decide = (requestStatus: string) => (call: SignedInCall) => {
  const { requestStatusDescription } = bodyOf(call, { requestStatusDescription: text });
  // Only an approval may go without a reason. This is tested before the request is looked up.
  if (!requestStatusDescription && requestStatus !== 'APPROVED') throw badRequest('a reason is required');
  const decision = { requestStatus, requestStatusDescription, requestStatusUpdatedBy: call.me._id };
  // Replacing the status ends the PENDING state, so a second decision on the same request fails in
  // `pendingRequest`.
  update(call, 'deviceRequests', pendingRequest(call), decision);
};

/** There is no gate to open: only the time is stored. */
function triggerKey(call: SignedInCall) {
  const key = findOrThrow(call, 'virtualKeys', call.params['id']);
  const { latitude, longitude } = bodyOf(call, { latitude: number, longitude: number });
  // Only a key with a `geoLocation` needs a position. The test is for the type, not for
  // truthiness, because 0 is a valid latitude or longitude.
  if (key['geoLocation'] && (typeof latitude !== 'number' || typeof longitude !== 'number'))
    throw forbidden();
  key['triggeredAt'] = new Date().toISOString();
}

/** The service always populates the people of these events, whatever the query says. */
function listEvents(call: SignedInCall) {
  const person = { path: 'user createdBy', select: 'firstName lastName picture', populate: 'picture' };
  const events = call.store.data.hardwareEvents.filter(
    ({ residence }) => residence === call.params['residence'],
  );
  // `$populate` comes after the spread to replace the one in the query, and it has to be set
  // before `listReply` gets the call.
  call.query = { ...call.query, $populate: person };
  return listReply(call, 'hardwareEvents', events);
}

const forUnit = only(household, staff);
const forStaff = only(staff);

export const deviceRoutes: Routes = {
  ...resource('condos/:condo/cameras', 'cameras', { write: [manager] }),
  'GET condos/:condo/cameras/:id/url': only(member)(call => ({
    url: `${call.origin}/cameras/${findOrThrow(call, 'cameras', call.params['id'])._id}/live.m3u8`,
  })),
  ...resource('condos/:condo/actuators', 'actuators', { write: [manager] }),
  ...resource('condos/:condo/virtual-keys', 'virtualKeys', { write: [manager] }),
  'PUT condos/:condo/virtual-keys/:id/trigger': only(member)(triggerKey),

  'GET condos/:condo/device-requests': forStaff(listRequests),
  'PUT condos/:condo/device-requests/:id': forStaff(editRequest),
  'PUT condos/:condo/device-requests/:id/approve': forStaff(decide('APPROVED')),
  'PUT condos/:condo/device-requests/:id/reject': forStaff(decide('REJECTED')),
  'PUT condos/:condo/device-requests/:id/cancel': forStaff(decide('CANCELED')),

  'GET condos/:condo/residences/:residence/device-requests': forUnit(listRequests),
  'POST condos/:condo/residences/:residence/device-requests': forUnit(call => {
    // The params supply `condo` and `residence`, the two fields by which `requestsOf` finds the
    // request later.
    const request = create(call, 'deviceRequests', checked(bodyOf(call, 'deviceRequests')), {
      ...call.params,
      requestStatus: 'PENDING',
    });
    return recordReply(call, 'deviceRequests', request);
  }),
  // An edit may move the request to another unit. The path has the new one, but the request is still stored under the old.
  'PUT condos/:condo/residences/:residence/device-requests/:id': forUnit(call => {
    // With a request stored under unit A and a path that names B, the outer `forUnit` checks the
    // rights in B and the inner one those in A, where `requestsOf` then finds the request.
    const residence = String(findOrThrow(call, 'deviceRequests', call.params['id'])['residence']);
    return forUnit(editRequest)({ ...call, params: { ...call.params, residence } });
  }),
  'PUT condos/:condo/residences/:residence/device-requests/:id/cancel': forUnit(decide('CANCELED')),
  'GET condos/:condo/residences/:residence/hardware-events': forUnit(listEvents),
};
