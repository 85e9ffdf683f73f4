import { type DateValue, dayjs, formatDate } from './dates';

/** A calendar day, "YYYY-MM-DD". Days can be compared with `<`. */
export type Day = string;

/** A day in milliseconds. The service stores numbers of days like this. */
export const DAY = 86_400_000;

/** Both days are included. */
export interface Period {
  readonly startDate: Day;
  readonly endDate: Day;
}

/** The day of an instant in the device's time zone; today by default. */
export function dayOf(instant: DateValue = new Date()): Day {
  return formatDate(instant, 'YYYY-MM-DD');
}

/** The day of an instant in a named time zone; in the device's own if it doesn't know that zone. */
export function dayIn(timeZone: string, instant = new Date()): Day {
  try {
    // The Swedish format is YYYY-MM-DD.
    return instant.toLocaleDateString('sv-SE', { timeZone });
  } catch {
    return dayOf(instant);
  }
}

export function addToDay(day: Day, count: number, unit: 'day' | 'month' | 'year' = 'day'): Day {
  return dayOf(dayjs(day).add(count, unit));
}

/** The period with one end changed. If the start would be after the end, both become the same day. */
export function movePeriod(period: Period, end: keyof Period, day: Day): Period {
  const moved = { ...period, [end]: day };
  return moved.startDate <= moved.endDate ? moved : { startDate: day, endDate: day };
}

/** From the first millisecond of the first day to the last one of the last day, in the device's time zone. */
export function instantsOf({ startDate, endDate }: Period) {
  return { from: dayjs(startDate).startOf('day').toDate(), until: dayjs(endDate).endOf('day').toDate() };
}

/** The same as a query condition. */
export function dayRange(period: Period) {
  const { from, until } = instantsOf(period);
  return { $gte: from, $lte: until };
}

/** The start of a day in the device's time zone, as an ISO date; empty without a day. */
export function midnightOf(day: Day): string {
  return day && dayjs(day).toISOString();
}

/**
 * What a form saves for a day that it has asked for: the `stored` date as it came, if it still lies on that day. A new
 * instant on the same day could lie on another one in the time zone where the record was made.
 */
export function dateToSave(
  day: Day,
  stored = '',
  {
    shown = dayOf,
    changed = midnightOf,
  }: { shown?: (stored: string) => Day; changed?: (day: Day) => string } = {},
): string {
  return day === shown(stored) ? stored : changed(day);
}
