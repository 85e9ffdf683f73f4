import type { Page } from '@playwright/test';
import { expect, type MockServer } from './app';
import { field, personOf, row, tap } from './steps';

export const ADMIN = 'rogerio@lotmira.test';
export const RESIDENT = 'julia@lotmira.test';
export const PICTURE = 'src/assets/img/pdf-icon.png';
export const ACCOUNTS = 'condos/:condo/checking-accounts';
export const TRANSACTIONS = 'condos/:condo/finance-transactions';

/** An hour, in UTC, of a day of March 2024; its midnight in São Paulo unless told. */
export const march = (day: number, hour = 3) => new Date(Date.UTC(2024, 2, day, hour)).toISOString();

/** Books without a transaction, on 15 March 2024 unless told, with accounts of these names and initial balances. */
export async function books(page: Page, server: MockServer, accounts: Record<string, number>, day = 15) {
  await page.clock.setSystemTime(march(day, 15));
  server.data.checkingAccounts.length = server.data.financeTransactions.length = 0;
  const own = { condo: server.data.condos[0]!._id, createdBy: personOf(server, 'helena')._id };
  const ids = Object.entries(accounts).map(
    ([name, initialBalance]) =>
      server.add('checkingAccounts', { ...own, name, initialBalance, type: 'CHECKING' })._id,
  );
  const usual = {
    checkingAccount: ids[0],
    direction: 'OUT',
    paid: true,
    date: march(10),
    description: 'Conta',
  };
  const book = (category: string, value: number, more: object = {}) =>
    server.add('financeTransactions', { ...own, ...usual, category, value, ...more });
  return { ids, book };
}

/** Ticks or unticks these in the dialog that is open, and confirms. */
export async function tick(page: Page, ...names: string[]) {
  const dialog = page.getByRole('alertdialog');
  for (const name of names) await dialog.getByText(name, { exact: true }).click();
  await tap(dialog, 'Ok');
  await expect(dialog).toBeHidden();
}

/** Taps a row, and then one of the things it offers. */
export async function act(page: Page, text: string, action: string) {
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

/** Taps the button of a form, and waits until that is gone. */
export async function save(page: Page, button = 'Salvar') {
  await tap(page, button);
  await expect(page.locator('ion-modal')).toHaveCount(0);
}
