import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Camera } from '../../models/camera';
import { getSnapshot, Snapshot } from '../../platform/snapshot';
import { SnapshotRun } from './snapshots';

vi.mock('../../platform/snapshot');

const requests = vi.mocked(getSnapshot);
const logs: unknown[][] = [];
const authorizations = () => requests.mock.calls.map(([, authorization]) => authorization);
const wait = (time: number) => vi.advanceTimersByTimeAsync(time);
const reply = (status: number, body = '', challenge?: string): Snapshot => ({
  status,
  challenge,
  body: new Blob([body]),
});
const after = (time: number, snapshot: Snapshot) => () =>
  new Promise<Snapshot>(done => setTimeout(done, time, snapshot));

const BASIC = `Basic ${btoa('admin:segredo')}`;

function watch(fields: object = {}) {
  const viewer = { show: vi.fn(), fail: vi.fn() };
  const snapshotUrl = 'http://10.0.0.9:81/cgi-bin/snapshot.cgi?channel=1';
  const camera = new Camera({
    snapshotUrl,
    user: 'admin',
    password: 'segredo',
    manufacturer: 'INTELBRAS',
    ...fields,
  });
  return { ...viewer, run: new SnapshotRun(camera, viewer) };
}

beforeEach(() => {
  vi.useFakeTimers();
  logs.length = 0;
  vi.spyOn(console, 'warn').mockImplementation((...words) => logs.push(words));
  requests.mockReset().mockResolvedValue(reply(200, 'ok'));
  // A body of two bytes stands for a valid picture.
  vi.stubGlobal('createImageBitmap', async ({ size }: Blob) =>
    size === 2 ? { close: vi.fn() } : Promise.reject(new Error()),
  );
});

afterEach(() => {
  vi.clearAllTimers();
  vi.restoreAllMocks();
});

test.each([
  ['HIKVISION', BASIC],
  ['HIKVISION_DVR', BASIC],
  ['ALPHADIGI', BASIC],
  ['DGUARD', BASIC],
  ['INTELBRAS', BASIC],
  ['OTHER', undefined],
])('requests a picture from a camera of %s every 300 ms', async (manufacturer, login) => {
  const { show } = watch({ manufacturer });
  await wait(299);
  expect(requests).not.toHaveBeenCalled();
  await wait(301);
  expect(authorizations()).toEqual([login, login]);
  expect(show).toHaveBeenCalledTimes(2);
});

test('answers the challenge for each picture with Digest, counting from zero', async () => {
  const challenge = 'Digest realm="r", qop="auth", nonce="n=", opaque="o"';
  requests.mockImplementation(async (_, login) =>
    login === BASIC ? reply(401, '', challenge) : reply(200, 'ok'),
  );
  watch();
  await wait(600);
  const digest = (count: number) =>
    expect.stringMatching(
      String.raw`^Digest username="admin", realm="r", nonce="n=", uri="/cgi-bin/snapshot.cgi\?channel=1", ` +
        String.raw`response="[\da-f]{32}", qop=auth, nc=0000000${count}, cnonce="\w{16}"$`,
    );
  expect(authorizations()).toEqual([BASIC, digest(0), BASIC, digest(1)]);
});

test.each([
  ['INTELBRAS', 1],
  ['HIKVISION', 2],
])(
  'a slow camera of %s gets at most %i requests at a time, and the overdue ones right after them',
  async (manufacturer, maxRequests) => {
    for (let slow = 0; slow < maxRequests; slow++)
      requests.mockImplementationOnce(after(1000, reply(200, 'ok')));
    watch({ manufacturer });
    await wait(1299);
    expect(requests).toHaveBeenCalledTimes(maxRequests);
    await wait(1);
    expect(requests).toHaveBeenCalledTimes(4);
  },
);

test.each([
  ['a refusal without a challenge', async () => reply(401), '401'],
  ['no answer', () => Promise.reject(new Error('http://admin:segredo@10.0.0.9')), 'no answer'],
  ['an invalid picture', async () => reply(200, '<html>'), 'no picture'],
])('after %s it tries again, up to ten times in a row', async (_, failedReply, logged) => {
  for (let failure = 0; failure < 10; failure++) requests.mockImplementationOnce(failedReply);
  requests.mockResolvedValueOnce(reply(200, 'ok')).mockImplementation(failedReply);
  const { fail, show } = watch();
  await wait(300 + 19 * 500);
  expect(show).toHaveBeenCalledOnce();
  expect(fail).not.toHaveBeenCalled();
  await wait(60_000);
  expect(fail).toHaveBeenCalledOnce();
  expect(requests).toHaveBeenCalledTimes(22);
  expect(logs[0]).toEqual([`Attempt 1: ${logged}`]);
});

test.each([
  ['silence', {}, () => new Promise<Snapshot>(() => undefined), 25_000],
  ['empty replies', {}, async () => reply(200), 25_000],
  ['a password that Basic cannot carry', { password: '€' }, async () => reply(200, 'ok'), 300],
])('fails after %s', async (_, camera, answer, time) => {
  requests.mockImplementation(answer);
  const { fail } = watch(camera);
  await wait(time - 1);
  expect(fail).not.toHaveBeenCalled();
  await wait(1);
  expect(fail).toHaveBeenCalledOnce();
});

test('after it was stopped, it requests and shows nothing more', async () => {
  requests.mockImplementation(after(1000, reply(200, 'ok')));
  const { run, show, fail } = watch();
  await wait(900);
  run.stop();
  await wait(60_000);
  expect([requests, show, fail].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 0]);
  expect(requests.mock.calls[0][2].aborted).toBe(true);
});
