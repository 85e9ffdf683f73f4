import { notify } from '../notify.ts';
import { isStaff, livesIn, membersOf } from '../people.ts';
import { asList, isObject, pick, type JsonObject } from '../query.ts';
import type { CommonArea, Period, Reservation, Unit, User } from '../records.ts';
import { badRequest, forbidden, notFound, HttpError } from '../http-error.ts';
import { manager, member, only, type Right } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, update, create, listReply, findOrThrow, resource, recordReply } from './common.ts';

const DAY = 86_400_000;

/** Beside the management and the gate, the janitor looks after the areas. */
const looksAfter = (user: User, condo = '') => isStaff(user, condo) || user.condosJanitor.includes(condo);
const keeper: Right = ({ me, params }) => looksAfter(me, params['condo']);

const isActive = ({ status }: Reservation) => status === 'PENDING' || status === 'APPROVED';

/** The hours of a period on a day ("2026-12-19") are kept as if the clock showed UTC. */
export const booked = (day: string, { _id, startHour, endHour }: Period) => ({
  period: _id,
  startDate: `${day}T${startHour}:00.000Z`,
  endDate: `${day}T${endHour}:00.000Z`,
});

const areaOf = (call: SignedInCall) => findOrThrow(call, 'reservationLocals', call.params['id']);

/** The price arrives as a text, and a new period without an identifier. */
function areaFields(call: SignedInCall): JsonObject {
  const body = bodyOf(call);
  if (typeof body['name'] !== 'string' || !body['name']) throw badRequest('a name is due');
  const periods = asList(body['periods']).filter(isObject);
  return {
    ...body,
    value: Number(body['value']) || 0,
    periods: periods.map(period => ({ _id: call.store.newId(), ...period })),
  };
}

function book(call: SignedInCall) {
  const { me, store } = call;
  const area = areaOf(call);
  const body = bodyOf(call);
  const unit = findOrThrow(call, 'residences', body['residence']);
  if (!isStaff(me, area.condo) && !(area.params.residentCanReserve && livesIn(me, unit._id))) {
    throw forbidden();
  }
  const slot = slotOf(area, body);
  const taken = store.data.reservations.some(
    other =>
      other.period === slot.period &&
      other.startDate === slot.startDate &&
      !other.status.startsWith('CANCELED'),
  );
  if (taken) throw new HttpError(409, 'RESERVATION_ALREADY_EXISTS: the period is taken');
  checkUnit(call, area, unit, slot.startDate);

  const reservation = create(call, 'reservations', pick(body, ['date', 'observation']), {
    ...slot,
    condo: area.condo,
    reservationLocal: area._id,
    residence: unit._id,
    value: area.value,
    status: area.params.needApproval ? 'PENDING' : 'APPROVED',
  });
  tell(call, reservation, 'RESERVATION-CREATED', 'Nova reserva');
  return recordReply(call, 'reservations', reservation);
}

function slotOf({ periods, params, status, deleted }: CommonArea, body: JsonObject) {
  // The phone sends its own midnight: twelve hours later it is that day in UTC too.
  const noon = new Date(Date.parse(String(body['date'])) + DAY / 2);
  const period = periods.find(({ _id, weekDay }) => _id === body['period'] && weekDay === noon.getUTCDay());
  if (!period) throw badRequest('no such period on that day');
  const day = noon.toISOString().slice(0, 10);
  if (
    deleted ||
    status !== 'AVAILABLE' ||
    params.blockedDays?.includes(`${day.slice(8)}/${day.slice(5, 7)}`)
  ) {
    throw new HttpError(409, 'RESERVATION_LOCAL_UNAVAILABLE: the area is closed');
  }
  return booked(day, period);
}

/** Refuses a unit in arrears, and one that holds as many bookings as the area or the condominium allows. */
function checkUnit({ store }: SignedInCall, area: CommonArea, unit: Unit, start: string) {
  const { defaulterCannotReserve, maxActiveReservations = Infinity, useCondoReservationQuota } = area.params;
  if (defaulterCannotReserve && unit['defaulter']) {
    throw new HttpError(403, 'RESERVATION_DEFAULTER_FORBIDDEN: the unit is in arrears');
  }
  const held = store.data.reservations.filter(one => one.residence === unit._id && isActive(one));
  if (held.filter(one => one.reservationLocal === area._id).length >= maxActiveReservations) {
    throw new HttpError(409, 'RESERVATION_EXCEEDS_MAX_ACTIVE: too many bookings of this area');
  }
  const quota = store.find('condos', area.condo)?.['reservationParams'];
  if (!useCondoReservationQuota || !isObject(quota)) return;
  const counted = held.filter(
    one =>
      store.find('reservationLocals', one.reservationLocal)?.params.useCondoReservationQuota &&
      Math.abs(Date.parse(one.startDate) - Date.parse(start)) <
        Number(quota['timeOfSimultaneousReservations']),
  );
  if (counted.length >= Number(quota['numberOfSimultaneousReservations'])) {
    throw new HttpError(409, 'RESERVATION_EXCEEDS_MAX_QUOTA: too many bookings at a time');
  }
}

/** An approval is news for the unit, all else for those who look after the areas. */
function tell(call: SignedInCall, reservation: Reservation, type: string, heading: string) {
  const { _id, condo, residence, reservationLocal } = reservation;
  const people = membersOf(call.store, condo).filter(user =>
    type === 'RESERVATION-APPROVED' ? livesIn(user, residence) : looksAfter(user, condo),
  );
  const message = call.store.find('reservationLocals', reservationLocal)?.name ?? '';
  notify(call, people, { type, heading, message, condo, reservation: _id });
}

function reservationOf(call: SignedInCall): Reservation {
  const reservation = findOrThrow(call, 'reservations', call.params['reservation']);
  if (reservation.reservationLocal !== call.params['id']) throw notFound('reservation');
  return reservation;
}

function approve(call: SignedInCall) {
  const reservation = reservationOf(call);
  if (reservation.status !== 'PENDING')
    throw new HttpError(409, 'RESERVATION_NOT_PENDING: nothing to approve');
  reservation.status = 'APPROVED';
  tell(call, reservation, 'RESERVATION-APPROVED', 'Reserva aprovada');
}

/** What is owed afterwards is the highest fee whose time has come. */
function cancel(call: SignedInCall) {
  const reservation = reservationOf(call);
  if (!keeper(call) && !livesIn(call.me, reservation.residence)) throw forbidden();
  if (reservation.status.startsWith('CANCELED'))
    throw new HttpError(409, 'RESERVATION_CANCELED: it is already');
  const left = Date.parse(reservation.startDate) - Date.now();
  const fees = areaOf(call).penalties.filter(({ time }) => left <= time);
  Object.assign(reservation, {
    status: fees.length ? 'CANCELED_WITH_PENALTY' : 'CANCELED',
    value: Math.max(0, ...fees.map(({ value }) => value)),
    canceledBy: call.me._id,
    canceledAt: new Date().toISOString(),
  });
  tell(call, reservation, 'RESERVATION-CANCELED', 'Reserva cancelada');
}

const handOver =
  (field: 'checkIn' | 'checkOut'): Handler =>
  call => {
    const reservation = reservationOf(call);
    if (reservation[field]) throw new HttpError(409, 'RESERVATION_ALREADY_CHECKED: it is saved once');
    const checked = { checkedAt: new Date().toISOString(), checkedBy: call.me._id };
    reservation[field] = { ...pick(bodyOf(call), ['items', 'signature']), ...checked };
  };

const areas = 'condos/:condo/reservation-locals';
const one = `${areas}/:id/reservations/:reservation`;

export const reservationRoutes: Routes = {
  ...resource(areas, 'reservationLocals', { write: [manager], softDelete: true }),
  [`POST ${areas}`]: only(manager)(call =>
    create(call, 'reservationLocals', areaFields(call), { condo: call.params['condo'] }),
  ),
  [`PUT ${areas}/:id`]: only(manager)(call =>
    update(call, 'reservationLocals', areaOf(call), areaFields(call)),
  ),
  [`PUT ${areas}/:id/enable`]: only(manager)(call => void (areaOf(call).status = 'AVAILABLE')),
  [`PUT ${areas}/:id/disable`]: only(manager)(call => void (areaOf(call).status = 'DISABLED')),

  'GET condos/:condo/reservations': only(member)(call =>
    listReply(
      call,
      'reservations',
      call.store.data.reservations.filter(({ condo }) => condo === call.params['condo']),
    ),
  ),
  [`POST ${areas}/:id/reservations`]: only(member)(book),
  [`GET ${one}`]: only(member)(call => recordReply(call, 'reservations', reservationOf(call))),
  [`PUT ${one}/approve`]: only(keeper)(approve),
  [`PUT ${one}/cancel`]: only(member)(cancel),
  [`PUT ${one}/check-in`]: only(keeper)(handOver('checkIn')),
  [`PUT ${one}/check-out`]: only(keeper)(handOver('checkOut')),
};
