import { isObject } from './query.ts';
import type { Row } from './records.ts';
import type { Store } from './store.ts';

export interface Rule {
  /** 0 to 4: year, month, week, day, hour. */
  freq: number;
  interval?: number;
  dtstart: string;
  byweekday?: number[];
  bymonth?: number[];
  byhour?: number[];
}

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/** A rule that nothing fits within so many days, or hours, has no date. */
const MOST_STEPS = 20_000;

/** The first of a rule's dates after an instant, or with `direction` -1 the last one until then. All in UTC. */
export function findDate(rule: Rule, instant: number, direction: 1 | -1 = 1): string | undefined {
  const start = Date.parse(rule.dtstart);
  const step = rule.freq === 4 ? HOUR : DAY;
  const passed = Math.floor((instant - start) / step);
  let index = direction > 0 ? Math.max(passed + 1, 0) : passed;
  for (let left = MOST_STEPS; left > 0 && index >= 0; left--, index += direction) {
    const date = new Date(start + index * step);
    if (fits(rule, date, new Date(start))) return date.toISOString();
  }
  return undefined;
}

/** 0 is Monday. */
const weekDay = (date: Date) => (date.getUTCDay() + 6) % 7;

function fits({ freq, interval = 1, byweekday, bymonth, byhour }: Rule, date: Date, start: Date) {
  const years = date.getUTCFullYear() - start.getUTCFullYear();
  const days = (+date - +start) / DAY;
  const months = years * 12 + date.getUTCMonth() - start.getUTCMonth();
  const weeks = Math.floor((days + weekDay(start)) / 7);
  const units = [years, months, weeks, days, (+date - +start) / HOUR][freq] ?? NaN;
  // Where no week days are named, the start says which day of the year, the month or the week is meant.
  const sameDate = date.getUTCDate() === start.getUTCDate();
  const likeStart = [sameDate && (!!bymonth || months % 12 === 0), sameDate, days % 7 === 0][freq] ?? true;
  const among = (list: number[] | undefined, value: number) => !list || [list].flat().includes(value);
  return (
    units % interval === 0 &&
    (byweekday ? among(byweekday, weekDay(date)) : likeStart) &&
    among(bymonth, date.getUTCMonth() + 1) &&
    among(byhour, date.getUTCHours())
  );
}

const ruleOf = ({ rrule }: Row) => (isObject(rrule) ? (rrule as unknown as Rule) : undefined);

/** How an action stands after the executions that there are. */
export function scheduleOf({ data }: Store, action: Row) {
  const tasks = data.maintenanceTasks.filter(task => task['maintenanceAction'] === action._id);
  const latest = (dates: unknown[]) => dates.map(String).sort().at(-1);
  const checkedAt = latest(tasks.map(task => task['executedAt']));
  const referenceCheckedAt = latest(tasks.map(task => task['referenceExecutedAt'] ?? task['executedAt']));
  const rule = ruleOf(action);
  const nextExecution = rule && findDate(rule, referenceCheckedAt ? Date.parse(referenceCheckedAt) : 0);
  return { checkedAt, referenceCheckedAt, nextExecution };
}

/** The last date that has come, or "" when it has been answered, and the first open one to come. */
export function referenceDatesOf(store: Store, action: Row): string[] {
  const rule = ruleOf(action);
  const { nextExecution } = scheduleOf(store, action);
  if (!rule || !nextExecution) return [];
  const now = Date.now();
  if (Date.parse(nextExecution) > now) return ['', nextExecution];
  return [findDate(rule, now, -1), findDate(rule, now)].filter(date => date !== undefined);
}
