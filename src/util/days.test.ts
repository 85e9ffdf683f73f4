/*
 * Checks the arithmetic on calendar days and the step between a day and an instant. Expected
 * instants are built from local date parts, so those tests hold in whatever time zone they run.
 */
import { expect, test } from 'vitest';
import { addToDay, dateToSave, dayIn, dayOf, instantsOf, midnightOf, movePeriod } from './days';

test('an instant lies on another day in another zone', () => {
  // This is 23:59 on the 14th in São Paulo, three hours behind UTC, but 00:59 on the 15th in
  // Noronha, two hours behind.
  const instant = new Date('2025-05-15T02:59:00Z');
  expect(dayIn('America/Sao_Paulo', instant)).toBe('2025-05-14');
  expect(dayIn('America/Noronha', instant)).toBe('2025-05-15');
  // An unknown zone makes the formatting throw, and the device's own day is used.
  expect(dayIn('Lugar/Nenhum', instant)).toBe(dayOf(instant));
});

test('days are counted across months and years', () => {
  expect(addToDay('2024-12-31', 1)).toBe('2025-01-01');
  // February has no 31st, so the result is its last day.
  expect(addToDay('2025-03-31', -1, 'month')).toBe('2025-02-28');
});

test.each([
  ['startDate', '2025-05-11', ['2025-05-11', '2025-05-12']],
  ['startDate', '2025-05-20', ['2025-05-20', '2025-05-20']],
  ['endDate', '2025-05-20', ['2025-05-10', '2025-05-20']],
  ['endDate', '2025-05-01', ['2025-05-01', '2025-05-01']],
] as const)('moving the %s of a period to %s', (end, day, [startDate, endDate]) => {
  const period = { startDate: '2025-05-10', endDate: '2025-05-12' };
  // Moving the start to the 20th passes the end on the 12th, so both ends become the 20th.
  expect(movePeriod(period, end, day)).toEqual({ startDate, endDate });
});

test('a period holds its days whole', () => {
  expect(instantsOf({ startDate: '2025-05-10', endDate: '2025-05-12' })).toEqual({
    from: new Date(2025, 4, 10),
    until: new Date(2025, 4, 12, 23, 59, 59, 999),
  });
});

test('a day that was not changed keeps its stored instant, to the millisecond', () => {
  const stored = new Date(2025, 4, 10, 23, 15, 7, 123).toISOString();
  // The stored time is 23:15:07.123, so a result rebuilt from the day alone would be midnight and
  // differ.
  expect(dateToSave(dayOf(stored), stored)).toBe(stored);
  expect(dateToSave('2025-05-11', stored)).toBe(midnightOf('2025-05-11'));
  expect([dateToSave('', stored), dateToSave('')]).toEqual(['', '']);
});
