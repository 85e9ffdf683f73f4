/*
 * Checks how `grouped` carries groups over from one version of a list to the next: first their
 * keys and contents, then the identity of the group objects.
 */
import { expect, test } from 'vitest';
import { type Group, grouped } from './groups';

/**
 * One record for each character of the string. Every call makes new objects, even for the same
 * identifiers.
 */
const records = (ids: string) => [...ids].map(_id => ({ _id }));
/** Each group as its key and the identifiers of its records: "1abc 2de". */
const asText = (groups: readonly Group<{ _id: string }>[]) =>
  groups.map(({ key, items }) => key + items.map(({ _id }) => _id).join('')).join(' ');

// In "daebc", `d` opens group 2 and `a` opens group 1. Group 2 has ended by then, so `e` joins
// group 1, and `b` and `c` follow as its own records. That group ends up with four, because the
// size limits only records that join.
test.each([
  ['records added below fill the last group first', 'abcdefghi', '1abc 2def 3ghi'],
  ['records added above get a group of their own', 'xyabcde', '3xy 1abc 2de'],
  ['a removal leaves the other records in their groups', 'acde', '1ac 2de'],
  ['an empty group is removed', 'de', '2de'],
  ['records that have changed places join the group of their neighbours', 'daebc', '2d 1aebc'],
  ['an empty list has no groups', '', ''],
])('%s', (_, after, expected) => {
  const before = grouped(records('abcde'), 3);
  expect(asText(before)).toBe('1abc 2de');
  expect(asText(grouped(records(after), 3, before))).toBe(expected);
});

test('only the group of a replaced record is a new object', () => {
  const items = records('abcde');
  const before = grouped(items, 3);
  // `with` copies the array and puts a new object at position 4. `a` to `d` remain the same
  // objects, which `grouped` needs to return the first group unchanged, as it compares records
  // with `===`.
  const after = grouped(items.with(4, { _id: 'e' }), 3, before);
  expect(after.map((group, index) => group === before[index])).toEqual([true, false]);
});
