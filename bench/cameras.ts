// Whether watching a camera keeps up and stays flat in memory. `node bench/cameras.ts 600` watches each for ten minutes.
import { type Browser, chromium } from '@playwright/test';
import { startMockServer } from '../mock-server/server.ts';
import { browser as findBrowser } from '../scripts/chromium.ts';

const CAMERAS = [
  { what: 'H.264, 720p', name: 'Garagem', stream: 'h264', perSecond: 25 },
  { what: 'H.265, 720p, in software', name: 'Garagem', stream: 'h265', perSecond: 25 },
  { what: 'snapshots', name: 'Portaria', stream: '', perSecond: 1000 / 300 },
];

/** Pictures decoded and drawn against pictures sent, and megabytes of heap and buffers at the start, halfway and at the end. */
export async function watchCameras(browser: Browser, seconds = 20) {
  const rows = [];
  for (const camera of CAMERAS) rows.push(await watch(browser, camera, seconds));
  return rows;
}

async function watch(
  browser: Browser,
  { what, name, stream, perSecond }: (typeof CAMERAS)[number],
  seconds: number,
) {
  const server = await startMockServer({ app: 'www' });
  for (const camera of server.data.cameras) camera['rtspUrl'] = `rtsp://camera/${stream}`;
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, isMobile: true });
  await page.addInitScript(isH265 => {
    localStorage['notFirstAccess'] = 'true';
    localStorage['authorizationHeader'] = btoa('julia@lotmira.test:lotmira');
    if (isH265) VideoDecoder.isConfigSupported = async () => ({ supported: false });
    const counts = { decoded: 0, drawn: 0 };
    const counted = <Method extends (...given: never[]) => void>(method: Method, what: keyof typeof counts) =>
      new Proxy(method, { apply: (...call) => void (counts[what]++, Reflect.apply(...call)) });
    // Each picture is closed once, whether it was drawn or overtaken.
    for (const { prototype } of [VideoFrame, ImageBitmap])
      prototype.close = counted(prototype.close, 'decoded');
    const { prototype } = CanvasRenderingContext2D;
    prototype.drawImage = counted(prototype.drawImage, 'drawn');
    Object.assign(window, { counts });
  }, stream === 'h265');
  await page.goto(`${server.url}/#/cameras`);
  await page.getByRole('button', { name }).click();
  // The app's own policy runs no script that comes as text.
  await page.waitForFunction(() => Reflect.get(window, 'counts').drawn > 10);

  const session = await page.context().newCDPSession(page);
  const readings = [];
  for (const pause of [0, seconds / 2, seconds / 2]) {
    await page.waitForTimeout(pause * 1000);
    await session.send('HeapProfiler.collectGarbage');
    const { usedSize, backingStorageSize, embedderHeapUsedSize } = await session.send('Runtime.getHeapUsage');
    const counts = await page.evaluate<Record<'decoded' | 'drawn' | 'time', number>>(
      '({ ...counts, time: performance.now() })',
    );
    readings.push({ ...counts, size: (usedSize + backingStorageSize + embedderHeapUsedSize) / 1e6 });
  }
  await page.close();
  await server.close();
  const first = readings[0]!;
  const last = readings[2]!;
  return {
    what,
    'pictures sent': Math.round(((last.time - first.time) / 1000) * perSecond),
    decoded: last.decoded - first.decoded,
    drawn: last.drawn - first.drawn,
    MB: readings.map(({ size }) => size.toFixed(1)).join(', '),
  };
}

if (import.meta.main) {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  console.table(await watchCameras(browser, Number(process.argv[2] ?? 20)));
  await browser.close();
}
