import { expect, test } from 'vitest';
import { SearchedList } from './searched-list';
import { onPage } from './testing';

/** The numbers from 1 to 100. */
function numbers() {
  const items = Array.from({ length: 100 }, (_, place) => ({ _id: String(place + 1) }));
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

test('rows are drawn as the person scrolls, and from the start again after a search', async () => {
  const { list, search, shown } = numbers();
  await list.load();
  expect(shown()).toHaveLength(90);
  await list.loadMore();
  expect([shown().length, list.hasMore()]).toEqual([100, false]);
  search('');
  await list.loadMore();
  expect([shown().length, list.hasMore()]).toEqual([50, true]);
});

test('a text typed before the list has come holds for it, and for every reload', async () => {
  const { list, search, shown } = numbers();
  search('77');
  await list.load();
  await list.load();
  expect(shown()).toEqual(['77']);
});

test('what has just been saved is shown until the next search', async () => {
  const { list, search, shown } = numbers();
  await list.load();
  search('77');
  list.add({ _id: 'new' });
  expect(shown()).toEqual(['new', '77']);
  search('88');
  expect(shown()).toEqual(['88']);
});
