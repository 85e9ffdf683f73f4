// Measures whether closed pages leave anything in memory.
import type { Browser, Locator } from '@playwright/test';
import { startMockServer } from '../mock-server/server.ts';
import { closeAll, openEntry, pageTiles } from '../tests/dashboard-walk.ts';
import { openAs } from './phone.ts';

/** Opens and closes every page of the manager's dashboard again and again. The first round also downloads their code. */
export async function memoryByRound(browser: Browser, rounds = 10) {
  const server = await startMockServer({ app: 'www', client: 'lotmira' });
  const page = await openAs(browser, server, 'helena');
  const session = await page.context().newCDPSession(page);
  async function reading(round: number) {
    await session.send('HeapProfiler.collectGarbage');
    const { usedSize } = await session.send('Runtime.getHeapUsage');
    const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters');
    return {
      after: `${round} × ${tiles.size} pages`,
      MB: usedSize / 1e6,
      nodes,
      listeners: jsEventListeners,
    };
  }

  /** One tile for each page, by the page's element name: several tiles may open the same page. */
  const tiles = new Map<string, Locator>();
  for (const tile of await pageTiles(page)) {
    const opened = await openEntry(page, tile);
    tiles.set(await opened.evaluate(({ localName }) => localName), tile);
    await closeAll(page);
  }
  const readings = [await reading(1)];
  for (let round = 2; round <= rounds; round++) {
    for (const tile of tiles.values()) {
      await openEntry(page, tile);
      await closeAll(page);
    }
    readings.push(await reading(round));
  }
  await page.close();
  await server.close();
  return readings;
}
