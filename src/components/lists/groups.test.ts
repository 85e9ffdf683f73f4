import { expect, test } from 'vitest';
import { type Group, grouped } from './groups';

const records = (ids: string) => [...ids].map(_id => ({ _id }));
const written = (groups: readonly Group<{ _id: string }>[]) =>
  groups.map(({ key, items }) => key + items.map(({ _id }) => _id).join('')).join(' ');

test.each([
  ['more below fill the last group first', 'abcdefghi', '1abc 2def 3ghi'],
  ['more above stand apart', 'xyabcde', '3xy 1abc 2de'],
  ['a removal leaves the others', 'acde', '1ac 2de'],
  ['an emptied group goes', 'de', '2de'],
  ['those that changed places go along with their neighbours', 'daebc', '2d 1aebc'],
  ['nothing is left', '', ''],
])('%s', (_, after, expected) => {
  const before = grouped(records('abcde'), 3);
  expect(written(before)).toBe('1abc 2de');
  expect(written(grouped(records(after), 3, before))).toBe(expected);
});

test('only the group of a replaced record is a new one', () => {
  const items = records('abcde');
  const before = grouped(items, 3);
  const after = grouped(items.with(4, { _id: 'e' }), 3, before);
  expect(after.map((group, place) => group === before[place])).toEqual([true, false]);
});
