// Measures how much unread notifications slow the dashboard down.
import type { Browser } from '@playwright/test';
import { type MockServer, startMockServer } from '../mock-server/server.ts';
import { median } from './median.ts';
import { phone } from './phone.ts';

const RUNS = 7;
const PERSON = 'helena@lotmira.test';

interface Times {
  /** Milliseconds from the start of the app until a tile can be tapped. */
  open: number;
  /** Milliseconds from that tap until the tile's page is open. The notifications arrive meanwhile. */
  tap: number;
}

/** Compares a person who has read everything with one who has thousands unread, on a slow phone. */
export async function compareDashboards(browser: Browser, unread = 5000, app = 'www') {
  const personWithNone = await personWith(browser, app, 0);
  const personWithMany = await personWith(browser, app, unread);
  const withNone: Times[] = [];
  const withMany: Times[] = [];
  for (let run = 0; run < RUNS; run++) {
    // In turns, so that other work on the machine slows both alike.
    withNone.push(await personWithNone.open());
    withMany.push(await personWithMany.open());
  }
  await Promise.all([personWithNone.close(), personWithMany.close()]);
  return (['open', 'tap'] as const).map(what => {
    const none = median(withNone.map(times => times[what]));
    const many = median(withMany.map(times => times[what]));
    return { what: `dashboard: ms to ${what}`, none, [`${unread} unread`]: many, ratio: many / none };
  });
}

async function personWith(browser: Browser, app: string, unread: number) {
  const server = await startMockServer({ app });
  replaceNotifications(server, unread);
  // The notifications are requested from the mock server only once: its work on this machine must not be measured.
  const replies = new Map<string, Buffer>();

  async function open(): Promise<Times> {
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

  // Fetches the replies, and isn't measured.
  await open();
  return { open, close: server.close };
}

/** Gives the person so many unread notifications, of several types that the dashboard counts. */
function replaceNotifications({ data, add }: MockServer, unread: number) {
  const user = data.users.find(({ email }) => email === PERSON)!._id;
  const condo = data.condos[0]!._id;
  const occurrences = data.occurrences.filter(occurrence => occurrence.condo === condo);
  data.notifications.length = 0;
  for (let index = 0; index < unread; index++) {
    const createdBy = data.users[index % data.users.length]!._id;
    const occurrence = occurrences[index % occurrences.length]!._id;
    const subject = index % 5 ? { type: 'OCCURRENCE-NEW', occurrence } : { type: 'USER-NEW-CONDO-REQUESTER' };
    add('notifications', {
      user,
      condo,
      createdBy,
      heading: 'Novidade',
      message: `Número ${index}`,
      ...subject,
    });
  }
}
