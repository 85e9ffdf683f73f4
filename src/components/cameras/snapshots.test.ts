import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Camera } from '../../models/camera';
import { getSnapshot, Snapshot } from '../../platform/snapshot';
import { SnapshotRun } from './snapshots';

vi.mock('../../platform/snapshot');

const asked = vi.mocked(getSnapshot);
const logs: unknown[][] = [];
const logins = () => asked.mock.calls.map(([, authorization]) => authorization);
const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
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
  asked.mockReset().mockResolvedValue(reply(200, 'ok'));
  // What has two bytes is a picture.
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
])('asks a camera of %s every 300 ms', async (manufacturer, login) => {
  const { show } = watch({ manufacturer });
  await pass(299);
  expect(asked).not.toHaveBeenCalled();
  await pass(301);
  expect(logins()).toEqual([login, login]);
  expect(show).toHaveBeenCalledTimes(2);
});

test('answers a challenge with Digest for each picture, counting from zero', async () => {
  const challenge = 'Digest realm="r", qop="auth", nonce="n=", opaque="o"';
  asked.mockImplementation(async (_, login) =>
    login === BASIC ? reply(401, '', challenge) : reply(200, 'ok'),
  );
  watch();
  await pass(600);
  const digest = (count: number) =>
    expect.stringMatching(
      String.raw`^Digest username="admin", realm="r", nonce="n=", uri="/cgi-bin/snapshot.cgi\?channel=1", ` +
        String.raw`response="[\da-f]{32}", qop=auth, nc=0000000${count}, cnonce="\w{16}"$`,
    );
  expect(logins()).toEqual([BASIC, digest(0), BASIC, digest(1)]);
});

test.each([
  ['INTELBRAS', 1],
  ['HIKVISION', 2],
])(
  'a slow camera of %s has %i under way, and the ticks that waited follow at once',
  async (manufacturer, most) => {
    for (let slow = 0; slow < most; slow++) asked.mockImplementationOnce(after(1000, reply(200, 'ok')));
    watch({ manufacturer });
    await pass(1299);
    expect(asked).toHaveBeenCalledTimes(most);
    await pass(1);
    expect(asked).toHaveBeenCalledTimes(4);
  },
);

test.each([
  ['a refusal without a challenge', async () => reply(401), '401'],
  ['no answer', () => Promise.reject(new Error('http://admin:segredo@10.0.0.9')), 'no answer'],
  ['what is no picture', async () => reply(200, '<html>'), 'no picture'],
])('%s is tried again; the eleventh in a row ends it', async (_, trouble, logged) => {
  for (let failure = 0; failure < 10; failure++) asked.mockImplementationOnce(trouble);
  asked.mockResolvedValueOnce(reply(200, 'ok')).mockImplementation(trouble);
  const { fail, show } = watch();
  await pass(300 + 19 * 500);
  expect(show).toHaveBeenCalledOnce();
  expect(fail).not.toHaveBeenCalled();
  await pass(60_000);
  expect(fail).toHaveBeenCalledOnce();
  expect(asked).toHaveBeenCalledTimes(22);
  expect(logs[0]).toEqual([`Attempt 1: ${logged}`]);
});

test.each([
  ['silence', {}, () => new Promise<Snapshot>(() => undefined), 25_000],
  ['empty replies', {}, async () => reply(200), 25_000],
  ['a password that Basic cannot carry', { password: '€' }, async () => reply(200, 'ok'), 300],
])('gives up on %s', async (_, camera, answer, time) => {
  asked.mockImplementation(answer);
  const { fail } = watch(camera);
  await pass(time - 1);
  expect(fail).not.toHaveBeenCalled();
  await pass(1);
  expect(fail).toHaveBeenCalledOnce();
});

test('once stopped, it asks and shows nothing more', async () => {
  asked.mockImplementation(after(1000, reply(200, 'ok')));
  const { run, show, fail } = watch();
  await pass(900);
  run.stop();
  await pass(60_000);
  expect([asked, show, fail].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 0]);
  expect(asked.mock.calls[0][2].aborted).toBe(true);
});
