import type { Page } from '@playwright/test';
import { expect, type MockServer } from './app';
import { field, personOf, row, tap } from './steps';

export const ADMIN = 'rogerio@lotmira.test';
export const RESIDENT = 'julia@lotmira.test';
export const PICTURE = 'src/assets/img/pdf-icon.png';
export const ACCOUNTS = 'condos/:condo/checking-accounts';
export const TRANSACTIONS = 'condos/:condo/finance-transactions';

/** A time in March 2024 as the service stores it. Without an hour (UTC) it is midnight in São Paulo. */
export const march = (day: number, hour = 3) => new Date(Date.UTC(2024, 2, day, hour)).toISOString();

/**
 * Replaces the demo accounts and transactions by accounts with these names and initial balances, and sets the clock to a day
 * in March 2024. `ids` are the accounts' identifiers; `book` adds a transaction to the first account.
 */
export async function seedAccounts(
  page: Page,
  server: MockServer,
  accounts: Record<string, number>,
  day = 15,
) {
  await page.clock.setSystemTime(march(day, 15));
  server.data.checkingAccounts.length = server.data.financeTransactions.length = 0;
  const own = { condo: server.data.condos[0]!._id, createdBy: personOf(server, 'helena')._id };
  const ids = Object.entries(accounts).map(
    ([name, initialBalance]) =>
      server.add('checkingAccounts', { ...own, name, initialBalance, type: 'CHECKING' })._id,
  );
  const defaults = {
    checkingAccount: ids[0],
    direction: 'OUT',
    paid: true,
    date: march(10),
    description: 'Conta',
  };
  const book = (category: string, value: number, more: object = {}) =>
    server.add('financeTransactions', { ...own, ...defaults, category, value, ...more });
  return { ids, book };
}

/** Selects or deselects these options in the open dialog, and confirms it. */
export async function tick(page: Page, ...names: string[]) {
  const dialog = page.getByRole('alertdialog');
  for (const name of names) await dialog.getByText(name, { exact: true }).click();
  await tap(dialog, 'Ok');
  await expect(dialog).toBeHidden();
}

/** Taps a row, and then one of the actions that it offers. */
export async function tapRowAction(page: Page, text: string, action: string) {
  await row(page, text).getByRole('button').first().click();
  await tap(page, action);
}

export async function fillTransaction(page: Page, digits: string, category: string, description: string) {
  await field(page, 'Categoria').click();
  await tap(page.locator('custom-params-picker-page'), category);
  await expect(field(page, 'Categoria')).toHaveValue(category);
  await field(page, 'Descrição').fill(description);
  await field(page, 'Valor*').pressSequentially(digits);
}

/** Taps a button of the open form, and waits until the form has closed. */
export async function submitForm(page: Page, button = 'Salvar') {
  await tap(page, button);
  await expect(page.locator('ion-modal')).toHaveCount(0);
}
