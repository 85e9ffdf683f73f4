/*
 * Checks how `getSnapshot` turns a native reply into a status, a challenge and bytes, with the
 * HTTP plugin mocked.
 */
import { expect, test, vi } from 'vitest';
import { getSnapshot } from './snapshot';

const get = vi.hoisted(() => vi.fn());
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { get } }));
vi.mock('./platform', () => ({ isPhone: true }));

// The first body is Base64 with line breaks, which `atob` ignores. The second isn't Base64, so
// decoding it would throw; an error status must give an empty body.
test.each([
  [{ status: 200, headers: {}, data: '/9j/\n2Q==\n' }, [0xff, 0xd8, 0xff, 0xd9], undefined],
  [{ status: 401, headers: { 'WWW-Authenticate': 'Digest x' }, data: 'Não!' }, [], 'Digest x'],
])('reads the answer that a phone gives: %j', async (answer, bytes, challenge) => {
  get.mockResolvedValue(answer);
  const { body, ...rest } = await getSnapshot('http://camera', 'Basic YQ==', new AbortController().signal);
  expect(rest).toEqual({ status: answer.status, challenge });
  // Each picture has the same address.
  expect(get.mock.lastCall![0].headers).toEqual({ Authorization: 'Basic YQ==', 'Cache-Control': 'no-cache' });
  expect([...new Uint8Array(await body.arrayBuffer())]).toEqual(bytes);
});
