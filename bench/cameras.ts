// Measures whether the app shows all pictures of a camera, and whether its memory grows meanwhile. To watch each camera for
// ten minutes: node bench/cameras.ts 600
import { type Browser, chromium } from '@playwright/test';
import { startMockServer } from '../mock-server/server.ts';
import { browser as findBrowser } from '../scripts/chromium.ts';
import { printTable } from './print-table.ts';

const CAMERAS = [
  { what: 'H.264, 720p', name: 'Garagem', stream: 'h264', perSecond: 25 },
  { what: 'H.265, 720p, in software', name: 'Garagem', stream: 'h265', perSecond: 25 },
  { what: 'snapshots', name: 'Portaria', stream: '', perSecond: 1000 / 300 },
];

/** The numbers of pictures that were sent, decoded and drawn, and the memory used by objects and buffers. */
export async function watchCameras(browser: Browser, seconds = 20) {
  const rows = [];
  // One after another, so that the cameras don't compete for the processor.
  for (const camera of CAMERAS) rows.push(await watch(browser, camera, seconds));
  return rows;
}

/**
 * The counts are totals since the page was opened, so only the difference between two readings
 * tells what happened in a period.
 */
interface Reading {
  decoded: number;
  drawn: number;
  /** Milliseconds since the page was opened. */
  time: number;
  megabytes: number;
}

async function watch(
  browser: Browser,
  { what, name, stream, perSecond }: (typeof CAMERAS)[number],
  seconds: number,
) {
  const server = await startMockServer({ app: 'www' });
  // Every camera gets the same stream, so whichever one the button opens plays the format under
  // test. This must happen before the page asks for the cameras.
  for (const camera of server.data.cameras) camera['rtspUrl'] = `rtsp://camera/${stream}`;
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, isMobile: true });
  // Runs before the app's own scripts, so the app finds the login in place and calls the replaced
  // methods from its first picture on.
  await page.addInitScript(isH265 => {
    localStorage['notFirstAccess'] = 'true';
    localStorage['authorizationHeader'] = btoa('julia@lotmira.test:lotmira');
    // Claims that the browser can't decode any format, which leaves the app only its decoding in
    // software.
    if (isH265) VideoDecoder.isConfigSupported = async () => ({ supported: false });
    const counts = { decoded: 0, drawn: 0 };
    /** The same method, but each call is counted. */
    const counted = <Method extends (...args: never[]) => void>(method: Method, what: keyof typeof counts) =>
      new Proxy(method, {
        // Passes on `thisArg`, as these methods work only on their own object. The result is
        // dropped, which suits `close` and `drawImage` because they return nothing; a method with
        // a result would lose it here.
        apply(target, thisArg, args) {
          counts[what]++;
          Reflect.apply(target, thisArg, args);
        },
      });
    // Each decoded picture is closed once, whether it was drawn or skipped.
    for (const { prototype } of [VideoFrame, ImageBitmap])
      prototype.close = counted(prototype.close, 'decoded');
    const { prototype } = CanvasRenderingContext2D;
    prototype.drawImage = counted(prototype.drawImage, 'drawn');
    Object.assign(window, { counts });
  }, stream === 'h265');
  await page.goto(`${server.url}/#/cameras`);
  await page.getByRole('button', { name }).click();

  // Starts measuring only when pictures are flowing, so the time to connect doesn't count as lost
  // pictures.
  await page.waitForFunction(() => Reflect.get(window, 'counts').drawn > 10);

  const session = await page.context().newCDPSession(page);
  const readings: Reading[] = [];
  // With 20 seconds the pauses are 0, 10 and 10, which gives readings at the start, halfway and at
  // the end.
  for (const pause of [0, seconds / 2, seconds / 2]) {
    await page.waitForTimeout(pause * 1000);
    // Without this, garbage that merely waits to be collected would look like growth.
    await session.send('HeapProfiler.collectGarbage');
    const { usedSize, backingStorageSize, embedderHeapUsedSize } = await session.send('Runtime.getHeapUsage');
    // Takes the counts and the clock in one call inside the page, so they belong to the same
    // moment however long the collection took.
    const counts = await page.evaluate((): Omit<Reading, 'megabytes'> => ({
      ...Reflect.get(window, 'counts'),
      time: performance.now(),
    }));
    readings.push({ ...counts, megabytes: (usedSize + backingStorageSize + embedderHeapUsedSize) / 1e6 });
  }
  await page.close();
  await server.close();
  const [start, halfway, end] = readings as [Reading, Reading, Reading];
  // The pictures sent are calculated, not counted: 20.4 seconds between the first and last
  // readings at 25 a second make 510. Snapshots come every 300 ms, so the same time makes 68.
  return {
    what,
    'pictures sent': Math.round(((end.time - start.time) / 1000) * perSecond),
    decoded: end.decoded - start.decoded,
    drawn: end.drawn - start.drawn,
    'MB at the start': start.megabytes,
    'MB halfway': halfway.megabytes,
    'MB at the end': end.megabytes,
  };
}

if (import.meta.main) {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  printTable(await watchCameras(browser, Number(process.argv[2] ?? 20)));
  await browser.close();
}
