import type { MaintenanceAction } from '../../models/maintenance';
import { dayjs } from '../../util/dates';
import { addToDay, type Day, dayOf } from '../../util/days';

const SOON_DAYS = 7;

/** Left to themselves, the wheels of a date end with this year. */
export const lastPlannedDay = () => addToDay(dayOf(), 20, 'year');

/** Today's list also holds what is overdue. */
export function isDueOn({ nextExecution }: MaintenanceAction, day: Day): boolean {
  if (!nextExecution) return false;
  const due = dayOf(nextExecution);
  return due === day || (due < day && day === dayOf());
}

export function earliestFirst(one: MaintenanceAction, other: MaintenanceAction): number {
  return Number(one.nextExecution) - Number(other.nextExecution);
}

/** What has never been done is pressing, whenever it is due. */
export function urgencyOf({ nextExecution, checkedAt }: MaintenanceAction): 'pressing' | 'soon' | 'later' {
  const daysLeft = dayjs(nextExecution).diff(dayjs(), 'day', true);
  if (!checkedAt || daysLeft < 0) return 'pressing';
  return daysLeft <= SOON_DAYS ? 'soon' : 'later';
}
