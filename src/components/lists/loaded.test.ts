import { expect, test } from 'vitest';
import { ApiConnectionError } from '../../models/api-error';
import { Loaded } from './loaded';
import { onPage } from './testing';

/** A record whose loads wait until the test calls `answer`. */
function setUp() {
  const waiting: ((answer: string | Error) => void)[] = [];
  const load = () =>
    new Promise<string>((resolve, reject) =>
      waiting.push(answer => (typeof answer === 'string' ? resolve(answer) : reject(answer))),
    );
  const { made, writes, errors, reloadInDoubt, page } = onPage(() => new Loaded({ load }));
  return {
    record: made,
    errors,
    page,
    writes,
    reloadInDoubt,
    loads: () => waiting.length,
    answer: (text: string | Error) => waiting.shift()!(text),
    write: () => writes.watch(Promise.resolve()),
  };
}

test('a record is hidden while it reloads after a write, unless the page has set the new state', async () => {
  const { record, write, answer } = setUp();
  record.set('old');
  void record.load();
  expect(record.value()).toBe('old');
  await write();
  record.set('saved');
  void record.load();
  expect(record.value()).toBe('saved');
  await write();
  const loading = record.load();
  expect(record.value()).toBeUndefined();
  for (const reply of ['outdated', 'outdated', 'new']) answer(reply);
  await loading;
  expect(record.value()).toBe('new');
});

test.each([false, true])(
  'a record that a late write may have changed is loaded again, unless it fills a form: %s',
  async hasForm => {
    const { record, page, writes, reloadInDoubt, loads, answer } = setUp();
    page.hasForm = hasForm;
    void writes.watch(new Promise(() => undefined));
    reloadInDoubt();
    expect(loads()).toBe(0);
    record.set('as listed');
    reloadInDoubt();
    expect([loads(), record.value()]).toEqual([hasForm ? 0 : 1, 'as listed']);
    if (hasForm) return;
    answer('stored late');
    await record.settled();
    expect(record.value()).toBe('stored late');
  },
);

test('a load that started before a change does not undo it', async () => {
  const { record, answer } = setUp();
  const loading = record.load();
  record.set('changed');
  answer('old');
  await loading;
  expect([record.value(), record.status.isSuccess()]).toEqual(['changed', true]);
});

test.each([
  [new ApiConnectionError(), 0],
  [new TypeError(), 1],
])('%s ends in a failure that can be retried', async (error, reported) => {
  const { record, answer, errors } = setUp();
  const loading = record.load();
  answer(error);
  await loading;
  expect([record.status.isError(), errors.length]).toEqual([true, reported]);
});
