import { type DateValue, dayjs, formatDate } from './dates';

/** A day of the calendar, "YYYY-MM-DD". Days compare as texts. */
export type Day = string;

/** In milliseconds, as the service keeps a span of days. */
export const DAY = 86_400_000;

/** Whole days, both included. */
export interface Period {
  readonly startDate: Day;
  readonly endDate: Day;
}

/** The day on which an instant lies, for the device; today unless told. */
export function dayOf(instant: DateValue = new Date()): Day {
  return formatDate(instant, 'YYYY-MM-DD');
}

/** The same in a named time zone. Where the device knows no such zone, its own stands in. */
export function dayIn(timeZone: string, instant = new Date()): Day {
  try {
    // Sweden writes its days as we keep them.
    return instant.toLocaleDateString('sv-SE', { timeZone });
  } catch {
    return dayOf(instant);
  }
}

export function addToDay(day: Day, count: number, unit: 'day' | 'month' | 'year' = 'day'): Day {
  return dayOf(dayjs(day).add(count, unit));
}

/** The period with one end moved. It never turns around: the other end is dragged along. */
export function movePeriod(period: Period, end: keyof Period, day: Day): Period {
  const moved = { ...period, [end]: day };
  return moved.startDate <= moved.endDate ? moved : { startDate: day, endDate: day };
}

/** From the first millisecond of the first day to the last of the last, on the device's clock. */
export function instantsOf({ startDate, endDate }: Period) {
  return { from: dayjs(startDate).startOf('day').toDate(), until: dayjs(endDate).endOf('day').toDate() };
}

/** The same, as a query asks for it. */
export function dayRange(period: Period) {
  const { from, until } = instantsOf(period);
  return { $gte: from, $lte: until };
}

/** When a day begins on the device, as the service keeps it. No day gives none. */
export function midnightOf(day: Day): string {
  return day && dayjs(day).toISOString();
}
