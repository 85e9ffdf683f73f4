import { dayjs } from './dates';

/** A month of the calendar, "YYYY-MM", as a month field holds it. Having no day, it can't spill into the next one. */
export type Month = string;

export function thisMonth(): Month {
  return dayjs().format('YYYY-MM');
}

/** So many months later, or earlier. */
export function stepMonth(month: Month, steps: number): Month {
  return dayjs(month).add(steps, 'month').format('YYYY-MM');
}

/** From its first millisecond to its last in the zone of the device, as a query asks for it. */
export function monthRange(month: Month) {
  const start = dayjs(month);
  return { $gte: start.toISOString(), $lte: start.endOf('month').toISOString() };
}
