import { test as base, type Page } from '@playwright/test';
import { type MockServer, startMockServer } from '../mock-server/server.ts';

export { expect } from '@playwright/test';
export type { MockServer };

export interface OpenOptions {
  /** E-mail of a demo person who is logged in already; without one the login page opens. */
  as?: string;
  /** A page's address segment. */
  at?: string;
  /** The app has never been opened on this phone. */
  fresh?: boolean;
  /** With the page transitions that people see; most tests go without. */
  animated?: boolean;
  /** The look of the other platform. */
  mode?: 'ios' | 'md';
  /** Somebody else's phone: a page of a browser context of its own. */
  on?: Page;
}

export interface App {
  open(options?: OpenOptions): Promise<Page>;
}

interface Fixtures {
  /** The build variant of this test's app: test.use({ client: 'lotmira' }). */
  client: string;
  /** This test's own service, with its own data. */
  server: MockServer;
  app: App;
}

export const test = base.extend<Fixtures>({
  client: ['verdanil', { option: true }],

  server: async ({ client }, use) => {
    const server = await startMockServer({ app: process.env['APP'] ?? 'www', client });
    await use(server);
    await server.close();
  },

  app: async ({ page, server }, use) => {
    const otherPhones = new Set<Page>();
    await use({
      async open({ as, at = '', fresh = false, animated = false, mode, on = page }: OpenOptions = {}) {
        if (on.context() !== page.context()) otherPhones.add(on);
        await on.addInitScript(
          ([credential, seen]) => {
            if (sessionStorage['prepared']) return;
            sessionStorage['prepared'] = true;
            if (seen) localStorage['notFirstAccess'] = 'true';
            // Where an early version kept it; the app moves it to its safe place.
            if (credential) localStorage['authorizationHeader'] = credential;
          },
          [as ? btoa(`${as}:lotmira`) : '', !fresh] as const,
        );
        const settings = new URLSearchParams({
          'ionic:animated': String(animated),
          ...(mode && { 'ionic:mode': mode }),
        });
        await on.goto(`${server.url}/?${settings}#/${at}`);
        return on;
      },
    });
    // Left open, they would run on beside all later tests of this worker.
    for (const phone of otherPhones) await phone.context().close();
  },
});
