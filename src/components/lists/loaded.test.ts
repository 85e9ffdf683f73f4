import { expect, test } from 'vitest';
import { ApiConnectionError } from '../../models/api-error';
import { Loaded } from './loaded';
import { onPage } from './testing';

/** A record whose loads wait for the test. */
function record() {
  const waiting: ((answer: string | Error) => void)[] = [];
  const load = () =>
    new Promise<string>((resolve, reject) =>
      waiting.push(answer => (typeof answer === 'string' ? resolve(answer) : reject(answer))),
    );
  const { made, writes, errors } = onPage(() => new Loaded({ load }));
  return {
    record: made,
    errors,
    answer: (text: string | Error) => waiting.shift()!(text),
    write: () => writes.watch(Promise.resolve()),
  };
}

test('a record goes while it loads after a write, unless its page has told the new state', async () => {
  const { record: shown, write, answer } = record();
  shown.set('old');
  void shown.load();
  expect(shown.value()).toBe('old');
  await write();
  shown.set('told');
  void shown.load();
  expect(shown.value()).toBe('told');
  await write();
  const loading = shown.load();
  expect(shown.value()).toBeUndefined();
  for (const reply of ['overtaken', 'overtaken', 'new']) answer(reply);
  await loading;
  expect(shown.value()).toBe('new');
});

test('a load that began before a change does not undo it', async () => {
  const { record: shown, answer } = record();
  const loading = shown.load();
  shown.set('changed');
  answer('old');
  await loading;
  expect([shown.value(), shown.status.isSuccess()]).toEqual(['changed', true]);
});

test.each([
  [new ApiConnectionError(), 0],
  [new TypeError(), 1],
])('%s ends in a failure that can be retried', async (error, reported) => {
  const { record: shown, answer, errors } = record();
  const loading = shown.load();
  answer(error);
  await loading;
  expect([shown.status.isError(), errors.length]).toEqual([true, reported]);
});
