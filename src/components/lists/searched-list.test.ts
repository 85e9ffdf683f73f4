/*
 * Checks `SearchedList` with 100 records in memory, each having its number as its identifier.
 * Loading, scrolling, searching and saving are run in different orders, and the rows listed
 * afterwards are compared. Each test builds its own list, so no state passes between them.
 */
import { expect, test } from 'vitest';
import { SearchedList } from './searched-list';
import { onPage } from './testing';

/** The numbers from 1 to 100. */
function numbers() {
  const items = Array.from({ length: 100 }, (_, index) => ({ _id: String(index + 1) }));
  const { made: list } = onPage(
    () =>
      new SearchedList({
        load: async () => ({ items }),
        matches: text => record => record._id.includes(text),
        firstRows: 90,
      }),
  );
  const search = (text: string) => list.search(text);
  return { list, search, shown: () => list.items().map(({ _id }) => _id) };
}

test('more rows are listed as the user scrolls, and the first ones again after a search', async () => {
  const { list, search, shown } = numbers();
  await list.load();
  expect(shown()).toHaveLength(90);
  await list.loadMore();
  // 90 rows plus 20 more allow 110, but only 100 records exist, so nothing is left to add.
  expect([shown().length, list.hasMore()]).toEqual([100, false]);
  search('');
  await list.loadMore();
  // A search goes back to 30 rows, not to `firstRows`, and 30 + 20 = 50.
  expect([shown().length, list.hasMore()]).toEqual([50, true]);
});

test('a search that was typed before the list is loaded applies to it, and to every reload', async () => {
  const { list, search, shown } = numbers();
  search('77');
  await list.load();
  await list.load();
  expect(shown()).toEqual(['77']);
});

test('a saved record is listed until the next search, even if it does not match', async () => {
  const { list, search, shown } = numbers();
  await list.load();
  search('77');
  list.add({ _id: 'new' });
  expect(shown()).toEqual(['new', '77']);
  // The search empties the list of saved identifiers, so "new" now has to match like the others.
  search('88');
  expect(shown()).toEqual(['88']);
});
