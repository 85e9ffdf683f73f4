// What unread notifications cost the screen that people see most.
import type { Browser } from '@playwright/test';
import { type MockServer, startMockServer } from '../mock-server/server.ts';
import { median } from './median.ts';
import { phone } from './phone.ts';

const RUNS = 7;
const PERSON = 'helena@lotmira.test';

export interface Opening {
  /** Milliseconds from the start of the app until a tile can be tapped. */
  open: number;
  /** From that tap until its page is there; the notifications arrive meanwhile. */
  tap: number;
}

/** Compares a person who has read everything with one who has thousands unread, on a slow phone. */
export async function compareDashboards(browser: Browser, unread = 5000, app = 'www') {
  const none = await personWith(browser, app, 0);
  const many = await personWith(browser, app, unread);
  const runs: { none: Opening; many: Opening }[] = [];
  for (let run = 0; run < RUNS; run++) {
    // In turns, so that whatever else the machine does hits both alike.
    runs.push({ none: await none.open(), many: await many.open() });
  }
  await Promise.all([none.leave(), many.leave()]);
  return (['open', 'tap'] as const).map(what => {
    const [few, lots] = (['none', 'many'] as const).map(whose => median(runs.map(run => run[whose][what])));
    return {
      what: `dashboard: ms to ${what}`,
      none: few!,
      [`${unread} unread`]: lots!,
      ratio: lots! / few!,
    };
  });
}

async function personWith(browser: Browser, app: string, unread: number) {
  const server = await startMockServer({ app });
  fill(server, unread);
  /** Gathered once: the service shares this machine, and its work is none of the phone's. */
  const replies = new Map<string, Buffer>();

  async function open(): Promise<Opening> {
    const context = await browser.newContext(phone);
    await context.route(/users\/me\/notifications/, async route => {
      const address = route.request().url();
      const body = replies.get(address) ?? (await (await route.fetch()).body());
      replies.set(address, body);
      await route.fulfill({ body, contentType: 'application/json' });
    });
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await page.addInitScript(
      credential => {
        localStorage['notFirstAccess'] = 'true';
        localStorage['authorizationHeader'] ??= credential;
      },
      btoa(`${PERSON}:lotmira`),
    );

    const start = performance.now();
    await page.goto(`${server.url}/?ionic:animated=false`);
    const tile = page.getByRole('button', { name: 'Criar aviso' });
    await tile.click({ trial: true });
    const opened = performance.now();
    await tile.click();
    await page.waitForURL(/#\/advice\.occurrence$/);
    const tapped = performance.now();
    await context.unrouteAll({ behavior: 'ignoreErrors' });
    await context.close();
    return { open: opened - start, tap: tapped - opened };
  }

  await open();
  return { open, leave: server.close };
}

/** News of every kind that the dashboard counts. */
function fill({ data, add }: MockServer, unread: number) {
  const user = data.users.find(({ email }) => email === PERSON)!._id;
  const condo = data.condos[0]!._id;
  const occurrences = data.occurrences.filter(one => one.condo === condo);
  data.notifications.length = 0;
  for (let index = 0; index < unread; index++) {
    const createdBy = data.users[index % data.users.length]!._id;
    const occurrence = occurrences[index % occurrences.length]!._id;
    const news = index % 5 ? { type: 'OCCURRENCE-NEW', occurrence } : { type: 'USER-NEW-CONDO-REQUESTER' };
    add('notifications', {
      user,
      condo,
      createdBy,
      heading: 'Novidade',
      message: `Número ${index}`,
      ...news,
    });
  }
}
