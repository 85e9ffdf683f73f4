/*
 * Exercises the dialog for choosing units in both of its forms, with radio buttons for a single
 * unit and with checkboxes for several. The first test fills the list with many units to check
 * loading, gradual rendering and search. The second carries a choice over to another opening of
 * the dialog.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { field, tap } from './steps';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('one unit is found among a thousand', async ({ app, server }) => {
  const condo = server.data.condos[0]!._id;
  // Adds 940 units, 1000D to 1939D, to those of the demo data.
  for (let number = 1000; number < 1940; number++)
    server.add('residences', { condo, type: 'APARTMENT', identification: `${number}D` });
  // Added last but expected first: units are sorted by number, whereas a plain text order would
  // put '1000D' before '9'.
  server.add('residences', { condo, type: 'APARTMENT', identification: '9' });
  // Nine refusals outlast the app's own retries. `repair` then ends the fault, whatever is left of
  // it.
  const repair = server.fail({ path: 'condos/:condo/residences', how: 'refuse', times: 9 });
  const page = await app.open({ as: 'helena@lotmira.test', at: 'privates' });
  await tap(page, 'Filtros');
  await field(page, 'Selecionar unidade...').click();
  const picker = page.locator('residence-picker-modal');
  const units = picker.getByRole('radio');
  const search = picker.getByRole('searchbox', { name: 'Unidade' });

  await expect(picker).toContainText('Não foi possível recuperar as(os) unidades, clique no botão abaixo');
  repair();
  await tap(picker, 'Tentar novamente');
  await expect(units).toHaveCount(30);
  await expect(picker.locator('item-row').first()).toHaveText(/^\s*9\s*Nenhum Condômino/);
  await tap(picker, 'Selecionar');
  await expect(page.locator('ion-toast')).toHaveText('Selecione uma unidade');
  // Reaching the last rendered row adds the next 20 rows to the first 30.
  await units.last().scrollIntoViewIfNeeded();
  await expect(units).toHaveCount(50);

  await search.fill('1939E');
  await expect(picker).toContainText('Filtrando...');
  await expect(units).toHaveCount(0);
  await expect(picker).toContainText('Nenhum(a) unidade foi encontrada(o) por esta busca');
  await search.fill('*');
  // All units match, but only the first rows are rendered until the user scrolls.
  await expect(units).toHaveCount(30);
  await search.fill(' ');
  await expect(units).toHaveCount(30);
  // The lower-case letter must find '1939D', while '1939E' above found nothing.
  await search.fill('1939d');
  await expect(units).toHaveCount(1);
  await units.press('Space');
  await tap(picker, 'Selecionar');
  await expect(field(page, 'Selecionar unidade...')).toHaveValue('1939D');
});

test('several units can be selected; those already chosen are not listed again', async ({ app }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'private.occurrence' });
  const picker = page.locator('residence-picker-modal');
  await tap(page, 'Unidade');
  for (const name of ['101A', '101C', '101B']) await picker.getByRole('checkbox', { name }).check();
  await picker.getByRole('checkbox', { name: '101C' }).uncheck();
  await tap(picker, 'Selecionar');
  await expect(button(page, 'Remover 101A')).toBeVisible();
  await expect(button(page, 'Remover 101B')).toBeVisible();
  await expect(button(page, 'Remover 101C')).toHaveCount(0);

  await tap(page, 'Unidade');
  // The text fits 101A, 101B and 101C, but the first two are already chosen, so one checkbox is
  // left.
  await picker.getByRole('searchbox').fill('101');
  await expect(picker.getByRole('checkbox')).toHaveCount(1);
  // Closing without a selection must keep the earlier choice.
  await tap(picker, 'Fechar');
  await expect(picker).toHaveCount(0);
  await expect(button(page, 'Remover 101A')).toBeVisible();
});
