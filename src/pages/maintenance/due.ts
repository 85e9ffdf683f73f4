import type { MaintenanceAction } from '../../models/maintenance';
import { dayjs } from '../../util/dates';
import { addToDay, type Day, dayOf } from '../../util/days';

const SOON_DAYS = 7;

/** For date fields, which otherwise end with the current year. */
export const lastPlannedDay = () => addToDay(dayOf(), 20, 'year');

/** Overdue actions are due today. */
export function isDueOn({ nextExecution }: MaintenanceAction, day: Day): boolean {
  if (!nextExecution) return false;
  const due = dayOf(nextExecution);
  return due === day || (due < day && day === dayOf());
}

export function earliestFirst(one: MaintenanceAction, other: MaintenanceAction): number {
  return Number(one.nextExecution) - Number(other.nextExecution);
}

/** An action that was never carried out is urgent, whenever it is due. */
export function urgencyOf({ nextExecution, checkedAt }: MaintenanceAction): 'urgent' | 'soon' | 'later' {
  const daysLeft = dayjs(nextExecution).diff(dayjs(), 'day', true);
  if (!checkedAt || daysLeft < 0) return 'urgent';
  return daysLeft <= SOON_DAYS ? 'soon' : 'later';
}
