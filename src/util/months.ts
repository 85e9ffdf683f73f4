import { dayjs } from './dates';

/** A calendar month, "YYYY-MM". Without a day it can't overflow into the next month. */
export type Month = string;

export function thisMonth(): Month {
  return dayjs().format('YYYY-MM');
}

/** The month this many months later, or earlier. */
export function stepMonth(month: Month, steps: number): Month {
  return dayjs(month).add(steps, 'month').format('YYYY-MM');
}

/** A query condition for the whole month in the device's time zone. */
export function monthRange(month: Month) {
  const start = dayjs(month);
  return { $gte: start.toISOString(), $lte: start.endOf('month').toISOString() };
}
