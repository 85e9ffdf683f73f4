import type { Reservation } from '../../models/reservation';
import type { ReservationLocal, ReservationPeriod } from '../../models/reservation-local';
import { formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';

/** Which periods of an area can still be booked, on the days and by the clock of the device. */
export class Availability {
  readonly minDate: Date;
  readonly maxDate: Date;
  private readonly taken: ReadonlySet<string>;

  constructor(
    readonly area: ReservationLocal,
    bookings: readonly Reservation[],
    now = Date.now(),
  ) {
    const { minTimeToReserve = 0, maxTimeToReserve = 0 } = area.params;
    this.minDate = new Date(now + minTimeToReserve);
    this.maxDate = new Date(now + maxTimeToReserve);
    this.taken = new Set(bookings.map(({ day, period }) => `${day} ${period}`));
  }

  /** Taken or not. On the first day, one that has begun is still offered until it ends. */
  periodsOn(day: Date): ReservationPeriod[] {
    const isFirst = formatDate(day) === formatDate(this.minDate);
    const earliest = isFirst ? formatDate(this.minDate, 'HH:mm') : '';
    return this.area.periods.filter(({ weekDay, endHour }) => weekDay === day.getDay() && endHour > earliest);
  }

  /** By start, then by end. */
  freeOn(day: Date): ReservationPeriod[] {
    const name = dayOf(day);
    return this.periodsOn(day)
      .filter(({ _id }) => !this.taken.has(`${name} ${_id}`))
      .sort((a, b) => a.startHour.localeCompare(b.startHour) || a.endHour.localeCompare(b.endHour));
  }
}
