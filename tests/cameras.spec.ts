import type { Page } from '@playwright/test';
import { type App, expect, type MockServer, test } from './app';
import { putAway, tap } from './steps';

const cameraNamed = ({ data }: MockServer, name: string) =>
  data.cameras.find(camera => camera['name'] === name)!;
const errorCard = (page: Page) => page.getByText('Não foi possível obter a imagem da câmera...');

async function watch(app: App, name: string) {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'cameras' });
  await tap(page, name);
  return page;
}

/** The colour of the picture's top left corner, and a checksum that changes when the picture does. */
const readPicture = (page: Page) =>
  page.locator('canvas:visible, video').evaluate((element: HTMLCanvasElement | HTMLVideoElement) => {
    const copy = new OffscreenCanvas(64, 36).getContext('2d')!;
    copy.drawImage(element, 0, 0, 64, 36);
    const { data } = copy.getImageData(0, 0, 64, 36);
    return { corner: [...data.slice(0, 3)], sum: data.reduce((sum, byte, index) => sum + byte * index, 0) };
  });

/** The colour of each demo picture's top left corner. */
const CORNERS = { Portaria: [191, 223, 240], Garagem: [195, 198, 201], Piscina: [106, 160, 95] };

async function expectMoving(page: Page, scene: keyof typeof CORNERS) {
  await expect(page.locator('camera-frame .screen')).toBeVisible();
  await expect(page.getByLabel('Carregando...')).toBeHidden({ timeout: 20_000 });
  for (let change = 0; change < 3; change++) {
    const before = await readPicture(page);
    await expect.poll(async () => (await readPicture(page)).sum).not.toBe(before.sum);
  }
  const { corner } = await readPicture(page);
  expect(Math.max(...corner.map((byte, index) => Math.abs(byte - CORNERS[scene][index]!)))).toBeLessThan(20);
}

/** The horizontal position of the garage's blue car in each frame of two seconds, from 0 to 319. */
const trackCar = (page: Page) =>
  page.locator('canvas:visible').evaluate(async (canvas: HTMLCanvasElement) => {
    const strip = new OffscreenCanvas(320, 1).getContext('2d', { willReadFrequently: true })!;
    const positions: number[] = [];
    for (const end = performance.now() + 2000; performance.now() < end;) {
      await new Promise(requestAnimationFrame);
      strip.drawImage(canvas, 0, canvas.height * 0.74, canvas.width, 1, 0, 0, 320, 1);
      const { data } = strip.getImageData(0, 0, 320, 1);
      const isBlue = (_: unknown, x: number) => data[4 * x + 2]! > data[4 * x]! + 60;
      positions.push(Array.from({ length: 320 }).findLastIndex(isBlue));
    }
    return positions;
  });

test('a resident watches each kind of camera; the player is loaded only for the live stream', async ({
  app,
  page,
  server,
}) => {
  const code: Promise<string>[] = [];
  page.on('response', reply => reply.url().endsWith('.js') && code.push(reply.text()));
  const hasPlayer = async () => (await Promise.all(code)).some(text => text.includes('DESCRIBE'));

  await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Cameras');
  for (const name of ['Portaria', 'Piscina', 'Garagem'] as const) {
    expect(await hasPlayer()).toBe(false);
    await tap(page, name);
    await expectMoving(page, name);
    await tap(page, 'Voltar');
  }
  expect(await hasPlayer()).toBe(true);
  await expect.poll(() => server.cameras.connections).toBe(0);
  expect(server.cameras.asked.filter(asked => !asked.startsWith('/'))).toEqual([
    'DESCRIBE',
    'DESCRIBE',
    'SETUP',
    'PLAY',
    'TEARDOWN',
  ]);
});

test('H.265 plays on a phone without a decoder for it, in a worker that ends with the page', async ({
  app,
  page,
  server,
}) => {
  cameraNamed(server, 'Garagem')['rtspUrl'] = 'rtsp://camera/h265';
  await page.addInitScript(() => (VideoDecoder.isConfigSupported = async () => ({ supported: false })));
  await watch(app, 'Garagem');
  await expectMoving(page, 'Garagem');
  expect(page.workers()).toHaveLength(1);

  // The camera sends every other frame late, but the car must never jump back. A large step back is its next round.
  const positions = await trackCar(page);
  expect(new Set(positions).size).toBeGreaterThan(10);
  const steps = positions.slice(1).map((position, index) => position - positions[index]!);
  expect(steps.filter(step => step < 0 && step > -160)).toEqual([]);
  // The camera sends the wide picture squeezed.
  const { width, height } = (await page.locator('canvas').boundingBox())!;
  expect(width / height).toBeCloseTo(16 / 9, 1);

  await tap(page, 'Voltar');
  await expect.poll(() => page.workers()).toEqual([]);
});

test('MJPEG plays', async ({ app, server }) => {
  cameraNamed(server, 'Garagem')['rtspUrl'] = 'rtsp://camera/mjpeg';
  await expectMoving(await watch(app, 'Garagem'), 'Portaria');
});

test('HLS plays where the video element does not support it; a retry fetches its address again', async ({
  app,
  page,
  server,
}) => {
  await page.addInitScript(() => (HTMLMediaElement.prototype.canPlayType = () => ''));
  server.fail({ path: /cameras\/.*\/url/, how: 'refuse' });
  await watch(app, 'Piscina');
  await expect(errorCard(page)).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expectMoving(page, 'Piscina');
  await expect(page.locator('video')).toHaveAttribute('src', /^blob:/);
});

test('HLS plays also when the video element fails to play it', async ({ app, page }) => {
  await page.route('**/*.m3u8', route => route.fulfill({ body: 'no playlist' }), { times: 1 });
  await watch(app, 'Piscina');
  await expectMoving(page, 'Piscina');
  await expect(page.locator('video')).toHaveAttribute('src', /^blob:/);
});

for (const name of ['Portaria', 'Piscina', 'Garagem'] as const) {
  test(`${name} stops while the app is in the background, and when its page closes`, async ({
    app,
    page,
    server,
  }) => {
    await page.clock.install();
    await watch(app, name);
    const expectStopped = async () => {
      await expect(page.locator('canvas, video')).toHaveCount(0);
      await expect.poll(() => server.cameras.connections).toBe(0);
      const requests: string[] = [];
      page.on('request', request => request.url().includes('/cameras/') && requests.push(request.url()));
      await page.clock.runFor(10_000);
      expect(requests).toEqual([]);
    };
    await expectMoving(page, name);
    await putAway(page, true);
    await expectStopped();
    await putAway(page, false);
    await expectMoving(page, name);
    await tap(page, 'Voltar');
    await expectStopped();
  });

  for (const trouble of ['garbage', 'truncated', 'silent'] as const) {
    test(`${name} shows an error (${trouble}), and plays after a retry`, async ({ app, page, server }) => {
      await page.clock.install();
      server.cameras.trouble = trouble;
      await watch(app, name);
      await expect.poll(() => server.cameras.asked).not.toEqual([]);
      await expect(async () => {
        await page.clock.fastForward(10_000);
        expect(await errorCard(page).isVisible()).toBe(true);
      }).toPass();
      await expect.poll(() => server.cameras.connections).toBe(0);
      server.cameras.trouble = undefined;
      await tap(page, 'Tentar novamente');
      await expectMoving(page, name);
    });
  }
}

test('a stream that breaks is tried again only once', async ({ app, server }) => {
  const page = await watch(app, 'Garagem');
  await expectMoving(page, 'Garagem');
  let sockets = 0;
  page.on('websocket', () => sockets++);
  server.cameras.trouble = 'off';
  await expect(errorCard(page)).toBeVisible();
  expect(sockets).toBe(1);
});

for (const [name, fields, logged] of [
  ['Garagem', { password: 'senha-errada' }, 'Stream: 401'],
  ['Garagem', { rtspUrl: 'rtsp://admin:senha-errada@camera/outro' }, 'Stream: 404'],
  ['Garagem', { host: 'não é um endereço', port: 'x' }, 'Stream: CONNECTION'],
  ['Portaria', { password: 'senha-errada' }, 'Attempt 11: 401'],
] as const) {
  test(`${name} with ${JSON.stringify(fields)} fails, and the console shows only "${logged}"`, async ({
    app,
    page,
    server,
  }) => {
    Object.assign(cameraNamed(server, name), fields);
    const logs: string[] = [];
    page.on('console', message => message.args().length && logs.push(message.text()));
    page.on('pageerror', error => logs.push(String(error)));
    await watch(app, name);
    await expect(errorCard(page)).toBeVisible({ timeout: 20_000 });
    expect(logs).toContain(logged);
    expect(logs.filter(log => !/^(Stream|Snapshots|Attempt \d+): [\w ]+$/.test(log))).toEqual([]);
  });
}

test('the list of cameras fails, loads and is empty; a camera with plain RTSP shows only its name', async ({
  app,
  server,
}) => {
  server.fail({ path: 'condos/:condo/cameras', how: 'refuse' });
  cameraNamed(server, 'Portaria')['protocol'] = 'RTSP';
  const page = await app.open({ as: 'julia@lotmira.test', at: 'cameras' });
  await expect(page.getByText('Não foi possível obter os dados das câmeras...')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await tap(page, 'Portaria');
  await expect(page.getByRole('heading', { name: 'Portaria', level: 1 })).toBeVisible();
  await expect(page.locator('camera-frame')).toHaveCount(0);

  server.data.cameras.length = 0;
  await page.reload();
  await expect(page.getByText('Não há câmeras cadastradas')).toBeVisible();
});
