// Compares the app with a bare page of the same toolkit, in one run on one machine.
import { spawnSync } from 'node:child_process';
import { gzipSync } from 'node:zlib';
import { chromium, type Page } from '@playwright/test';
import { browser as findBrowser } from '../scripts/chromium.ts';
import { startService } from '../service/server.ts';

const RUNS = 9;

for (const args of [['build'], ['build', 'bare']]) {
  if (spawnSync('ng', args, { stdio: ['ignore', 'ignore', 'inherit'] }).status) process.exit(1);
}

const browser = await chromium.launch({ executablePath: findBrowser() });
const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

interface Measured {
  download: number;
  usable: number;
  tap: number;
}

/** Opens a page on a fresh phone and taps through to the next one. */
async function measure(folder: string, button: string, next: string): Promise<Measured> {
  const service = await startService({ app: folder });
  const context = await browser.newContext(phone);
  const page = await context.newPage();
  await page.addInitScript(() => (localStorage['notFirstAccess'] = 'true'));
  let download = 0;
  const bodies: Promise<void>[] = [];
  page.on('response', response => {
    if (!response.url().startsWith(service.url) || response.url().includes('/api/')) return;
    bodies.push(response.body().then(body => void (download += gzipSync(body).length)));
  });
  const opened = performance.now();
  await page.goto(service.url);
  await page.getByRole('button', { name: button }).click({ trial: true });
  const usable = performance.now() - opened;
  await Promise.all(bodies);
  const atLogin = download;
  const tap = await timeToNext(page, button, next);
  await context.close();
  await service.close();
  return { download: atLogin / 1000, usable, tap };
}

/** From the tap to the frame in which the next page's content stands in the document. */
function timeToNext(page: Page, button: string, next: string): Promise<number> {
  return page.evaluate(
    ([name, text]) =>
      new Promise<number>(resolve => {
        const target = [...document.querySelectorAll<HTMLElement>('ion-button')].find(
          one => one.textContent?.trim() === name,
        )!;
        const tapped = performance.now();
        const look = () =>
          document.body.innerText.includes(text)
            ? resolve(performance.now() - tapped)
            : requestAnimationFrame(look);
        target.click();
        look();
      }),
    [button, next] as const,
  );
}

const median = (values: number[]) => values.toSorted((one, other) => one - other)[values.length >> 1]!;

const app: Measured[] = [];
const bare: Measured[] = [];
for (let run = 0; run < RUNS; run++) {
  // In turns, so that whatever else the machine does hits both alike.
  app.push(await measure('www', 'Cadastrar', 'Confirmar senha'));
  bare.push(await measure('.angular/bare', 'Next', 'Next page'));
}

const rows = {
  download: 'kB until usable, compressed',
  usable: 'ms until usable',
  tap: 'ms from tap to content',
};
console.table(
  Object.entries(rows).map(([key, what]) => {
    const [ours, theirs] = [app, bare].map(all => median(all.map(one => one[key as keyof Measured]))) as [
      number,
      number,
    ];
    return { what, app: ours.toFixed(1), bare: theirs.toFixed(1), ratio: (ours / theirs).toFixed(2) };
  }),
);

/** Opens and closes one page again and again; what is left afterwards should not grow. */
async function memory() {
  const service = await startService({ app: 'www' });
  const page = await browser.newPage(phone);
  await page.addInitScript(() => {
    localStorage['notFirstAccess'] = 'true';
    localStorage['authorizationHeader'] ??= btoa('helena@lotmira.test:lotmira');
  });
  await page.goto(`${service.url}/?ionic:animated=false#/about`);
  const session = await page.context().newCDPSession(page);
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage');
    const { usedSize } = await session.send('Runtime.getHeapUsage');
    return usedSize / 1e6;
  };
  await page.goto(`${service.url}/?ionic:animated=false#/dashboard`);
  await page.waitForURL(/dashboard$/);
  const readings: string[] = [];
  for (let opened = 0; opened <= 200; opened++) {
    if (opened % 50 === 0) readings.push(`${opened}: ${(await heap()).toFixed(1)} MB`);
    await page.getByRole('button', { name: 'Configurações' }).first().click();
    await page.waitForURL(/settings$/);
    await page.goBack();
    await page.waitForURL(/dashboard$/);
  }
  await service.close();
  return readings;
}

console.log('Memory after opening and closing a page:', (await memory()).join(', '));
await browser.close();
