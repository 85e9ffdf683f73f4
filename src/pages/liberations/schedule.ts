import type { AllowedDay } from '../../models/occurrence';
import { dayjs } from '../../util/dates';
import type { Period } from '../../util/days';
import { WEEK_DAY_NAMES, type WeekDay } from '../../util/words';

/** "HH:mm" */
export type Hours = Pick<AllowedDay, 'startTime' | 'endTime'>;

/** A day of the week in the form. */
export interface DayRow extends AllowedDay {
  readonly day: WeekDay;
  readonly checked: boolean;
}

export const FULL_DAY: Hours = { startTime: '00:00', endTime: '23:59' };

const WEEK = Object.keys(WEEK_DAY_NAMES) as WeekDay[];

/** A checked row for each weekday of a period. Those that are in `previous` keep their hours. */
export function rowsOf(period: Period, defaultHours: Hours, previous: readonly AllowedDay[] = []): DayRow[] {
  return weekDaysOf(period).map(day => {
    const hours = previous.find(row => row.day === day);
    return {
      day,
      checked: true,
      startTime: hours?.startTime || defaultHours.startTime,
      endTime: hours?.endTime || defaultHours.endTime,
    };
  });
}

/** The rows of a saved liberation: only the days that it allows are checked. */
export function savedRowsOf(period: Period, defaultHours: Hours, allowed: readonly AllowedDay[]): DayRow[] {
  return rowsOf(period, defaultHours, allowed).map(row => ({
    ...row,
    checked: allowed.some(({ day }) => day === row.day),
  }));
}

export function toDaysAllowed(rows: readonly DayRow[]): AllowedDay[] {
  return rows
    .filter(({ checked }) => checked)
    .map(({ day, startTime, endTime }) => ({ day, startTime, endTime: normalizeEndTime(endTime) }));
}

/** An end at 00:00 means the end of that day, not its start. */
export function normalizeEndTime(endTime: string): string {
  return endTime === '00:00' ? FULL_DAY.endTime : endTime;
}

export function isFullDay({ startTime, endTime }: Hours): boolean {
  return startTime === FULL_DAY.startTime && endTime === FULL_DAY.endTime;
}

/** "Segunda" */
export function dayLabel(day: WeekDay): string {
  return WEEK_DAY_NAMES[day].replace('-feira', '');
}

/** The weekdays of a period, in its order. From seven days on it is the whole week, starting on Sunday. */
function weekDaysOf({ startDate, endDate }: Period): WeekDay[] {
  const first = dayjs(startDate);
  const length = Math.round(dayjs(endDate).diff(first, 'day', true)) + 1;
  return length >= 7 ? WEEK : Array.from({ length }, (_, index) => WEEK[(first.day() + index) % 7]);
}
