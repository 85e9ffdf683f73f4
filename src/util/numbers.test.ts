import { expect, test } from 'vitest';
import { formatNumber, parseNumber } from './numbers';

test.each([
  ['50', 50],
  ['50,75', 50.75],
  ['50.75', 50.75],
  ['2.7', 2.7],
  ['1.000', 1000],
  ['12.000.000', 12_000_000],
  ['1.234,56', 1234.56],
  ['1,234.56', 1234.56],
  ['1,000', 1],
  ['0.125', 0.125],
  ['1000.125', 1000.125],
  ['-1', -1],
  ['−23,5505', -23.5505],
  [' R$ 1.500 ', 1500],
  ['5,', 5],
  [',5', 0.5],
  ['', null],
  ['-', null],
  [',', null],
])('%j is typed for %j', (typed, number) => {
  expect(parseNumber(typed)).toBe(number);
});

test.each([0, 7, 1000, 1000.125, 0.125, -1.5])('what a field shows for %j is read back', number => {
  expect(parseNumber(formatNumber(number))).toBe(number);
});
