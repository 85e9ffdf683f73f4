import { expect, test } from 'vitest';
import { ageInYears } from './birthdays';

test.each([
  ['2014-06-15', 10],
  ['2014-06-16T00:00:00.000Z', 9],
  ['2013-07-15', 10],
  ['2024-01-01', 0],
  ['2024-12-01', 0],
  ['', null],
  ['ontem', null],
])('whoever was born on "%s" is %s on the morning of 15 June 2024', (birthDate, age) => {
  // Half past midnight on the device's clock: a birthday counts from the start of its local day,
  // though birth dates are read in UTC.
  expect(ageInYears(birthDate, new Date(2024, 5, 15, 0, 30))).toBe(age);
});
