// Measures how much slower lists are with thousands of records.
import type { Browser } from '@playwright/test';
import { type MockServer, startMockServer } from '../mock-server/server.ts';
import { median } from './median.ts';
import { openAs } from './phone.ts';

const RUNS = 5;

interface List {
  /** The address of the page that has a button for the list, and the button's name. */
  readonly at: string;
  readonly button: string;
  /** A selector for something that only the list's rows have. */
  readonly row: string;
  /** The number of records for the long list. */
  readonly many: number;
  /** Replaces the records of the list by so many copies of one. */
  fill(server: MockServer, count: number): void;
}

const LISTS: readonly List[] = [
  {
    at: 'financial',
    button: 'Transações',
    row: 'money-amount',
    many: 3000,
    fill({ data, add }, count) {
      const sample = data.financeTransactions.splice(0)[0]!;
      const date = new Date().toISOString();
      for (let made = 0; made < count; made++)
        add('financeTransactions', { ...sample, _id: sample._id + made, date });
    },
  },
  {
    at: 'dashboard',
    button: 'Veículos',
    row: 'unit-line',
    many: 5000,
    fill({ data, add }, count) {
      const sample = data.vehicles.splice(0)[0]!;
      for (let made = 0; made < count; made++)
        add('vehicles', { ...sample, _id: sample._id + made, plate: `ABC${1000 + made}` });
    },
  },
];

/** Compares each list of two hundred with one of thousands, on a slow phone. */
export async function compareLists(browser: Browser, few = 200) {
  const rows = [];
  for (const list of LISTS) {
    const shortRuns: Awaited<ReturnType<typeof browse>>[] = [];
    const longRuns: typeof shortRuns = [];
    // In turns, so that other work on the machine slows both alike.
    for (let run = 0; run < RUNS; run++) {
      shortRuns.push(await browse(browser, list, few));
      longRuns.push(await browse(browser, list, list.many));
    }
    for (const what of ['to open', 'a frame while scrolling', 'the longest frame'] as const) {
      rows.push({
        what: `${list.button} (${few} and ${list.many}): ms ${what}`,
        short: median(shortRuns.map(run => run[what])),
        long: median(longRuns.map(run => run[what])),
      });
    }
  }
  return rows;
}

async function browse(browser: Browser, list: List, count: number) {
  const server = await startMockServer({ app: 'www' });
  list.fill(server, count);
  const page = await openAs(browser, server, 'helena', list.at);
  const entry = page.getByRole('button', { name: list.button });
  await entry.waitFor();
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const tapped = performance.now();
  await entry.dispatchEvent('click');
  await page.locator(list.row).first().waitFor();
  const opened = performance.now() - tapped;
  const frames = await page.locator('ion-content').last().evaluate(scroll);
  await page.close();
  await server.close();
  return {
    'to open': opened,
    'a frame while scrolling': median(frames),
    'the longest frame': Math.max(...frames),
  };
}

/** Scrolls fast for three seconds, and returns the milliseconds of each frame. */
async function scroll(content: HTMLElement & { getScrollElement(): Promise<HTMLElement> }) {
  const scroller = await content.getScrollElement();
  const times = [await new Promise(requestAnimationFrame)];
  while (times.length <= 180) {
    scroller.scrollTop += 50;
    times.push(await new Promise(requestAnimationFrame));
  }
  return times.slice(1).map((time, index) => time - times[index]!);
}
