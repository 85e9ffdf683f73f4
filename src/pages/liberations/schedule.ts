import type { AllowedDay } from '../../models/occurrence';
import { dayjs } from '../../util/dates';
import type { Period } from '../../util/days';
import { WEEK_DAY_NAMES, type WeekDay } from '../../util/words';

/** "HH:mm" */
export type Hours = Pick<AllowedDay, 'startTime' | 'endTime'>;

/** A day of the week as the form offers it. */
export interface DayRow extends AllowedDay {
  readonly day: WeekDay;
  readonly checked: boolean;
}

export const FULL_DAY: Hours = { startTime: '00:00', endTime: '23:59' };

const WEEK = Object.keys(WEEK_DAY_NAMES) as WeekDay[];

/** Every day of a period, ticked. One that was on show before keeps its hours. */
export function rowsOf(period: Period, usual: Hours, before: readonly AllowedDay[] = []): DayRow[] {
  return weekDaysOf(period).map(day => {
    const { startTime, endTime } = before.find(row => row.day === day) ?? usual;
    return {
      ...{ day, checked: true },
      startTime: startTime || usual.startTime,
      endTime: endTime || usual.endTime,
    };
  });
}

/** The same for a liberation that is edited: only the days that it allows are ticked. */
export function savedRowsOf(period: Period, usual: Hours, allowed: readonly AllowedDay[]): DayRow[] {
  return rowsOf(period, usual, allowed).map(row => ({
    ...row,
    checked: allowed.some(({ day }) => day === row.day),
  }));
}

export function toDaysAllowed(rows: readonly DayRow[]): AllowedDay[] {
  return rows
    .filter(({ checked }) => checked)
    .map(({ day, startTime, endTime }) => ({ day, startTime, endTime: withinDay(endTime) }));
}

/** Whoever lets a day end at midnight means the one to come. */
export function withinDay(endTime: string): string {
  return endTime === '00:00' ? FULL_DAY.endTime : endTime;
}

export function isFullDay({ startTime, endTime }: Hours): boolean {
  return startTime === FULL_DAY.startTime && endTime === FULL_DAY.endTime;
}

/** "Segunda" */
export function dayLabel(day: WeekDay): string {
  return WEEK_DAY_NAMES[day].replace('-feira', '');
}

/** A few days stand in their order, a whole week begins with Sunday. */
function weekDaysOf({ startDate, endDate }: Period): WeekDay[] {
  const first = dayjs(startDate);
  const length = Math.round(dayjs(endDate).diff(first, 'day', true)) + 1;
  return length >= 7 ? WEEK : Array.from({ length }, (_, place) => WEEK[(first.day() + place) % 7]);
}
