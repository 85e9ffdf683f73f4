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

/** The colour at the top left of what is on the screen, and a sum of all the rest. */
const look = (page: Page) =>
  page.locator('canvas:visible, video').evaluate((screen: HTMLCanvasElement | HTMLVideoElement) => {
    const copy = new OffscreenCanvas(64, 36).getContext('2d')!;
    copy.drawImage(screen, 0, 0, 64, 36);
    const { data } = copy.getImageData(0, 0, 64, 36);
    return { corner: [...data.slice(0, 3)], sum: data.reduce((sum, byte, place) => sum + byte * place, 0) };
  });

const CORNERS = { Portaria: [191, 223, 240], Garagem: [195, 198, 201], Piscina: [106, 160, 95] };

async function expectMoving(page: Page, scene: keyof typeof CORNERS) {
  await expect(page.locator('camera-frame .screen')).toBeVisible();
  await expect(page.getByLabel('Carregando...')).toBeHidden({ timeout: 20_000 });
  for (let change = 0; change < 3; change++) {
    const before = await look(page);
    await expect.poll(async () => (await look(page)).sum).not.toBe(before.sum);
  }
  const { corner } = await look(page);
  expect(Math.max(...corner.map((byte, place) => Math.abs(byte - CORNERS[scene][place]!)))).toBeLessThan(20);
}

/** Where the front of the garage's car stands in each picture of two seconds, from 0 to 319. */
const filmCar = (page: Page) =>
  page.locator('canvas:visible').evaluate(async (screen: HTMLCanvasElement) => {
    const strip = new OffscreenCanvas(320, 1).getContext('2d', { willReadFrequently: true })!;
    const fronts: number[] = [];
    for (const end = performance.now() + 2000; performance.now() < end;) {
      await new Promise(requestAnimationFrame);
      strip.drawImage(screen, 0, screen.height * 0.74, screen.width, 1, 0, 0, 320, 1);
      const { data } = strip.getImageData(0, 0, 320, 1);
      const isBlue = (_: unknown, place: number) => data[4 * place + 2]! > data[4 * place]! + 60;
      fronts.push(Array.from({ length: 320 }).findLastIndex(isBlue));
    }
    return fronts;
  });

test('a resident watches each kind of camera; the player comes only with the stream', async ({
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

test('H.265 plays on a phone without a decoder for it, which is let go afterwards', async ({
  app,
  page,
  server,
}) => {
  cameraNamed(server, 'Garagem')['rtspUrl'] = 'rtsp://camera/h265';
  await page.addInitScript(() => (VideoDecoder.isConfigSupported = async () => ({ supported: false })));
  await watch(app, 'Garagem');
  await expectMoving(page, 'Garagem');
  expect(page.workers()).toHaveLength(1);

  // Recorders send every other picture late, and a wide scene squeezed.
  const fronts = await filmCar(page);
  expect(new Set(fronts).size).toBeGreaterThan(10);
  const steps = fronts.slice(1).map((front, place) => front - fronts[place]!);
  expect(steps.filter(step => step < 0 && step > -160)).toEqual([]);
  const { width, height } = (await page.locator('canvas').boundingBox())!;
  expect(width / height).toBeCloseTo(16 / 9, 1);

  await tap(page, 'Voltar');
  await expect.poll(() => page.workers()).toEqual([]);
});

test('MJPEG plays', async ({ app, server }) => {
  cameraNamed(server, 'Garagem')['rtspUrl'] = 'rtsp://camera/mjpeg';
  await expectMoving(await watch(app, 'Garagem'), 'Portaria');
});

test('HLS plays where the video element does not know it; its address is asked for again after a failure', async ({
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

test('HLS plays also where the video element gives up on it', async ({ app, page }) => {
  await page.route('**/*.m3u8', route => route.fulfill({ body: 'no playlist' }), { times: 1 });
  await watch(app, 'Piscina');
  await expectMoving(page, 'Piscina');
  await expect(page.locator('video')).toHaveAttribute('src', /^blob:/);
});

for (const name of ['Portaria', 'Piscina', 'Garagem'] as const) {
  test(`${name} rests while the app is put away, and ends when it is left`, async ({ app, page, server }) => {
    await page.clock.install();
    await watch(app, name);
    const expectRest = async () => {
      await expect(page.locator('canvas, video')).toHaveCount(0);
      await expect.poll(() => server.cameras.connections).toBe(0);
      const asked: string[] = [];
      page.on('request', request => request.url().includes('/cameras/') && asked.push(request.url()));
      await page.clock.runFor(10_000);
      expect(asked).toEqual([]);
    };
    await expectMoving(page, name);
    await putAway(page, true);
    await expectRest();
    await putAway(page, false);
    await expectMoving(page, name);
    await tap(page, 'Voltar');
    await expectRest();
  });

  for (const trouble of ['garbage', 'truncated', 'silent'] as const) {
    test(`${name}, ${trouble}: the error card, and a new try plays`, async ({ app, page, server }) => {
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

test('a stream that breaks is tried once more, and no more', async ({ app, server }) => {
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
  test(`${name} with ${JSON.stringify(fields)} fails, and the console learns only "${logged}"`, async ({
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

test('the list fails, is empty, and a camera of plain RTSP shows only its name', async ({ app, server }) => {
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
