import type { Browser } from '@playwright/test';
import type { MockServer } from '../mock-server/server.ts';

export const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** Opens the app at the address of a page, with a demo person logged in and without page transitions. */
export async function openAs(browser: Browser, server: MockServer, who: string, at = 'dashboard') {
  const page = await browser.newPage(phone);
  await page.addInitScript(
    credential => {
      localStorage['notFirstAccess'] = 'true';
      localStorage['authorizationHeader'] ??= credential;
    },
    btoa(`${who}@lotmira.test:lotmira`),
  );
  await page.goto(`${server.url}/?ionic:animated=false#/${at}`);
  return page;
}
