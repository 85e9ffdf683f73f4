/*
 * Checks the mock server from outside, over real HTTP: planned faults, the request log, uploads,
 * the served app, live reload, cross-origin headers and postal codes. One server and one small app
 * folder are made before the tests and shared by them, so data, logged requests and planned faults
 * carry over from test to test. A test must therefore use up or cancel its own faults. Only the
 * live reload test starts a second server, on the same folder.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type MockServer, startMockServer } from './server.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'app-'));
  // The settings test matches this markup from its first character to its last, with the settings
  // in place of `{}`.
  await writeFile(join(folder, 'index.html'), '<script id="build" type="application/json">{}</script>');
  await writeFile(join(folder, 'main.js'), 'run();');
  server = await startMockServer({ app: folder, client: 'lotmira' });
});
afterAll(async () => {
  await server.close();
  await rm(folder, { recursive: true });
});

/**
 * Looks up `server` at each call, as it is still undefined when this line runs.
 */
const helena = (route: string) => requestAs(server, 'helena@lotmira.test')(route);

test('only the planned requests fail, in the planned way and number', async () => {
  server.fail({ path: 'users/me', how: 'refuse', status: 500, error: 'SOME_CODE: text', message: 'Texto' });
  // The fault above has no `times` and is gone after one request. This one spoils two lists, and
  // the third request gets the usual total of 143 in its header again.
  server.fail({ path: 'condos/:condo/users', how: 'malformed', body: '[null]', times: 2 });
  expect((await helena('GET condos')).status).toBe(200);
  expect(await helena('GET users/me')).toMatchObject({
    status: 500,
    body: { error: 'SOME_CODE: text', message: 'Texto' },
  });
  expect((await helena('GET users/me')).status).toBe(200);
  const people = `GET condos/${server.data.condos[0]!._id}/users`;
  expect((await helena(people)).body).toEqual([null]);
  expect((await helena(people)).body).toEqual([null]);
  expect((await helena(people)).count).toBe('143');

  // With `Infinity` the fault never runs out: without the cancelling function, `GET users/me`
  // would go on failing after this test.
  const cancelFault = server.fail({ method: 'GET', path: /^users/, how: 'lost', times: Infinity });
  await expect(helena('GET users/me')).rejects.toThrow('fetch failed');
  cancelFault();
  expect((await helena('GET users/me')).status).toBe(200);
});

test('a late reply is the usual one, and a silent server never replies', async () => {
  server.fail({ path: 'users/me', how: 'late', after: 80 });
  const start = performance.now();
  expect((await helena('GET users/me')).status).toBe(200);
  expect(performance.now() - start).toBeGreaterThan(75);

  server.fail({ path: 'users/me', how: 'silent' });
  // Needs no log-in, since a fault is applied before the route is looked up. The signal ends the
  // wait, which would otherwise outlast the test.
  const silent = fetch(`${server.url}/api/v1/users/me`, { signal: AbortSignal.timeout(100) });
  await expect(silent).rejects.toThrow('timeout');
});

test('lists the requests that it received', async () => {
  // Only the value is encoded: its `&` would otherwise start a new parameter. The brackets become
  // a nested object, and the limit stays the string '5'.
  const search = `name[$regex]=${encodeURIComponent('são & "rei"')}&$limit=5`;
  await requestAs(server, 'helena@lotmira.test')(`PUT users/me/notifications/?${search}`, { type: 'CALL' });
  // A request that an earlier test gave up may arrive only now.
  expect(server.requests.filter(({ method }) => method === 'PUT')).toMatchObject([
    {
      method: 'PUT',
      path: 'users/me/notifications',
      version: 1,
      query: { name: { $regex: 'são & "rei"' }, $limit: '5' },
      body: { type: 'CALL' },
    },
  ]);
});

test('stores uploaded files and serves them', async () => {
  const form = new FormData();
  form.append('ata.pdf', new Blob(['%PDF'], { type: 'application/pdf' }), 'ata.pdf');
  // Without a file name, `FormData` calls a blob 'blob', which is the name expected below.
  form.append('file1700000000000', new Blob(['png'], { type: 'image/png' }));
  form.append('folder', 'pasta');
  // `requestAs` would turn the form into JSON; here `fetch` itself sets the multipart type with
  // its boundary.
  const response = await fetch(`${server.url}/api/v1/condos/${server.data.condos[0]!._id}/files/upload`, {
    method: 'POST',
    headers: { authorization: `Basic ${btoa('helena@lotmira.test:lotmira')}` },
    body: form,
  });
  const files = (await response.json()) as { url: string }[];
  expect(files).toMatchObject([
    { name: 'ata.pdf', type: 'application/pdf', format: 'pdf', bytes: 4, thumbnail: '', folder: 'pasta' },
    {
      name: 'blob',
      type: 'image/png',
      format: 'png',
      bytes: 3,
      thumbnail: expect.stringContaining('/media/'),
    },
  ]);
  const stored = await fetch(files[0]!.url);
  expect([stored.headers.get('content-type'), await stored.text()]).toEqual(['application/pdf', '%PDF']);
});

test('serves the app with its settings at every address that is not a file', async () => {
  const page = await fetch(`${server.url}/dashboard/notices?x=1`);
  const { url } = server;
  // The socket address differs from the API's only in its scheme, and the QR code address is the
  // host and port without a scheme.
  const build = {
    client: 'lotmira',
    apiUrl: url,
    socketUrl: url.replace('http', 'ws'),
    cepUrl: url,
    qrCodeUrl: new URL(url).host,
  };
  const [, stamped = ''] = /^<script id="build" type="application\/json">(.*)<\/script>$/.exec(
    await page.text(),
  )!;
  const { websiteUrl, useTermsUrl, privacyPolicyUrl, appDownloadUrl, ...rest } = JSON.parse(stamped);
  expect(rest).toEqual({ ...build, supportEmail: 'suporte@lotmira.test' });
  for (const site of [useTermsUrl, privacyPolicyUrl, `${websiteUrl}/privacidade`, appDownloadUrl]) {
    const shown = await fetch(site.replace('//www.', '//'));
    expect(shown.headers.get('content-type')).toContain('text/html');
    expect(await shown.text()).toContain('<h3>');
  }
  expect(page.headers.get('cache-control')).toBe('no-store');

  const script = await fetch(`${url}/main.js`);
  expect([script.headers.get('content-type'), await script.text()]).toEqual([
    'text/javascript; charset=utf-8',
    'run();',
  ]);
  // In turn: an absent file, a path that leaves the folder once its `%2f` are decoded, a broken
  // percent escape, and an address that cannot be parsed.
  for (const missing of ['/gone.js', '/..%2f..%2fetc%2fhosts.txt', '/%', '//']) {
    expect((await fetch(url + missing)).ok).toBe(false);
  }
});

test('notifies open windows once after each build of the app', async () => {
  const live = await startMockServer({ app: folder, live: true });
  // The app's own page has no script with a `src`, so the one found here was added by the server.
  const [, script] = /<script src="(.+?)"/.exec(await (await fetch(live.url)).text())!;
  expect(await (await fetch(live.url + script)).text()).toContain("new EventSource('/live-reload')");
  const events = (await fetch(`${live.url}/live-reload`))
    .body!.pipeThrough(new TextDecoderStream())
    .getReader();
  // Takes what the server sends on connecting, so that the next read waits for the build. The two
  // files written below must give one message, not two.
  await events.read();
  for (const name of ['a.js', 'b.js']) await writeFile(join(folder, name), '');
  expect((await events.read()).value).toBe('data: built\n\n');
  await live.close();
});

test('an app from another address may use the API and read the totals, but not the files of the app', async () => {
  const origin = 'http://localhost:4200';
  // A preflight carries no log-in and is answered before any route is looked up.
  const { headers, status } = await fetch(`${server.url}/api/v1/users/me`, {
    method: 'OPTIONS',
    headers: { origin },
  });
  expect(status).toBe(204);
  expect(Object.fromEntries(headers)).toMatchObject({
    'access-control-allow-origin': origin,
    'access-control-allow-credentials': 'true',
    'access-control-allow-headers': 'Authorization, Content-Type, Cache-Control, Pragma, Expires',
    'access-control-expose-headers': 'count',
  });
  const app = await fetch(`${server.url}/main.js`, { headers: { origin } });
  expect(app.headers.get('access-control-allow-origin')).toBeNull();
});

test('finds addresses by their postal code', async () => {
  const find = async (code: string) => (await fetch(`${server.url}/ws/${code}/json/`)).json();
  expect(await find('01310100')).toMatchObject({
    logradouro: 'Avenida Paulista',
    uf: 'SP',
    cep: '01310-100',
  });
  expect(await find('99999999')).toEqual({ erro: true });
});
