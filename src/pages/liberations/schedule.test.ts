/*
 * Checks how a period becomes day rows and how checked rows become the days to send. The shared
 * period starts on a Friday, and `read` flattens rows into short strings so that a case compares
 * days, checks and hours together.
 */
import { expect, test } from 'vitest';
import { dayLabel, type DayRow, rowsOf, savedRowsOf, toDaysAllowed } from './schedule';

const defaultHours = { startTime: '08:00', endTime: '17:00' };
const friday = '2025-05-16';
const until = (endDate: string) => ({ startDate: friday, endDate });
const read = (rows: DayRow[]) =>
  rows.map(row => `${row.checked ? '' : 'não '}${dayLabel(row.day)} ${row.startTime}-${row.endTime}`);

// From the 16th to the 21st is six days, so the list starts on Friday. The 22nd makes seven, and
// the whole week is given from Sunday instead.
test.each([
  [friday, 'Sexta'],
  ['2025-05-19', 'Sexta Sábado Domingo Segunda'],
  ['2025-05-21', 'Sexta Sábado Domingo Segunda Terça Quarta'],
  ['2025-05-22', 'Domingo Segunda Terça Quarta Quinta Sexta Sábado'],
])('from a Friday until %s there are %s', (endDate, labels) => {
  expect(rowsOf(until(endDate), defaultHours).map(({ day }) => dayLabel(day))).toEqual(labels.split(' '));
});

// The earlier row is unchecked, yet comes back checked with its 10:00-12:00. Saturday has no
// earlier row and takes the default hours.
test('a change of date checks every day again, and each keeps its hours', () => {
  const before: DayRow[] = [{ day: 'FRIDAY', checked: false, startTime: '10:00', endTime: '12:00' }];
  expect(read(rowsOf(until('2025-05-17'), defaultHours, before))).toEqual([
    'Sexta 10:00-12:00',
    'Sábado 08:00-17:00',
  ]);
});

test('a saved liberation has only its own days checked', () => {
  const rows = savedRowsOf(until('2025-05-17'), defaultHours, [
    { day: 'SATURDAY', startTime: '09:00', endTime: '12:00' },
  ]);
  expect(read(rows)).toEqual(['não Sexta 08:00-17:00', 'Sábado 09:00-12:00']);
});

test('the checked days are sent, and none ends after 23:59', () => {
  const rows: DayRow[] = [
    { day: 'FRIDAY', checked: false, ...defaultHours },
    { day: 'SATURDAY', checked: true, startTime: '00:00', endTime: '00:00' },
  ];
  expect(toDaysAllowed(rows)).toStrictEqual([{ day: 'SATURDAY', startTime: '00:00', endTime: '23:59' }]);
});
