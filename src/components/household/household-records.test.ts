/*
 * Checks the order of `HouseholdRecords` through additions, a replacement and a removal, and that
 * the caller's array is not touched by them.
 */
import { expect, test } from 'vitest';
import { HouseholdRecords } from './household-records';

test('a new record goes to the top, a changed one keeps its position, and the loaded array stays as it was', () => {
  const records = new HouseholdRecords<{ _id: string; name: string }>();
  const loaded = [
    { _id: 'a', name: 'Amora' },
    { _id: 'b', name: 'Bolota' },
  ];
  records.set(loaded);
  records.addOrReplace({ _id: 'c', name: 'Cacau' });
  records.addOrReplace({ _id: 'a', name: 'Amendoim' });
  expect(records.items().map(({ name }) => name)).toEqual(['Cacau', 'Amendoim', 'Bolota']);
  // This is another object than the one added above, so the removal can't depend on object
  // identity.
  records.remove({ _id: 'a', name: 'Amendoim' });
  expect(records.items().map(({ name }) => name)).toEqual(['Cacau', 'Bolota']);
  expect(loaded.map(({ name }) => name)).toEqual(['Amora', 'Bolota']);
});
