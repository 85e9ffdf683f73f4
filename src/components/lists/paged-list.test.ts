import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { ApiConnectionError, ApiResponseError } from '../../models/api-error';
import { PagedList, type PageQuery } from './paged-list';
import { onPage } from './testing';

interface Record {
  readonly _id: string;
}

const records = (from: number, to: number): Record[] =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ _id: String(from + index) }));

/** A list with pages of three records, and a fake service whose records and replies the test controls. */
function listOf(stored: Record[], { upwards = false, counted = false, mostAtOnce = Infinity } = {}) {
  const service = { stored, asked: [] as (PageQuery & { text: string })[], fails: false };
  const typed = { text: '' };
  const waiting: (() => void)[] = [];
  let holds = false;
  const {
    made: list,
    writes,
    errors,
    reloadInDoubt,
  } = onPage(
    () =>
      new PagedList<Record, string>({
        size: 3,
        upwards,
        filter: () => typed.text,
        load: async ({ $page, $limit, _id }, text) => {
          service.asked.push({ $page, $limit, text });
          const matching = service.stored.filter(record => !_id || record._id === _id);
          const start = $page * $limit;
          const items = matching.slice(start, start + Math.min($limit, mostAtOnce));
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
    errors,
    writes,
    reloadInDoubt,
    /** A write on any page of the app, after which the service has the `stored` records. */
    write: (stored: Record[] = service.stored) =>
      writes.watch(Promise.resolve().then(() => void (service.stored = stored))),
    /** Holds back all further replies. The function returned lets the oldest one through. */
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
      'loads page by page, and requests nothing after an incomplete page',
      listOf(records(1, 5)),
      async ({ list }) => {
        await list.load();
        await list.loadMore();
        await list.loadMore();
      },
      [1, 2, 3, 4, 5],
      [0, 1],
    ],
    [
      'requests nothing after the last page if the service sends the total',
      listOf(records(1, 6), { counted: true }),
      async ({ list }) => {
        await list.load();
        await list.loadMore();
        await list.loadMore();
      },
      [1, 2, 3, 4, 5, 6],
      [0, 1],
    ],
    [
      'lists no record twice when records were added at the service meanwhile',
      listOf(records(2, 8)),
      async ({ list, service }) => {
        await list.load();
        service.stored = records(1, 8);
        await list.loadMore();
      },
      [2, 3, 4, 5, 6],
      [0, 1],
    ],
    [
      'skips no record after a removal',
      listOf(records(1, 8)),
      async ({ list, service }) => {
        await list.load();
        list.remove({ _id: '2' });
        service.stored = service.stored.filter(({ _id }) => _id !== '2');
        await list.loadMore();
      },
      [1, 3, 4],
      [0, 0],
    ],
    [
      'skips no record after changes that removed records from the list of the service',
      listOf(records(1, 8)),
      async ({ list, service }) => {
        await list.load();
        for (const record of service.stored.slice(0, 2)) list.change(record, {});
        service.stored = service.stored.slice(2);
        await list.loadMore();
      },
      [1, 2, 3, 4, 5],
      [0, 0],
    ],
    [
      'keeps its rows when a further page fails, and loads that page on retry',
      listOf(records(1, 5)),
      async ({ list, service }) => {
        await list.load();
        service.fails = true;
        await list.loadMore();
        expect(list.status.isError()).toBe(true);
        service.fails = false;
        await list.retry();
      },
      [1, 2, 3, 4, 5],
      [0, 1, 1],
    ],
    [
      'ignores the reply of a load when a newer one has started',
      listOf(records(1, 2)),
      async ({ list, service, hold }) => {
        const answer = hold();
        const outdated = list.load();
        service.stored = records(7, 8);
        const latest = list.load();
        answer();
        answer();
        await Promise.all([outdated, latest]);
      },
      [7, 8],
      [0, 0],
    ],
    [
      'keeps a record that was added while the first page was loading',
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
      'does not bring back a record that was removed while the first page was loading',
      listOf(records(1, 4)),
      async ({ list, hold }) => {
        await list.load();
        const answer = hold();
        const loading = list.load();
        list.remove({ _id: '2' });
        answer();
        await loading;
      },
      [1, 3],
      [0, 0],
    ],
    [
      'skips no record when all of the first page were removed while it was loading',
      listOf(records(1, 8)),
      async ({ list, service, hold }) => {
        await list.load();
        const answer = hold();
        const loading = list.load();
        for (const record of service.stored.slice(0, 3)) list.remove(record);
        service.stored = service.stored.slice(3);
        answer();
        await expect.poll(() => service.asked).toHaveLength(3);
        answer();
        await loading;
      },
      [4, 5, 6],
      [0, 0, 0],
    ],
    [
      'adds further pages at the top and new records at the end with `upwards`',
      listOf(records(1, 5), { upwards: true }),
      async ({ list }) => {
        await list.load();
        list.add({ _id: '9' });
        await list.loadMore();
      },
      [5, 4, 3, 2, 1, 9],
      [0, 1],
    ],
  ])('%s', async (_, test, run, shown, pages) => {
    await run(test);
    expect(test.shown()).toEqual(shown);
    expect(test.pages()).toEqual(pages);
  });

  /** The rows while a reload is running, after it has failed, and after a second one has succeeded. */
  it.each<[string, (test: Test) => Promise<unknown> | void, string[]]>([
    ['keeps its rows during a reload if nothing was written', () => undefined, ['1 2', '1 2', '7']],
    ['hides its rows during a reload after a write', ({ write }) => write(), ['', '', '7']],
    [
      'hides its rows during a reload while a write is still running',
      ({ writes }) => void writes.watch(new Promise(() => undefined)),
      ['', '', '7'],
    ],
    [
      'keeps its rows during a reload if the page has passed the result of the write to the list',
      async ({ list, write }) => {
        await write();
        list.remove({ _id: '1' });
      },
      ['2', '2', '7'],
    ],
  ])('%s', async (_, happen, expected) => {
    const test = listOf(records(1, 2));
    const { list, service, shown, hold } = test;
    const seen: string[] = [];
    const see = () => seen.push(shown().join(' '));
    await list.load();
    await happen(test);
    service.stored = records(7, 7);
    const answer = hold();
    for (const fails of [true, false]) {
      service.fails = fails;
      const loading = list.load();
      if (fails) see();
      answer();
      await loading;
      see();
    }
    expect(seen).toEqual(expected);
  });

  it('reloads after a form that returned nothing only if something was written all the same', async () => {
    const { list, write, shown, pages } = listOf(records(1, 2));
    await list.load();
    await list.resume();
    await list.resume({ _id: '9' });
    expect([shown(), pages()]).toEqual([[9, 1, 2], [0]]);
    await write(records(1, 3));
    await list.resume();
    expect([shown(), pages()]).toEqual([
      [1, 2, 3],
      [0, 0],
    ]);
  });

  it('reloads after a create whose reply held no identifier', async () => {
    const { list, write, shown } = listOf(records(1, 2));
    await list.load();
    await write(records(1, 3));
    await list.resume({ _id: '' });
    await vi.waitFor(() => expect(shown()).toEqual([1, 2, 3]));
  });

  it('repeats a load if something was written meanwhile', async () => {
    const { list, write, hold, shown, pages } = listOf(records(1, 2));
    await list.load();
    const answer = hold();
    const loading = list.load();
    await write(records(1, 1));
    answer();
    await expect.poll(pages).toEqual([0, 0, 0]);
    expect(shown()).toEqual([1, 2]);
    answer();
    await loading;
    expect(shown()).toEqual([1]);
  });

  it.each<[string, { fails?: boolean; saved?: string }, number[], number[]]>([
    ['reloads when a write has ended that was still running during the load', {}, [1, 2, 3, 4], [0, 1, 0]],
    ['removes the outdated rows if that reload fails', { fails: true }, [], [0, 1, 0]],
    [
      'does not reload if the page passes the result of that write to the list',
      { saved: '9' },
      [1, 2, 3, 4, 9],
      [0, 1],
    ],
  ])('%s', async (_, { fails = false, saved = '' }, expected, asked) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { list, service, writes, hold, shown, pages } = listOf(records(1, 4));
    let store!: () => void;
    void writes.watch(new Promise<void>(resolve => (store = resolve)));
    await list.load();
    await list.loadMore();
    store();
    // The page updates the list only after the loading overlay has closed.
    await vi.advanceTimersByTimeAsync(500);
    if (saved) list.add({ _id: saved }, true);
    service.fails = fails;
    const answer = hold();
    await vi.advanceTimersByTimeAsync(5000);
    // The rows stay visible during this reload, since the user may be reading them.
    expect(shown()).toEqual(saved ? expected : [1, 2, 3, 4]);
    if (!saved) answer();
    await vi.runAllTimersAsync();
    expect([shown(), pages()]).toEqual([expected, asked]);
  });

  it.each([
    ['on the same page', (test: Test) => test.reloadInDoubt()],
    ['in a form that was then closed', (test: Test) => void test.list.resume()],
    ['on a page from which the user comes back', (test: Test) => test.list.enter()],
  ])('keeps the place when it reloads after a refusal %s', async (_, reload) => {
    const test = listOf(records(1, 9));
    const { list, service, writes, hold, shown } = test;
    list.enter();
    await vi.waitFor(() => expect(shown()).toHaveLength(3));
    await list.loadMore();
    const refusal = new ApiResponseError({ error: 'KEY_STATUS: lent' }, 409);
    await writes.watch(Promise.reject(refusal)).catch(() => undefined);
    service.stored = records(2, 9);
    const answer = hold();
    reload(test);
    expect(shown()).toEqual([1, 2, 3, 4, 5, 6]);
    answer();
    await vi.waitFor(() => expect(shown()).toEqual([2, 3, 4, 5, 6, 7]));
    expect(list.hasMore()).toBe(true);
  });

  it.each<[string, Parameters<typeof listOf>[1], Record[], string[], boolean]>([
    ['in one request', {}, records(1, 8), ['0/9'], false],
    ['in one request, upwards', { upwards: true }, records(1, 8), ['0/9'], false],
    ['to its end, if it has become shorter', {}, records(1, 4), ['0/9', '1/3'], false],
    ['and no further, if the service sends the total', { counted: true }, records(1, 12), ['0/9'], true],
    [
      'and skips nothing if the service sends less at once',
      { mostAtOnce: 4 },
      records(1, 8),
      ['0/9', '1/3'],
      true,
    ],
    [
      'and skips nothing if the service sends less at once, and the total',
      { mostAtOnce: 4, counted: true },
      records(1, 9),
      ['0/9', '1/3'],
      true,
    ],
  ])('of three pages is loaded again %s', async (_, kind, stored, requests, hasMore) => {
    const { list, service, shown } = listOf(records(1, 8), kind);
    list.enter();
    await vi.waitFor(() => expect(shown()).toHaveLength(3));
    await list.loadMore();
    await list.loadMore();
    expect([shown().length, list.hasMore()]).toEqual([8, false]);
    service.stored = stored;
    service.asked.length = 0;
    list.enter();
    await vi.waitFor(() => expect(list.status.isSuccess()).toBe(true));
    expect(service.asked.map(({ $page, $limit }) => `${$page}/${$limit}`)).toEqual(requests);
    expect(list.hasMore()).toBe(hasMore);
    while (list.hasMore()) await list.loadMore();
    const all = stored.map(({ _id }) => Number(_id));
    expect(shown()).toEqual(kind?.upwards ? all.toReversed() : all);
  });

  it('is not loaded again because of a refusal that outdates nothing', async () => {
    const { list, reloadInDoubt, pages } = listOf(records(1, 2));
    await list.load();
    reloadInDoubt();
    expect(pages()).toEqual([0]);
  });

  it('keeps to a search that is still loading when a write gets no answer in time', async () => {
    const { list, typed, service, writes, hold, reloadInDoubt } = listOf(records(1, 2));
    await list.load();
    void writes.watch(new Promise(() => undefined));
    hold();
    typed.text = 'obra';
    void list.load();
    reloadInDoubt();
    typed.text = 'piscina';
    void list.restart(400);
    reloadInDoubt();
    expect(service.asked.map(({ text }) => text)).toEqual(['', 'obra', 'obra', 'piscina']);
  });

  it('shows an error that can be retried after an unexpected exception too', async () => {
    const { list, service, errors } = listOf(records(1, 2));
    Object.defineProperty(service, 'stored', { get: () => undefined });
    await list.load();
    expect(list.status.isError()).toBe(true);
    expect(errors).toEqual([expect.any(TypeError)]);
  });

  it('updates the total if the service sends one', async () => {
    const lists = [true, false].map(counted => listOf([], { counted }).list);
    for (const list of lists) {
      await list.load();
      list.add({ _id: '1' });
    }
    expect(lists.map(({ total }) => total())).toEqual([1, null]);
  });

  it('loads further pages with the filter of the first page, whatever is typed meanwhile', async () => {
    const { list, typed, service } = listOf(records(1, 9));
    typed.text = 'obra';
    await list.load();
    typed.text = 'obra na gar';
    await list.loadMore();
    await list.load();
    expect(service.asked.map(({ text }) => text)).toEqual(['obra', 'obra', 'obra na gar']);
  });
});

it('a list whose rows were all removed loads the next ones', async () => {
  const { list, service, shown } = listOf(records(1, 5));
  await list.load();
  for (const record of service.stored.splice(0, 3)) list.remove(record);
  expect(list.isEmpty()).toBe(false);
  await expect.poll(shown).toEqual([4, 5]);
});

it('one record is loaded again without the others, which stay also after a failure', async () => {
  const { list, service, shown, pages, write } = listOf(records(1, 6));
  await list.load();
  await list.loadMore();
  const [first, second, third] = service.stored;
  await write(service.stored.filter(record => record !== second));
  await list.refresh(first!);
  await list.refresh(second!);
  service.fails = true;
  await list.refresh(third!);
  await list.resume();
  expect(shown()).toEqual([1, 3, 4, 5, 6]);
  expect(pages()).toEqual([0, 1, 0, 0, 0]);
});

it('a change applies to the reloaded record, and does not bring back a removed one', async () => {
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
