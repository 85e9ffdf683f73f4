import { DestroyRef, Injector, runInInjectionContext } from '@angular/core';
import { describe, expect, it } from 'vitest';
import { ApiConnectionError } from '../../models/api-error';
import { PagedList, type PageQuery } from './paged-list';

interface Record {
  readonly _id: string;
}

const records = (from: number, to: number): Record[] =>
  Array.from({ length: to - from + 1 }, (_, place) => ({ _id: String(from + place) }));

/** A list in pages of three over a service whose records, and whose answers, the test decides. */
function listOf(stored: Record[], { upwards = false, counted = false } = {}) {
  const service = { stored, asked: [] as (PageQuery & { text: string })[], fails: false };
  const typed = { text: '' };
  const waiting: (() => void)[] = [];
  let holds = false;
  const list = runInInjectionContext(
    Injector.create({ providers: [{ provide: DestroyRef, useValue: { onDestroy: () => undefined } }] }),
    () =>
      new PagedList<Record, string>({
        size: 3,
        upwards,
        filter: () => typed.text,
        load: async ({ $page, $limit }, text) => {
          service.asked.push({ $page, $limit, text });
          const items = service.stored.slice($page * $limit, ($page + 1) * $limit);
          const { fails } = service;
          const count = counted ? service.stored.length : null;
          if (holds) await new Promise<void>(resolve => waiting.push(resolve));
          if (fails) throw new ApiConnectionError();
          return { items: upwards ? items.toReversed() : items, count };
        },
      }),
  );
  return {
    list,
    service,
    typed,
    /** From here on replies wait; what it gives lets the oldest of them through. */
    hold() {
      holds = true;
      return () => waiting.shift()!();
    },
    shown: () => list.items().map(({ _id }) => Number(_id)),
    pages: () => service.asked.map(({ $page }) => $page),
  };
}

type Test = ReturnType<typeof listOf>;

describe('a paged list', () => {
  it.each<[string, Test, (test: Test) => Promise<unknown>, number[], number[]]>([
    [
      'gives the records page by page, and asks for nothing after a short page',
      listOf(records(1, 5)),
      async ({ list }) => {
        await list.load();
        await list.more();
        await list.more();
      },
      [1, 2, 3, 4, 5],
      [0, 1],
    ],
    [
      'knows the end by the total where the service tells it',
      listOf(records(1, 6), { counted: true }),
      async ({ list }) => {
        await list.load();
        await list.more();
        await list.more();
      },
      [1, 2, 3, 4, 5, 6],
      [0, 1],
    ],
    [
      'lists nothing twice when others have written meanwhile',
      listOf(records(2, 8)),
      async ({ list, service }) => {
        await list.load();
        service.stored = records(1, 8);
        await list.more();
      },
      [2, 3, 4, 5, 6],
      [0, 1],
    ],
    [
      'skips nothing after a removal',
      listOf(records(1, 8)),
      async ({ list, service }) => {
        await list.load();
        list.drop({ _id: '2' });
        service.stored = service.stored.filter(({ _id }) => _id !== '2');
        await list.more();
      },
      [1, 3, 4],
      [0, 0],
    ],
    [
      'keeps what is listed when a further page fails, and then fetches that page',
      listOf(records(1, 5)),
      async ({ list, service }) => {
        await list.load();
        service.fails = true;
        await list.more();
        expect(list.status.isError()).toBe(true);
        service.fails = false;
        await list.retry();
      },
      [1, 2, 3, 4, 5],
      [0, 1, 1],
    ],
    [
      'drops the reply of an overtaken load',
      listOf(records(1, 2)),
      async ({ list, service, hold }) => {
        const answer = hold();
        const overtaken = list.load();
        service.stored = records(7, 8);
        const latest = list.load();
        answer();
        answer();
        await Promise.all([overtaken, latest]);
      },
      [7, 8],
      [0, 0],
    ],
    [
      'keeps a record that was added while the first page was on its way',
      listOf(records(1, 2)),
      async ({ list, hold }) => {
        const answer = hold();
        const loading = list.load();
        list.add({ _id: '9' });
        answer();
        await loading;
      },
      [9, 1, 2],
      [0],
    ],
    [
      'does not bring back what was removed while the first page was on its way',
      listOf(records(1, 4)),
      async ({ list, hold }) => {
        await list.load();
        const answer = hold();
        const loading = list.load();
        list.drop({ _id: '2' });
        answer();
        await loading;
      },
      [1, 3],
      [0, 0],
    ],
    [
      'puts older pages on top and new records at the end when it grows upwards',
      listOf(records(1, 5), { upwards: true }),
      async ({ list }) => {
        await list.load();
        list.add({ _id: '9' });
        await list.more();
      },
      [5, 4, 3, 2, 1, 9],
      [0, 1],
    ],
  ])('%s', async (_, test, run, shown, pages) => {
    await run(test);
    expect(test.shown()).toEqual(shown);
    expect(test.pages()).toEqual(pages);
  });

  it('counts from nothing where the service counts, and not at all where it does not', async () => {
    const lists = [true, false].map(counted => listOf([], { counted }).list);
    for (const list of lists) {
      await list.load();
      list.add({ _id: '1' });
    }
    expect(lists.map(({ total }) => total())).toEqual([1, null]);
  });

  it('asks for further pages with the filter of the first, whatever is typed meanwhile', async () => {
    const { list, typed, service } = listOf(records(1, 9));
    typed.text = 'obra';
    await list.load();
    typed.text = 'obra na gar';
    await list.more();
    await list.load();
    expect(service.asked.map(({ text }) => text)).toEqual(['obra', 'obra', 'obra na gar']);
  });
});

it('a list that is emptied while more wait loads them', async () => {
  const { list, service, shown } = listOf(records(1, 5));
  await list.load();
  for (const record of service.stored.splice(0, 3)) list.drop(record);
  expect(list.isEmpty()).toBe(false);
  await expect.poll(shown).toEqual([4, 5]);
});

it('a change goes to the copy that a reload has brought, and brings back no record that is gone', async () => {
  type Titled = Record & { readonly title?: string; readonly likes?: number };
  const [tapped, gone]: Titled[] = records(1, 2);
  const { list, service } = listOf([tapped, gone]);
  await list.load();
  service.stored = [{ ...tapped, title: 'newer' } as Titled];
  await list.load();

  list.change(tapped, { likes: 1 });
  list.change(gone, { likes: 1 });
  expect(list.items()).toEqual([{ _id: '1', title: 'newer', likes: 1 }]);
});
