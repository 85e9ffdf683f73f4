import { isObject } from './query.ts';
import type { Row } from './records.ts';
import type { Store } from './store.ts';

/** A recurrence rule, with the names that the standard iCalendar (RFC 5545) gives its parts. */
export interface Rule {
  /** Every year (0), month (1), week (2), day (3) or hour (4). */
  freq: number;
  interval?: number;
  dtstart: string;
  byweekday?: number[];
  bymonth?: number[];
  byhour?: number[];
}

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/** The search for a date gives up after so many days or, for an hourly rule, hours. */
const MOST_STEPS = 20_000;

/** The first date of a rule after an instant or, with `direction` -1, the last one until then. All in UTC. */
export function findDate(rule: Rule, instant: number, direction: 1 | -1 = 1): string | undefined {
  const start = Date.parse(rule.dtstart);
  const step = rule.freq === 4 ? HOUR : DAY;
  const stepsSinceStart = Math.floor((instant - start) / step);
  let index = direction > 0 ? Math.max(stepsSinceStart + 1, 0) : stepsSinceStart;
  for (let tries = 0; tries < MOST_STEPS && index >= 0; tries++, index += direction) {
    const date = new Date(start + index * step);
    if (isDateOf(rule, date, new Date(start))) return date.toISOString();
  }
  return undefined;
}

/** 0 is Monday. */
const weekDay = (date: Date) => (date.getUTCDay() + 6) % 7;

function isDateOf({ freq, interval = 1, byweekday, bymonth, byhour }: Rule, date: Date, start: Date) {
  const years = date.getUTCFullYear() - start.getUTCFullYear();
  const days = (+date - +start) / DAY;
  const months = years * 12 + date.getUTCMonth() - start.getUTCMonth();
  const weeks = Math.floor((days + weekDay(start)) / 7);
  const hours = (+date - +start) / HOUR;
  const sinceStart = [years, months, weeks, days, hours][freq] ?? NaN;

  // Without `byweekday`, the date repeats the start's day of the year, month or week.
  const isSameDayOfMonth = date.getUTCDate() === start.getUTCDate();
  const isSameDayOfYear = isSameDayOfMonth && (!!bymonth || months % 12 === 0);
  const isSameWeekDay = days % 7 === 0;
  const repeatsStart = [isSameDayOfYear, isSameDayOfMonth, isSameWeekDay][freq] ?? true;

  // A single number counts as a list of one.
  const allows = (list: number[] | undefined, value: number) => !list || [list].flat().includes(value);
  return (
    sinceStart % interval === 0 &&
    (byweekday ? allows(byweekday, weekDay(date)) : repeatsStart) &&
    allows(bymonth, date.getUTCMonth() + 1) &&
    allows(byhour, date.getUTCHours())
  );
}

const ruleOf = ({ rrule }: Row) => (isObject(rrule) ? (rrule as unknown as Rule) : undefined);

/** When a maintenance action was last executed, and when it is due next. */
export function scheduleOf({ data }: Store, action: Row) {
  const tasks = data.maintenanceTasks.filter(task => task['maintenanceAction'] === action._id);
  const latest = (dates: unknown[]) => dates.map(String).sort().at(-1);
  const checkedAt = latest(tasks.map(task => task['executedAt']));
  const referenceCheckedAt = latest(tasks.map(task => task['referenceExecutedAt'] ?? task['executedAt']));
  const rule = ruleOf(action);
  const nextExecution = rule && findDate(rule, referenceCheckedAt ? Date.parse(referenceCheckedAt) : 0);
  return { checkedAt, referenceCheckedAt, nextExecution };
}

/**
 * The dates that an execution of a maintenance action may be for: the last one that has passed, or "" when nothing is overdue,
 * and the next one.
 */
export function referenceDatesOf(store: Store, action: Row): string[] {
  const rule = ruleOf(action);
  const { nextExecution } = scheduleOf(store, action);
  if (!rule || !nextExecution) return [];
  const now = Date.now();
  if (Date.parse(nextExecution) > now) return ['', nextExecution];
  return [findDate(rule, now, -1), findDate(rule, now)].filter(date => date !== undefined);
}
