// Opens pages from the dashboard and closes them again: for `every-page.spec.ts` and the benchmark of the memory.
import type { Locator, Page } from '@playwright/test';

const OVERLAYS = ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)';

/** The topmost overlay or, without one, the current page. */
export const onTop = (page: Page) =>
  page.locator(`ion-nav > .ion-page:not(.ion-page-hidden), ${OVERLAYS}`).last();

/** The tiles that open a page. The others log out, open other apps or raise an alarm. */
export async function pageTiles(page: Page): Promise<Locator[]> {
  const tiles = page.locator('page-dashboard .tiles button');
  // The last sections are drawn a moment after the first.
  await tiles.filter({ hasText: 'Sair' }).waitFor();
  return tiles.filter({ hasNotText: /Sair|Compartilhar|Promoções|Pânico/ }).all();
}

/** Taps a tile or a search result. Answers the page or the alert that it opens, once that has loaded. */
export async function openEntry(page: Page, entry: Locator): Promise<Locator> {
  await entry.click();
  const opened = onTop(page);
  await opened.locator('h1, .alert-title').first().waitFor();
  await opened
    .locator('state-row.busy, .placeholder:empty')
    .filter({ visible: true })
    .first()
    .waitFor({ state: 'hidden' });
  return opened;
}

/** Closes all pages and overlays above the dashboard, with their own buttons. */
export async function closeAll(page: Page) {
  const layers = page.locator(`ion-nav > .ion-page, ${OVERLAYS}`);
  for (let open = await layers.count(); open > 1; open--) {
    await onTop(page)
      .locator('page-bar, [footer], .alert-button-group')
      .getByRole('button', { name: /^(Voltar|Fechar|Ok)$/i })
      .click();
    await layers.nth(open - 1).waitFor({ state: 'detached' });
  }
}
