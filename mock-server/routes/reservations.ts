/*
 * Serves a condominium's common areas and the reservations made of them. A booking passes the
 * access check, the search for its period, the test for conflicts and the unit's limits, and only
 * then is it stored and notified. Later requests approve it, cancel it or record its check-in and
 * check-out, by changing the reservation that `reservationOf` finds. The route table at the end
 * joins these handlers to the rights they need.
 */
import { badRequest, forbidden, HttpError, notFound } from '../http-error.ts';
import { notify } from '../notify.ts';
import { isStaff, keepsGate, livesIn, membersOf } from '../people.ts';
import { asList, isObject, type JsonObject, pick } from '../query.ts';
import { flag, id, text } from '../collections.ts';
import type { CommonArea, Period, Reservation, Unit } from '../records.ts';
import { manager, member, only, staff } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, changeOf, create, findOrThrow, listReply, recordReply, resource, update } from './common.ts';

const DAY = 86_400_000;

/**
 * A pending request uses up the unit's limits just as an approved one does.
 */
const isActive = ({ status }: Reservation) => status === 'PENDING' || status === 'APPROVED';

/** The fields of a reservation for a period on a day ("2026-12-19"). Its hours are local time, but stored as UTC. */
export const bookedPeriod = (day: string, { _id, startHour, endHour }: Period) => ({
  period: _id,
  startDate: `${day}T${startHour}:00.000Z`,
  endDate: `${day}T${endHour}:00.000Z`,
});

const areaOf = (call: SignedInCall) => findOrThrow(call, 'reservationLocals', call.params['id']);

/** The app sends the price as a text, and new periods without identifiers. */
function areaFields(call: SignedInCall, body: JsonObject): JsonObject {
  // Both creating and updating an area pass through here, so an update without a name is refused
  // too.
  if (typeof body['name'] !== 'string' || !body['name']) throw badRequest('a name is required');
  const periods = asList(body['periods']).filter(isObject);
  // An empty or non-numeric price becomes 0. The new identifier stands before the spread, so a
  // period that already has an `_id` keeps it and still matches the reservations that refer to it.
  return {
    ...body,
    value: Number(body['value']) || 0,
    periods: periods.map(period => ({ _id: call.store.newId(), ...period })),
  };
}

function book(call: SignedInCall) {
  const { me, store } = call;
  const area = areaOf(call);
  const body = bodyOf(call, 'reservations');
  const unit = findOrThrow(call, 'residences', body['residence']);
  // Whoever passes `keepsGate` may book for any unit, even in an area that residents can't
  // reserve. Others need both that setting and to live in the unit they book for.
  if (!keepsGate(me, area.condo) && !(area.params.residentCanReserve && livesIn(me, unit._id))) {
    throw forbidden();
  }
  const period = findPeriod(area, body);
  // Start dates can be compared as texts because `bookedPeriod` writes them all in one format. A
  // pending reservation already blocks the period. The prefix also covers "CANCELED_WITH_PENALTY",
  // so either kind of cancellation frees it.
  const isTaken = store.data.reservations.some(
    other =>
      other.period === period.period &&
      other.startDate === period.startDate &&
      !other.status.startsWith('CANCELED'),
  );
  if (isTaken) throw new HttpError(409, 'RESERVATION_ALREADY_EXISTS: the period is taken');
  // Has to run before the reservation is created, or the new one would be counted against its own
  // limits.
  checkLimits(call, area, unit, period.startDate);

  // Only the date and the observation come from the body, so a request can't choose its own price
  // or status. The price is stored with the reservation: a later change of the area's price
  // doesn't affect it.
  const reservation = create(call, 'reservations', pick(body, ['date', 'observation']), {
    ...period,
    condo: area.condo,
    reservationLocal: area._id,
    residence: unit._id,
    value: area.value,
    status: area.params.needApproval ? 'PENDING' : 'APPROVED',
  });
  notifyOf(call, reservation, 'RESERVATION-CREATED', 'Nova reserva');
  return recordReply(call, 'reservations', reservation);
}

/** The period that a request asks for, if the area is open then. */
function findPeriod({ periods, params, status, deleted }: CommonArea, body: JsonObject) {
  // The app sends midnight in the phone's time zone. Twelve hours later, it is the same day in UTC.
  const noon = new Date(Date.parse(String(body['date'])) + DAY / 2);
  // Midnight of 2026-12-19 in São Paulo is 03:00 UTC, so `noon` is 15:00 UTC on a Saturday and
  // only a period with `weekDay` 6 matches. An unreadable date has the weekday NaN, which equals
  // nothing. It therefore ends in the error below, before `toISOString` could throw on it.
  const period = periods.find(({ _id, weekDay }) => _id === body['period'] && weekDay === noon.getUTCDay());
  if (!period) throw badRequest('no such period on that day');
  const day = noon.toISOString().slice(0, 10);
  // Blocked days are written as "25/12".
  const isBlocked = params.blockedDays?.includes(`${day.slice(8)}/${day.slice(5, 7)}`);
  // For "2026-12-25" the text looked up is "25/12". It has no year, so a blocked day closes the
  // area every year.
  if (deleted || status !== 'AVAILABLE' || isBlocked) {
    throw new HttpError(409, 'RESERVATION_LOCAL_UNAVAILABLE: the area is closed');
  }
  return bookedPeriod(day, period);
}

/** Refuses a unit that owes money, or that already has as many reservations as the area or the condominium allows. */
function checkLimits({ store }: SignedInCall, area: CommonArea, unit: Unit, start: string) {
  // An area without a maximum gets Infinity, which no count can reach.
  const { defaulterCannotReserve, maxActiveReservations = Infinity, useCondoReservationQuota } = area.params;
  if (defaulterCannotReserve && unit['defaulter']) {
    throw new HttpError(403, 'RESERVATION_DEFAULTER_FORBIDDEN: the unit owes money');
  }
  const ofUnit = store.data.reservations.filter(
    reservation => reservation.residence === unit._id && isActive(reservation),
  );
  const ofArea = ofUnit.filter(({ reservationLocal }) => reservationLocal === area._id);
  // The new reservation isn't in the list yet, hence `>=`: with a maximum of 2, two active ones
  // refuse the third.
  if (ofArea.length >= maxActiveReservations) {
    throw new HttpError(409, 'RESERVATION_EXCEEDS_MAX_ACTIVE: too many reservations of this area');
  }

  // The condominium's quota counts the reservations of several areas that are near each other in time.
  const quota = store.find('condos', area.condo)?.['reservationParams'];
  // The quota applies only if this area takes part in it and the condominium has defined one.
  if (!useCondoReservationQuota || !isObject(quota)) return;
  // Counts the unit's active reservations in areas that also take part, whether they start before
  // or after the new one. The limit is in milliseconds and exclusive: with 86400000, a start 20
  // hours away counts, and one exactly a day away doesn't.
  const counted = ofUnit.filter(({ reservationLocal, startDate }) => {
    const timeBetween = Math.abs(Date.parse(startDate) - Date.parse(start));
    return (
      store.find('reservationLocals', reservationLocal)?.params.useCondoReservationQuota &&
      timeBetween < Number(quota['timeOfSimultaneousReservations'])
    );
  });
  // If the quota lacks one of its two numbers, the comparison is with NaN and nothing is refused.
  if (counted.length >= Number(quota['numberOfSimultaneousReservations'])) {
    throw new HttpError(409, 'RESERVATION_EXCEEDS_MAX_QUOTA: too many reservations at a time');
  }
}

/** Notifies the unit's people of an approval, and those who look after the areas of everything else. */
function notifyOf(call: SignedInCall, reservation: Reservation, type: string, heading: string) {
  const { _id, condo, residence, reservationLocal } = reservation;
  const people = membersOf(call.store, condo).filter(user =>
    type === 'RESERVATION-APPROVED' ? livesIn(user, residence) : isStaff(user, condo),
  );
  // If the area can't be found, the message is empty but the notification still goes out.
  const message = call.store.find('reservationLocals', reservationLocal)?.name ?? '';
  notify(call, people, { type, heading, message, condo, reservation: _id });
}

/**
 * Finds the reservation in the path, and treats one of another area as not found. `cancel` relies
 * on this, because it takes the penalties from the area in the path.
 */
function reservationOf(call: SignedInCall): Reservation {
  const reservation = findOrThrow(call, 'reservations', call.params['reservation']);
  if (reservation.reservationLocal !== call.params['id']) throw notFound('reservation');
  return reservation;
}

function approve(call: SignedInCall) {
  const reservation = reservationOf(call);
  // Without this test, approving could bring a cancelled reservation back, although its period may
  // have been given to someone else.
  if (reservation.status !== 'PENDING')
    throw new HttpError(409, 'RESERVATION_NOT_PENDING: nothing to approve');
  reservation.status = 'APPROVED';
  notifyOf(call, reservation, 'RESERVATION-APPROVED', 'Reserva aprovada');
}

/** An area may have several fees for late cancellations, each from so many milliseconds before the start. The highest counts. */
function cancel(call: SignedInCall) {
  const reservation = reservationOf(call);
  // Staff may cancel for any unit, other members only for a unit they live in.
  if (!staff(call) && !livesIn(call.me, reservation.residence)) throw forbidden();
  if (reservation.status.startsWith('CANCELED'))
    throw new HttpError(409, 'RESERVATION_CANCELED: it is already');
  const timeLeft = Date.parse(reservation.startDate) - Date.now();
  // With a fee of 50 from 48 hours before the start and one of 100 from 24 hours, cancelling 30
  // hours ahead leaves only the 50. Ten hours ahead both apply, and the 100 counts. After the
  // start `timeLeft` is negative, so every fee with a `time` of zero or more applies.
  const fees = areaOf(call).penalties.filter(({ time }) => timeLeft <= time);
  // The fee replaces the price in `value`. The 0 is needed when there are no fees, as `Math.max`
  // without arguments gives -Infinity.
  Object.assign(reservation, {
    status: fees.length ? 'CANCELED_WITH_PENALTY' : 'CANCELED',
    value: Math.max(0, ...fees.map(({ value }) => value)),
    canceledBy: call.me._id,
    canceledAt: new Date().toISOString(),
  });
  notifyOf(call, reservation, 'RESERVATION-CANCELED', 'Reserva cancelada');
}

/** The handler of the routes that record in which state the area was handed over, and given back. */
const checkHandler =
  (field: 'checkIn' | 'checkOut'): Handler =>
  call => {
    const reservation = reservationOf(call);
    if (reservation[field])
      throw new HttpError(409, 'RESERVATION_ALREADY_CHECKED: it can be saved only once');
    // The time and the person come after the spread, so nothing in the body can replace them.
    reservation[field] = {
      ...bodyOf(call, { items: [{ item: text, status: flag, description: text }], signature: id }),
      checkedAt: new Date().toISOString(),
      checkedBy: call.me._id,
    };
  };

const AREAS = 'condos/:condo/reservation-locals';
/**
 * In these paths `:id` is the area, which `areaOf` reads, and `:reservation` is the reservation
 * itself.
 */
const RESERVATION = `${AREAS}/:id/reservations/:reservation`;

/**
 * Later keys replace equal earlier ones, so the routes written out here must stay below the spread
 * of `resource`. In enable and disable, `void` drops the value of the assignment, so these
 * handlers return nothing.
 */
export const reservationRoutes: Routes = {
  ...resource(AREAS, 'reservationLocals', { write: [manager], softDelete: true }),
  [`POST ${AREAS}`]: only(manager)(call =>
    create(call, 'reservationLocals', areaFields(call, bodyOf(call, 'reservationLocals')), {
      condo: call.params['condo'],
    }),
  ),
  [`PUT ${AREAS}/:id`]: only(manager)(call =>
    update(call, 'reservationLocals', areaOf(call), areaFields(call, changeOf(call, 'reservationLocals'))),
  ),
  [`PUT ${AREAS}/:id/enable`]: only(manager)(call => void (areaOf(call).status = 'AVAILABLE')),
  [`PUT ${AREAS}/:id/disable`]: only(manager)(call => void (areaOf(call).status = 'DISABLED')),

  'GET condos/:condo/reservations': only(member)(call =>
    listReply(
      call,
      'reservations',
      call.store.data.reservations.filter(({ condo }) => condo === call.params['condo']),
    ),
  ),
  [`POST ${AREAS}/:id/reservations`]: only(member)(book),
  [`GET ${RESERVATION}`]: only(member)(call => recordReply(call, 'reservations', reservationOf(call))),
  [`PUT ${RESERVATION}/approve`]: only(staff)(approve),
  [`PUT ${RESERVATION}/cancel`]: only(member)(cancel),
  [`PUT ${RESERVATION}/check-in`]: only(staff)(checkHandler('checkIn')),
  [`PUT ${RESERVATION}/check-out`]: only(staff)(checkHandler('checkOut')),
};
