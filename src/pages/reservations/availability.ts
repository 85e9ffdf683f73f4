import type { Reservation } from '../../models/reservation';
import type { ReservationLocal, ReservationPeriod } from '../../models/reservation-local';
import { formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';

/** The days and periods on which an area can be booked, by the calendar and the clock of the device. */
export class Availability {
  readonly minDate: Date;
  readonly maxDate: Date;
  private readonly booked: ReadonlySet<string>;

  constructor(
    readonly area: ReservationLocal,
    bookings: readonly Reservation[],
    now = Date.now(),
  ) {
    const { minTimeToReserve = 0, maxTimeToReserve = 0 } = area.params;
    this.minDate = new Date(now + minTimeToReserve);
    this.maxDate = new Date(now + maxTimeToReserve);
    this.booked = new Set(bookings.map(({ day, period }) => keyOf(day, period)));
  }

  /** The area's periods on a day, booked or free. */
  periodsOn(date: Date): ReservationPeriod[] {
    const periods = this.area.periods.filter(({ weekDay }) => weekDay === date.getDay());
    if (dayOf(date) !== dayOf(this.minDate)) return periods;
    // On the first day, a period that has already begun can still be booked until it ends.
    const time = formatDate(this.minDate, 'HH:mm');
    return periods.filter(({ endHour }) => endHour > time);
  }

  /** The periods that can still be booked on a day, the earliest first. */
  freePeriodsOn(date: Date): ReservationPeriod[] {
    const day = dayOf(date);
    return this.periodsOn(date)
      .filter(({ _id }) => !this.booked.has(keyOf(day, _id)))
      .sort((a, b) => a.startHour.localeCompare(b.startHour) || a.endHour.localeCompare(b.endHour));
  }
}

const keyOf = (day: string, periodId?: string) => `${day} ${periodId}`;
