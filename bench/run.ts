// Compares the app with a minimal page of the same frameworks (bench/bare), and measures the app's heavier parts.
import { chromium, type Response } from '@playwright/test';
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
import { printTable } from './print-table.ts';

const RUNS = 9;

for (const args of [
  ['build', '--stats-json'],
  ['build', 'bare'],
]) {
  if (spawnSync('ng', args, { stdio: ['ignore', 'ignore', 'inherit'] }).status) process.exit(1);
}

const browser = await chromium.launch({ executablePath: findBrowser() });

interface Subject {
  /** The folder of the build. */
  folder: string;
  /** The button that makes the first page usable. */
  firstButton: string;
  /** A button that opens another page, and that page's title. */
  button: string;
  nextTitle: string;
  /** The e-mail of the person who is logged in when the button is tapped. */
  as?: string;
}

/** The milliseconds and the compressed kilobytes until the first page can be used, on a phone that has nothing cached. */
async function measureOpening({ folder, firstButton }: Subject) {
  const server = await startMockServer({ app: folder });
  const context = await browser.newContext(phone);
  const page = await context.newPage();
  await page.addInitScript(() => (localStorage['notFirstAccess'] = 'true'));
  const received: Promise<Buffer>[] = [];
  const collect = (response: Response) => {
    if (!response.url().includes('/api/')) received.push(response.body());
  };
  page.on('response', collect);
  const start = performance.now();
  await page.goto(server.url, { waitUntil: 'commit' });
  await page.getByRole('button', { name: firstButton }).click({ trial: true });
  const time = performance.now() - start;
  // A response that arrives while the page closes has no body to read.
  page.off('response', collect);
  const bodies = await Promise.all(received);
  await context.close();
  await server.close();
  return { time, size: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1000 };
}

/** The milliseconds from a tap to the first frame with the next page's title, whose code has been loaded before. */
async function measureTap({ folder, button, nextTitle, as }: Subject) {
  const server = await startMockServer({ app: folder });
  const page = await browser.newPage(phone);
  await page.addInitScript(
    credential => {
      localStorage['notFirstAccess'] = 'true';
      if (credential && !sessionStorage['prepared']) localStorage['authorizationHeader'] = credential;
      sessionStorage['prepared'] = true;
    },
    as && btoa(`${as}:lotmira`),
  );
  await page.goto(server.url);
  const open = () =>
    page.getByRole('button', { name: button, exact: true }).evaluate(
      (target: HTMLElement, title) =>
        new Promise<number>(resolve => {
          const tapped = performance.now();
          const checkTitle = () => {
            const headings = [...document.querySelectorAll('ion-title, h1')];
            const isOpen = headings.some(heading => heading.textContent?.trim() === title);
            if (isOpen) resolve(performance.now() - tapped);
            else requestAnimationFrame(checkTitle);
          };
          target.click();
          checkTitle();
        }),
      nextTitle,
    );
  // Loads the next page's code, and isn't measured.
  await open();
  await page.waitForTimeout(1000);
  await page.locator('ion-nav').evaluate((nav: HTMLElement & { pop(): Promise<boolean> }) => nav.pop());
  const time = await open();
  await page.close();
  await server.close();
  return time;
}

const app: Subject = {
  folder: 'www',
  firstButton: 'Entrar',
  button: 'Configurações',
  nextTitle: 'Configurações',
  as: 'helena@lotmira.test',
};
const bare: Subject = { folder: '.angular/bare', firstButton: 'Next', button: 'Next', nextTitle: 'Next' };

async function measure(subject: Subject) {
  const { time, size } = await measureOpening(subject);
  return {
    'kB until usable, compressed': size,
    'ms until usable': time,
    'ms from a tap to the next page': await measureTap(subject),
  };
}
type Measurements = Awaited<ReturnType<typeof measure>>;

const appRuns: Measurements[] = [];
const bareRuns: Measurements[] = [];
for (let run = 0; run < RUNS; run++) {
  // In turns, so that other work on the machine slows both alike.
  appRuns.push(await measure(app));
  bareRuns.push(await measure(bare));
}
printTable(
  (Object.keys(appRuns[0]!) as (keyof Measurements)[]).map(what => {
    const ofApp = median(appRuns.map(run => run[what]));
    const ofBare = median(bareRuns.map(run => run[what]));
    return { what, app: ofApp, bare: ofBare, ratio: ofApp / ofBare };
  }),
);

const { largest, verdict } = pageSizes();
printTable(largest);
console.log(verdict);

printTable(await compareDashboards(browser));
printTable(await compareLists(browser));
printTable(await compareConversations(browser));
printTable(await watchCameras(browser));
printTable(await memoryByRound(browser));
await browser.close();
