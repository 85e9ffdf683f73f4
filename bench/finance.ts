// What a busy month costs the list of transactions.
import type { Browser } from '@playwright/test';
import { startService } from '../service/server.ts';

/**
 * Odd, so that the sorted runs have one in the middle: with 5, `RUNS >> 1` is index 2.
 */
const RUNS = 5;

/** Compares a month of a hundred transactions with one of thousands, on a slow phone. */
export async function compareMonths(browser: Browser, many = 3000) {
  // Each run is a pair, the small month first and the large one second. The sides 0 and 1 below
  // rely on that order.
  const runs: Awaited<ReturnType<typeof browse>>[][] = [];
  // In turns, so that whatever else the machine does hits both alike.
  for (let run = 0; run < RUNS; run++) runs.push([await browse(browser, 100), await browse(browser, many)]);
  return (['to open', 'a frame while scrolling', 'the longest frame'] as const).map(what => {
    const [few, lots] = [0, 1].map(
      side => runs.map(run => run[side]![what]).sort((a, b) => a - b)[RUNS >> 1]!,
    );
    return { what: `transactions: ms ${what}`, 100: Math.round(few!), [many]: Math.round(lots!) };
  });
}

async function browse(browser: Browser, count: number) {
  const service = await startService({ app: 'www' });
  // Empties the list and keeps its first record as the model for all copies, so the month holds
  // exactly `count` transactions.
  const sample = service.data.financeTransactions.splice(0)[0]!;
  // All copies are dated now, so they fall in the current month. The number added to `_id` keeps
  // them distinct.
  const date = new Date().toISOString();
  for (let made = 0; made < count; made++)
    service.add('financeTransactions', { ...sample, _id: sample._id + made, date });
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
  });
  await page.addInitScript(() => {
    localStorage['notFirstAccess'] = 'true';
    localStorage['authorizationHeader'] ??= btoa('helena@lotmira.test:lotmira');
  });
  await page.goto(`${service.url}/?ionic:animated=false#/financial`);
  const entry = page.getByRole('button', { name: 'Transações' });
  await entry.waitFor();
  // Slows the processor to a quarter only once the button is there, so that starting the app
  // doesn't take four times as long.
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const tapped = performance.now();
  // Sends the event directly: a normal `click` would first wait for the button to be stable and
  // scroll it into view, and that would count as opening time.
  await entry.dispatchEvent('click');
  await page.locator('money-amount').first().waitFor();
  const opened = performance.now() - tapped;
  // Playwright sends the source of `scroll` to the page, so that function can't use anything else
  // from this module.
  const frames = await page.locator('page-finance-transactions ion-content').evaluate(scroll);
  await page.close();
  await service.close();
  // Sorted by length, the middle frame is the typical one and the last is the longest.
  frames.sort((a, b) => a - b);
  return {
    'to open': opened,
    'a frame while scrolling': frames[frames.length >> 1]!,
    'the longest frame': frames.at(-1)!,
  };
}

/** Three seconds of a quick finger: the length of each frame. */
async function scroll(content: HTMLElement & { getScrollElement(): Promise<HTMLElement> }) {
  const scroller = await content.getScrollElement();
  const times = [await new Promise(requestAnimationFrame)];
  // Collects 181 timestamps for 180 frames, which is three seconds at 60 frames a second.
  while (times.length <= 180) {
    scroller.scrollTop += 50;
    times.push(await new Promise(requestAnimationFrame));
  }
  // After `slice(1)`, `place` points at the timestamp before `time`: 0, 16, 50 become 16 and 34.
  return times.slice(1).map((time, place) => time - times[place]!);
}
