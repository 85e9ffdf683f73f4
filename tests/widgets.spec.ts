/*
 * Tests single widgets by what a person sees and by the result they hand over. Most tests use the
 * bare page that widget-page opens, where an element with the role status shows the value a widget
 * has delivered. The last two use appTest and the whole app, because the picker of units needs a
 * server with units behind it.
 */
import type { Locator, Page } from '@playwright/test';
import decodeQR from 'qr/decode.js';
import { expect, test as appTest } from './app';
import { padOf, sign } from './signature';
import { readAlert, tap } from './steps';
import { test } from './widget-page';

/**
 * The name must match exactly: '5 de dezembro de 2024' is also a part of '25 de dezembro de 2024',
 * and a looser search would find both days.
 */
const button = (on: Page | Locator, name: string) => on.getByRole('button', { name, exact: true });

test('the calendar offers the days of its window, month by month', async ({ page }) => {
  const chosen = page.getByRole('status');
  await expect(page.getByRole('heading', { name: 'Dezembro 2024' })).toBeVisible();
  await expect(button(page, 'Mês anterior')).toBeDisabled();
  // Three days that cannot be chosen: the 4th lies just before the first open day, the 10th is
  // marked as reserved, and the 25th is closed too.
  for (const closed of ['4 de dezembro', '10 de dezembro', '25 de dezembro'])
    await expect(button(page, `${closed} de 2024`)).toBeDisabled();
  await expect(button(page, '10 de dezembro de 2024')).toHaveClass(/reserved/);

  const first = button(page, '5 de dezembro de 2024');
  await first.press('Enter');
  await expect(chosen).toHaveText('05/12/2024, 00:00:00');
  await expect(first).toHaveAttribute('aria-pressed', 'true');

  // A day of the next month, tapped in December, only turns the page. It is not handed over: the
  // status keeps 5 December, although that day is no longer marked as pressed.
  await tap(page, '1 de janeiro de 2025');
  await expect(page.getByRole('heading', { name: 'Janeiro 2025' })).toBeVisible();
  await tap(page, 'Mês anterior');
  await expect(first).toHaveAttribute('aria-pressed', 'false');
  await expect(chosen).toHaveText('05/12/2024, 00:00:00');

  await tap(page, 'Próximo mês');
  await tap(page, 'Próximo mês');
  await expect(page.getByRole('heading', { name: 'Fevereiro 2025' })).toBeVisible();
  await expect(button(page, 'Próximo mês')).toBeDisabled();
  await tap(page, '10 de fevereiro de 2025');
  await expect(chosen).toHaveText('10/02/2025, 00:00:00');
  await expect(button(page, '12 de fevereiro de 2025')).toBeDisabled();
});

/** Reads a picture as a scanner would. */
async function scan(picture: Locator) {
  // Runs in the page, where the drawing is. The size is taken from the bitmap, not from the
  // layout, so a picture that is shown smaller is still read at its full resolution.
  const { width, height, dark } = await picture.evaluate(
    async (drawn: HTMLCanvasElement | HTMLImageElement) => {
      const { width, height } = await createImageBitmap(drawn);
      const pen = new OffscreenCanvas(width, height).getContext('2d')!;
      pen.drawImage(drawn, 0, 0);
      const { data } = pen.getImageData(0, 0, width, height);
      // As text, which travels fast.
      return { width, height, dark: Array.from(data, shade => (shade < 128 ? 1 : 0)).join('') };
    },
  );
  // Turns the text back into four bytes per pixel, now pure black or white: a shade of 30 was sent
  // as 1 and becomes 0, a shade of 200 was sent as 0 and becomes 255.
  return decodeQR({ width, height, data: Uint8Array.from(dark, bit => (bit === '1' ? 0 : 255)) });
}

test('a QR code follows its text, fits the screen, and outlives a text that makes none', async ({ page }) => {
  const codes = page.getByRole('img', { name: 'QR Code' }).locator('img, canvas');
  const text = 'Portão da garagem, 66f0c1de9a3b:302A:1735689600';
  await page.getByLabel('Texto').fill(text);
  // More than the screen has.
  await expect(codes.first()).toHaveJSProperty('naturalWidth', 430);
  // An empty text makes no code, and 5000 letters are more than a QR code can hold. After both,
  // the two drawings must still carry the last usable text.
  for (const unusable of ['', 'x'.repeat(5000)]) await page.getByLabel('Texto').fill(unusable);
  await expect(codes).toHaveCount(2);
  for (const code of await codes.all()) {
    expect(await scan(code)).toBe(text);
    const { x, width, height } = (await code.boundingBox())!;
    // Inside the left edge, inside the right edge and square. Comparing all three at once shows
    // each of them when the test fails.
    expect([x >= 0, x + width <= 390, width]).toEqual([true, true, height]);
  }
});

test('a signature is handed over once there is one; turning the phone starts it anew', async ({ page }) => {
  // Tries to save an empty pad and closes the alert. It is called for a fresh pad, after clearing,
  // and after turning the phone.
  const refused = async () => {
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toContain('Sua assinatura não pode ser vazia.');
  };
  await tap(page, 'Assinar');
  await expect(padOf(page)).toHaveCSS('width', '375px');
  await refused();
  await sign(page);
  await tap(page, 'Limpar');
  await refused();
  await sign(page);
  await page.setViewportSize({ width: 844, height: 390 });
  // The pad stays 15 pixels narrower than the screen: 390 gives 375 and 844 gives 829. Waiting for
  // the new width ensures that the turn has taken effect before the pad is tried.
  await expect(padOf(page)).toHaveCSS('width', '829px');
  await refused();
  await sign(page);
  await tap(page, 'Salvar');
  await expect(page.getByRole('status')).toHaveText('Assinado');
  const kept = page.getByAltText('Assinatura guardada');
  await expect(kept).toHaveAttribute('src', /^data:image\/png;base64,/);

  await tap(page, 'Assinar');
  await sign(page);
  // Closing discards the new drawing, and the widget then reports no signature, although one had
  // been saved before.
  await tap(page, 'Fechar');
  await expect(page.getByRole('status')).toHaveText('Sem assinatura');
});

test('files are handed over by a button that is not shown', async ({ page }) => {
  // Not awaited here, since the chooser opens only after the tap. The same promise is awaited
  // twice below and gives the same chooser both times.
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Arquivos');
  expect((await chooser).isMultiple()).toBe(true);
  await (await chooser).setFiles(['README.md', 'package.json']);
  await expect(page.getByRole('status')).toHaveText('README.md, package.json');
});

test('a menu offers what applies, and acts once it is gone', async ({ page }) => {
  await tap(page, 'Menu');
  const menu = page.locator('ion-popover');
  await expect(menu.locator('ion-item')).toHaveText(['Editar', 'Nada']);
  await tap(menu, 'Nada');
  await expect(menu).toHaveCount(0);
  await tap(page, 'Menu');
  await tap(menu, 'Editar');
  await expect(page.getByRole('alertdialog')).toContainText('Editando');
  await expect(menu).toHaveCount(0);
});

appTest('one unit is found among a thousand', async ({ app, service }) => {
  const condo = service.data.condos[0]!._id;
  // Adds the 940 units 1000D to 1939D, before the app is opened.
  for (let number = 1000; number < 1940; number++)
    service.add('residences', { condo, type: 'APARTMENT', identification: `${number}D` });
  service.add('residences', { condo, type: 'APARTMENT', identification: '9' });
  // Nine refusals outlast any repeated requests of the app. Calling repair() ends them early, so
  // that the retry succeeds.
  const repair = service.fail({ path: 'condos/:condo/residences', how: 'refuse', times: 9 });
  const page = await app.open({ as: 'helena@lotmira.test', at: 'privates' });
  await tap(page, 'Filtros');
  await tap(page, 'Selecionar unidade...');
  const picker = page.locator('residence-picker-modal');
  const units = picker.getByRole('radio');
  const search = picker.getByRole('searchbox', { name: 'Unidade' });

  await expect(picker).toContainText('Não foi possível recuperar as(os) unidades, clique no botão abaixo');
  repair();
  await tap(picker, 'Tentar novamente');
  await expect(units).toHaveCount(30);
  // '9' comes before '1000D' only if units are ordered by number; as plain text it would come
  // after it.
  await expect(picker.locator('item-row').first()).toHaveText(/^\s*9\s*Nenhum Condômino/);
  await tap(picker, 'Selecionar');
  await expect(page.locator('ion-toast')).toHaveText('Selecione uma unidade');
  await units.last().scrollIntoViewIfNeeded();
  // Rows are drawn in portions: 30 at first and 20 more when the last one is scrolled into view.
  await expect(units).toHaveCount(50);

  // No unit has this name, although 1939D differs by just one letter. The old rows must go, not
  // stay under the new search.
  await search.fill('1939E');
  await expect(picker).toContainText('Filtrando...');
  await expect(units).toHaveCount(0);
  await expect(picker).toContainText('Nenhum(a) unidade foi encontrada(o) por esta busca');
  await search.fill('*');
  // All are found, and drawn as the person scrolls.
  await expect(units).toHaveCount(30);
  await search.fill(' ');
  await expect(units).toHaveCount(30);
  await search.fill('1939d');
  await expect(units).toHaveCount(1);
  await units.press('Space');
  await tap(picker, 'Selecionar');
  await expect(button(page, '1939D Remover')).toBeVisible();
});

appTest('several units are ticked; those already chosen are not offered again', async ({ app }) => {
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
  await picker.getByRole('searchbox').fill('101');
  // Of the units that '101' finds, 101A and 101B are already chosen, so a single one is left to
  // offer. Closing the picker then keeps the earlier choice.
  await expect(picker.getByRole('checkbox')).toHaveCount(1);
  await tap(picker, 'Fechar');
  await expect(picker).toHaveCount(0);
  await expect(button(page, 'Remover 101A')).toBeVisible();
});
