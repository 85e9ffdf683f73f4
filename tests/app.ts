import { test as base, type Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { type MockServer, startMockServer } from '../mock-server/server.ts';

export { expect } from '@playwright/test';
export type { MockServer };

export interface OpenOptions {
  /** The e-mail of the demo person who is logged in. Without one, the log-in page opens. */
  as?: string;
  /** The page to open, by its part of the address. */
  at?: string;
  /** Open the app as on a phone where it was never used before. */
  fresh?: boolean;
  /** Show page transitions. They are off by default, which makes the tests faster. */
  animated?: boolean;
  /** Use Ionic's styles for iOS (`ios`) or Android (`md`). */
  mode?: 'ios' | 'md';
  /** Open the app on another person's phone: a page of another browser context. */
  on?: Page;
}

export interface App {
  open(options?: OpenOptions): Promise<Page>;
}

interface Fixtures {
  /** The client whose app is tested: test.use({ client: 'lotmira' }). */
  client: string;
  /** This test's own mock server, with its own data. */
  server: MockServer;
  app: App;
}

/** Android's own font: its weights, and the file of each. */
const ROBOTO = { '100 400': 'Regular', '500 900': 'Medium' };
const robotoFiles = Object.entries(ROBOTO).map(([weight, file]) => ({
  weight,
  data: readFileSync(`node_modules/pdfmake/fonts/Roboto/Roboto-${file}.ttf`, 'base64'),
}));

/** Shows all text in Roboto, because each machine has other fonts, in which words are wider or narrower than on a phone. */
function showInRoboto(files: typeof robotoFiles) {
  for (const { weight, data } of files) {
    const letters = atob(data);
    const bytes = new Uint8Array(letters.length);
    // Ten times as fast as Uint8Array.from, for every page that a test opens.
    for (let index = 0; index < letters.length; index++) bytes[index] = letters.charCodeAt(index);
    document.fonts.add(new FontFace('Roboto', bytes, { weight }));
  }
  const styles = new CSSStyleSheet();
  // In Ionic's styles for iOS, a Mac's own font would come first.
  styles.replaceSync('html { --ion-default-font: Roboto, sans-serif !important }');
  document.adoptedStyleSheets.push(styles);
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
        await on.addInitScript(showInRoboto, robotoFiles);
        await on.addInitScript(
          ([credential, wasUsedBefore]) => {
            if (sessionStorage['prepared']) return;
            sessionStorage['prepared'] = true;
            if (wasUsedBefore) localStorage['notFirstAccess'] = 'true';
            // An early version of the app stored it here. Today's app moves it to the secure store.
            if (credential) localStorage['authorizationHeader'] = credential;
          },
          [as ? btoa(`${as}:lotmira`) : '', !fresh] as const,
        );
        const settings = new URLSearchParams({
          'ionic:animated': String(animated),
          ...(mode && { 'ionic:mode': mode }),
        });
        // As a person does, wait before each step until no page or dialog is opening or closing. The next button could still be
        // found on the page that is being left, and a key would be ignored.
        await on.addLocatorHandler(on.locator('.tap-guard'), async () => undefined);
        await on.goto(`${server.url}/?${settings}#/${at}`);
        return on;
      },
    });
    // Otherwise they would keep running during the later tests of this worker.
    for (const phone of otherPhones) await phone.context().close();
  },
});
