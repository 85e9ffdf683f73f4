import { DestroyRef, Injector, runInInjectionContext } from '@angular/core';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SearchedList } from './searched-list';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** The numbers from 1 to 100. */
function numbers() {
  const items = Array.from({ length: 100 }, (_, place) => ({ _id: String(place + 1) }));
  const list = runInInjectionContext(
    Injector.create({ providers: [{ provide: DestroyRef, useValue: { onDestroy: () => undefined } }] }),
    () =>
      new SearchedList({
        load: async () => ({ items }),
        pause: 600,
        holding: text => record => record._id.includes(text),
        firstRows: 90,
      }),
  );
  const search = (text: string) => {
    list.search(text);
    vi.advanceTimersByTime(600);
  };
  return { list, search, shown: () => list.items().map(({ _id }) => _id) };
}

test('rows are drawn as the person scrolls, and from the start again after a search', async () => {
  const { list, search, shown } = numbers();
  await list.load();
  expect(shown()).toHaveLength(90);
  await list.more();
  expect([shown().length, list.hasMore()]).toEqual([100, false]);
  search('');
  await list.more();
  expect([shown().length, list.hasMore()]).toEqual([50, true]);
});

test('nothing is shown, and nothing said to be missing, until the typing rests', async () => {
  const { list, shown } = numbers();
  await list.load();
  list.search('x');
  vi.advanceTimersByTime(599);
  list.search('00');
  vi.advanceTimersByTime(599);
  expect([shown(), list.isEmpty()]).toEqual([[], false]);
  vi.advanceTimersByTime(1);
  expect(shown()).toEqual(['100']);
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
