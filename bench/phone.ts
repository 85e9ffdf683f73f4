import type { Browser } from '@playwright/test';
import type { MockServer } from '../mock-server/server.ts';

export const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** A phone on which a demo person is logged in, at a page's address and without transitions. */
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
