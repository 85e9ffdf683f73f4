/*
 * Checks the Portuguese texts made from dates, and the conversion of hours between the device's
 * clock and UTC. The clock and the time zone offset are replaced where a result depends on them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { formatDate, formatMonth, timeAgo } from './dates';
import { toShownHour, toStoredHour } from './hours';

// Without this, the fixed clock or the replaced offset would carry over into the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('dates read in Portuguese', () => {
  vi.useFakeTimers({ now: new Date(2024, 9, 5, 18, 30) });
  const date = new Date(2024, 9, 5, 8, 7);
  expect(formatDate(date)).toBe('05/10/2024');
  expect(formatDate(date, 'ddd[,] DD/MMM/YY')).toBe('sáb, 05/out/24');
  expect(formatDate(date.toISOString(), 'HH:mm DD/MM/YY')).toBe('08:07 05/10/24');
  expect(formatDate('2024-10-05', 'LL')).toBe('5 de outubro de 2024');
  expect(formatMonth('2024-10-05')).toBe('outrubro, 2024');
  // From 08:07 to 18:30 is 10 hours and 23 minutes, which reads as 10 hours.
  expect(timeAgo(date)).toBe('há 10 horas');
});

test.each([undefined, null, '', 'amanhã'])('%j is no date and shows nothing', value => {
  expect([formatDate(value), formatMonth(value), timeAgo(value)]).toEqual(['', '', '']);
});

test.each([
  [180, 3],
  [-330, 19],
  [-840, 10],
])('hours are stored in UTC from a clock %j minutes behind it', (behind, midnight) => {
  // The offset is positive behind UTC: with 180, midnight is stored as 3. With -840 it is 14 hours
  // earlier, so 10 on the day before.
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(behind);
  const day = Array.from({ length: 24 }, (_, hour) => hour);
  expect(toStoredHour(0)).toBe(midnight);
  expect(day.map(toStoredHour).map(toShownHour)).toEqual(day);
  // Sorted, the stored hours are again 0 to 23, so no two hours share a stored one.
  expect(day.map(toStoredHour).sort((a, b) => a - b)).toEqual(day);
});
