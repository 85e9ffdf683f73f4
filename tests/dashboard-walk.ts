// From the dashboard to a page and back: for the test that opens them all, and for the benchmark of memory.
import type { Locator, Page } from '@playwright/test';

const OVERLAYS = ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)';

/** The topmost dialog, else the page on top of the stack. */
export const onTop = (page: Page) =>
  page.locator(`ion-nav > .ion-page:not(.ion-page-hidden), ${OVERLAYS}`).last();

/** The tiles that open a page. The others leave the app or call for help. */
export async function pageTiles(page: Page): Promise<Locator[]> {
  const tiles = page.locator('page-dashboard .tiles button');
  // The last sections are drawn a moment after the first.
  await tiles.filter({ hasText: 'Sair' }).waitFor();
  return tiles.filter({ hasNotText: /Sair|Compartilhar|Promoções|Pânico/ }).all();
}

/** Taps, and gives the page or the alert that opens once it has loaded what it shows. */
export async function enter(page: Page, entry: Locator): Promise<Locator> {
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

/** By the buttons that a person would take, until the dashboard is alone again. */
export async function leave(page: Page) {
  const layers = page.locator(`ion-nav > .ion-page, ${OVERLAYS}`);
  for (let open = await layers.count(); open > 1; open--) {
    await onTop(page)
      .locator('page-bar, [footer], .alert-button-group')
      .getByRole('button', { name: /^(Voltar|Fechar|Ok)$/i })
      .click();
    await layers.nth(open - 1).waitFor({ state: 'detached' });
  }
}
