import { expect, test } from 'vitest';
import { HouseholdRecords } from './household-records';

test('a new record stands first, a changed one where it was, and each change makes a new list', () => {
  const records = new HouseholdRecords<{ _id: string; name: string }>();
  const loaded = [
    { _id: 'a', name: 'Amora' },
    { _id: 'b', name: 'Bolota' },
  ];
  records.set(loaded);
  records.put({ _id: 'c', name: 'Cacau' });
  records.put({ _id: 'a', name: 'Amendoim' });
  expect(records.items().map(({ name }) => name)).toEqual(['Cacau', 'Amendoim', 'Bolota']);
  records.drop({ _id: 'a', name: 'Amendoim' });
  expect(records.items().map(({ name }) => name)).toEqual(['Cacau', 'Bolota']);
  expect(loaded.map(({ name }) => name)).toEqual(['Amora', 'Bolota']);
});
