import { expect, test } from 'vitest';
import { sortUnits, unitFilter } from './find-units';

const units = (names: string) => names.split(', ').map(identification => ({ identification }));
const names = (found: readonly { identification: string }[]) =>
  found.map(({ identification }) => identification).join(', ');

test('shorter names come first, those of equal length in alphabetical order', () => {
  expect(names(sortUnits(units('1001, 102B, 11, Ático, 101, 102A, 9')))).toBe(
    '9, 11, 101, 1001, 102A, 102B, Ático',
  );
});

test.each([
  ['', '11, 101, 102A, Casa 1'],
  ['   ', '11, 101, 102A, Casa 1'],
  ['*', '11, 101, 102A, Casa 1'],
  [' * ', '11, 101, 102A, Casa 1'],
  ['10', '101, 102A'],
  ['102a', '102A'],
  ['CASA 1', 'Casa 1'],
  [' 1', 'Casa 1'],
  ['99', ''],
])('the search "%s" finds %s', (text, found) => {
  expect(names(units('11, 101, 102A, Casa 1').filter(unitFilter(text)))).toBe(found);
});
