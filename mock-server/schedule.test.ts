/*
 * Walks each sample rule forward through `findDate`, collecting up to three dates, and checks that
 * the backward search finds each of them again.
 */
import { expect, test } from 'vitest';
import { findDate, type Rule } from './schedule.ts';

// A Wednesday.
const dtstart = '2024-01-31T12:00:00.000Z';

test.each<[Omit<Rule, 'dtstart'>, string]>([
  [{ freq: 0 }, '24-01-31T12 25-01-31T12 26-01-31T12'],
  [{ freq: 1 }, '24-01-31T12 24-03-31T12 24-05-31T12'],
  [{ freq: 2, interval: 2, byweekday: [0, 4] }, '24-02-02T12 24-02-12T12 24-02-16T12'],
  [{ freq: 3, interval: 15, bymonth: [3] }, '24-03-01T12 24-03-16T12 24-03-31T12'],
  [{ freq: 4, byhour: [1, 13] }, '24-01-31T13 24-02-01T01 24-02-01T13'],
  [{ freq: 1, bymonth: [2] }, ''],
])('%j falls on "%s"', (limits, expected) => {
  const rule = { ...limits, dtstart };
  const dates: string[] = [];
  // The forward search leaves out its own instant, so each date found can serve as the next
  // starting point without being returned twice.
  for (let date = findDate(rule, 0); date && dates.length < 3; date = findDate(rule, Date.parse(date))) {
    expect(findDate(rule, Date.parse(date) + 1, -1)).toBe(date);
    dates.push(date.slice(2, 13));
  }
  expect(dates.join(' ')).toBe(expected);
});
