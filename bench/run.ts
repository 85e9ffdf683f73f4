// Compares the app with a bare page of the same framework, in one run on one machine.
import { chromium } from '@playwright/test';
import { spawnSync } from 'node:child_process';
import { gzipSync } from 'node:zlib';
import { startMockServer } from '../mock-server/server.ts';
import { browser as findBrowser } from '../scripts/chromium.ts';
import { watchCameras } from './cameras.ts';
import { compareConversations } from './chat.ts';
import { compareDashboards } from './dashboard.ts';
import { compareLists } from './long-lists.ts';
import { median } from './median.ts';
import { memoryByRound } from './memory.ts';
import { pageSizes } from './page-sizes.ts';
import { phone } from './phone.ts';

const RUNS = 9;

for (const args of [
  ['build', '--stats-json'],
  ['build', 'bare'],
]) {
  if (spawnSync('ng', args, { stdio: ['ignore', 'ignore', 'inherit'] }).status) process.exit(1);
}

const browser = await chromium.launch({ executablePath: findBrowser() });

interface Place {
  /** Folder of the build. */
  app: string;
  /** What a person needs to see before the first page is of use. */
  first: string;
  /** Opens the next page, whose title is `next`. */
  button: string;
  next: string;
  /** Already logged in as. */
  as?: string;
}

/** Milliseconds and compressed kilobytes until a fresh phone shows the first page, ready to be used. */
async function opening({ app, first }: Place) {
  const server = await startMockServer({ app });
  const context = await browser.newContext(phone);
  const page = await context.newPage();
  await page.addInitScript(() => (localStorage['notFirstAccess'] = 'true'));
  const received: Promise<Buffer>[] = [];
  page.on('response', response => {
    if (!response.url().includes('/api/')) received.push(response.body());
  });
  const opened = performance.now();
  await page.goto(server.url, { waitUntil: 'commit' });
  await page.getByRole('button', { name: first }).click({ trial: true });
  const time = performance.now() - opened;
  const bodies = await Promise.all(received);
  await context.close();
  await server.close();
  return { time, size: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1000 };
}

/** Milliseconds from a tap to the first frame with the next page's title, its code already on the phone. */
async function tapping({ app, button, next, as }: Place) {
  const server = await startMockServer({ app });
  const page = await browser.newPage(phone);
  await page.addInitScript(
    credential => {
      localStorage['notFirstAccess'] = 'true';
      if (credential && !sessionStorage['known']) localStorage['authorizationHeader'] = credential;
      sessionStorage['known'] = true;
    },
    as && btoa(`${as}:lotmira`),
  );
  await page.goto(server.url);
  const open = () =>
    page.getByRole('button', { name: button, exact: true }).evaluate(
      (target: HTMLElement, title) =>
        new Promise<number>(resolve => {
          const tapped = performance.now();
          const look = () => {
            const titles = [...document.querySelectorAll('ion-title, h1')].map(one =>
              one.textContent?.trim(),
            );
            if (titles.includes(title)) resolve(performance.now() - tapped);
            else requestAnimationFrame(look);
          };
          target.click();
          look();
        }),
      next,
    );
  await open();
  await page.waitForTimeout(1000);
  await page.locator('ion-nav').evaluate((nav: HTMLElement & { pop(): Promise<boolean> }) => nav.pop());
  const time = await open();
  await page.close();
  await server.close();
  return time;
}

const app: Place = {
  app: 'www',
  first: 'Entrar',
  button: 'Configurações',
  next: 'Configurações',
  as: 'helena@lotmira.test',
};
const bare: Place = { app: '.angular/bare', first: 'Next', button: 'Next', next: 'Next' };

const measured: Record<string, [ours: number[], theirs: number[]]> = {
  'kB until usable, compressed': [[], []],
  'ms until usable': [[], []],
  'ms from a tap to the next page': [[], []],
};
for (let run = 0; run < RUNS; run++) {
  // In turns, so that whatever else the machine does hits both alike.
  for (const [side, place] of [app, bare].entries()) {
    const { time, size } = await opening(place);
    const values = [size, time, await tapping(place)];
    Object.values(measured).forEach((sides, row) => sides[side]!.push(values[row]!));
  }
}
console.table(
  Object.entries(measured).map(([what, sides]) => {
    const [ours, theirs] = sides.map(median) as [number, number];
    return { what, app: ours.toFixed(0), bare: theirs.toFixed(0), ratio: (ours / theirs).toFixed(2) };
  }),
);

const { largest, verdict } = pageSizes();
console.table(largest);
console.log(verdict);

console.table(await compareDashboards(browser));
console.table(await compareLists(browser));
console.table(await compareConversations(browser));
console.table(await watchCameras(browser));
console.table(await memoryByRound(browser));
await browser.close();
