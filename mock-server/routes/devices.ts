import { omit } from '../query.ts';
import type { Row } from '../records.ts';
import { badRequest, forbidden, notFound } from '../http-error.ts';
import { household, manager, member, only, staff } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, update, create, listReply, findOrThrow, resource, recordReply } from './common.ts';

/** Those of the condominium; in a unit's route, those of the unit. */
const requestsOf = ({ store, params }: SignedInCall) =>
  store.data.deviceRequests.filter(
    ({ condo, residence }) => condo === params['condo'] && residence === (params['residence'] ?? residence),
  );

/** A request that has been decided stays as it is. */
function pendingRequest(call: SignedInCall): Row {
  const request = requestsOf(call).find(({ _id }) => _id === call.params['id']);
  if (!request) throw notFound('device request');
  if (request['requestStatus'] !== 'PENDING') throw badRequest('the request has been decided');
  return request;
}

function requestBody(call: SignedInCall) {
  const body = omit(bodyOf(call), ['requestStatus', 'requestStatusDescription']);
  if (!body['type'] || !body['user'] || !(Number(body['quantity']) >= 1)) {
    throw badRequest('a type, a person and a quantity are due');
  }
  return body;
}

const listRequests = (call: SignedInCall) => listReply(call, 'deviceRequests', requestsOf(call));

const editRequest = (call: SignedInCall) =>
  update(call, 'deviceRequests', pendingRequest(call), requestBody(call));

const decide = (requestStatus: string) => (call: SignedInCall) => {
  const { requestStatusDescription } = bodyOf(call);
  if (!requestStatusDescription && requestStatus !== 'APPROVED') throw badRequest('a reason is due');
  const decision = { requestStatus, requestStatusDescription, requestStatusUpdatedBy: call.me._id };
  update(call, 'deviceRequests', pendingRequest(call), decision);
};

/** There is no gate here: the key only remembers when it was used. */
function trigger(call: SignedInCall) {
  const key = findOrThrow(call, 'virtualKeys', call.params['id']);
  const { latitude, longitude } = bodyOf(call);
  if (key['geoLocation'] && (typeof latitude !== 'number' || typeof longitude !== 'number'))
    throw forbidden();
  key['triggeredAt'] = new Date().toISOString();
}

/** They name their people whole, without being asked to. */
function listEvents(call: SignedInCall) {
  const person = { path: 'user createdBy', select: 'firstName lastName picture', populate: 'picture' };
  const events = call.store.data.hardwareEvents.filter(
    ({ residence }) => residence === call.params['residence'],
  );
  call.query = { ...call.query, $populate: person };
  return listReply(call, 'hardwareEvents', events);
}

const ofUnit = only(household, staff);
const ofCondo = only(staff);

export const deviceRoutes: Routes = {
  ...resource('condos/:condo/cameras', 'cameras', { write: [manager] }),
  'GET condos/:condo/cameras/:id/url': only(member)(call => ({
    url: `${call.origin}/cameras/${findOrThrow(call, 'cameras', call.params['id'])._id}/live.m3u8`,
  })),
  ...resource('condos/:condo/actuators', 'actuators', { write: [manager] }),
  ...resource('condos/:condo/virtual-keys', 'virtualKeys', { write: [manager] }),
  'PUT condos/:condo/virtual-keys/:id/trigger': only(member)(trigger),

  'GET condos/:condo/device-requests': ofCondo(listRequests),
  'PUT condos/:condo/device-requests/:id': ofCondo(editRequest),
  'PUT condos/:condo/device-requests/:id/approve': ofCondo(decide('APPROVED')),
  'PUT condos/:condo/device-requests/:id/reject': ofCondo(decide('REJECTED')),
  'PUT condos/:condo/device-requests/:id/cancel': ofCondo(decide('CANCELED')),

  'GET condos/:condo/residences/:residence/device-requests': ofUnit(listRequests),
  'POST condos/:condo/residences/:residence/device-requests': ofUnit(call => {
    const own = { ...call.params, requestStatus: 'PENDING' };
    return recordReply(call, 'deviceRequests', create(call, 'deviceRequests', requestBody(call), own));
  }),
  // An edit may move the request to another unit, which is then the one in the path.
  'PUT condos/:condo/residences/:residence/device-requests/:id': ofUnit(call => {
    const residence = String(findOrThrow(call, 'deviceRequests', call.params['id'])['residence']);
    return ofUnit(editRequest)({ ...call, params: { ...call.params, residence } });
  }),
  'PUT condos/:condo/residences/:residence/device-requests/:id/cancel': ofUnit(decide('CANCELED')),
  'GET condos/:condo/residences/:residence/hardware-events': ofUnit(listEvents),
};
