/*
 * Drives a booking calendar, a locker's QR code, a signature pad and an option menu in the
 * browser, against a mock server. Where a test needs special data, it changes the server's data
 * before it opens the app, because the page shows what it loads from there. It then acts as a user
 * would, and checks what is on screen and, for signatures, what was uploaded.
 */
import type { Locator, Page } from '@playwright/test';
import decodeQR from 'qr/decode.js';
import { expect, test } from './app';
import { addGateOccurrence } from './gate-steps';
import { padOf, sign } from './signature';
import { card, readAlert, tap } from './steps';

/**
 * Without the exact match, "5 de dezembro de 2024" would also find the buttons of the 15th and the
 * 25th.
 */
const button = (on: Page | Locator, name: string) => on.getByRole('button', { name, exact: true });

test('the calendar offers only the days that can be booked, month by month', async ({
  app,
  page,
  server,
}) => {
  const area = server.data.reservationLocals.find(({ name }) => name === 'Salão de Festas')!;
  // Closed on Tuesdays, and bookable until 10 February.
  area.periods = [0, 1, 3, 4, 5, 6].map(weekDay => ({
    _id: `p${weekDay}`,
    weekDay,
    startHour: '10:00',
    endHour: '22:00',
  }));
  // The limit is in milliseconds from now. From 5 December, 67 days lead to 10 February, and the
  // remaining 0.6 of a day moves 08:00 to 22:24, past the closing hour.
  Object.assign(area.params, {
    minTimeToReserve: 0,
    maxTimeToReserve: 67.6 * 86_400_000,
    blockedDays: ['25/12'],
  });
  await page.clock.setSystemTime('2024-12-05T08:00:00-03:00');
  await app.open({ as: 'julia@lotmira.test', at: 'reserve.local' });
  await tap(card(page, 'Salão de Festas'), 'Reservar');
  await expect(page.getByRole('heading', { name: 'Dezembro 2024' })).toBeVisible();
  await expect(button(page, 'Mês anterior')).toBeDisabled();
  // The 4th is over, the 10th is a Tuesday, and the 25th is a Wednesday, so only the blocked day
  // can close it.
  for (const closed of [4, 10, 25])
    await expect(button(page, `${closed} de dezembro de 2024`)).toBeDisabled();

  await tap(page, '1 de janeiro de 2025');
  await expect(page.getByRole('heading', { name: 'Janeiro 2025' })).toBeVisible();
  await tap(page, 'Mês anterior');
  await expect(button(page, '5 de dezembro de 2024')).toHaveAttribute('aria-pressed', 'false');

  await tap(page, 'Próximo mês');
  await tap(page, 'Próximo mês');
  await expect(page.getByRole('heading', { name: 'Fevereiro 2025' })).toBeVisible();
  await expect(button(page, 'Próximo mês')).toBeDisabled();
  // The 12th is a Wednesday, so it is the booking limit that disables it. The 11th would prove
  // nothing, being a Tuesday.
  await expect(button(page, '12 de fevereiro de 2025')).toBeDisabled();
  await button(page, '10 de fevereiro de 2025').press('Enter');
  await expect(page.locator('form-frame').last()).toContainText('seg, 10/fev/25');
});

/** Decodes the QR code in a picture. */
async function scan(picture: Locator) {
  const { width, height, dark } = await picture.evaluate(
    async (drawn: HTMLCanvasElement | HTMLImageElement) => {
      const { width, height } = await createImageBitmap(drawn);
      const context = new OffscreenCanvas(width, height).getContext('2d')!;
      context.drawImage(drawn, 0, 0);
      const { data } = context.getImageData(0, 0, width, height);
      // As a string, which is passed to the test much faster than an array.
      return { width, height, dark: Array.from(data, shade => (shade < 128 ? 1 : 0)).join('') };
    },
  );
  // Restores each byte as pure 0 or 255: an opaque black pixel 0, 0, 0, 255 travels as "1110" and
  // comes back unchanged.
  return decodeQR({ width, height, data: Uint8Array.from(dark, bit => (bit === '1' ? 0 : 255)) });
}

test('a long QR code fits the screen, and a text that is too long for one does no harm', async ({
  app,
  server,
}) => {
  const text = 'Armário da garagem, 66f0c1de9a3b:302A:1735689600';
  for (const [title, smartLockerQrCode] of [
    ['Legível', text],
    ['Enorme', 'x'.repeat(5000)],
  ])
    addGateOccurrence(server, title!, { otherData: { cliqueRetireId: '7', smartLockerQrCode } }, '302A');
  const page = await app.open({ as: 'helena@lotmira.test', at: 'deliveries' });
  await expect(card(page, 'Enorme')).toBeVisible();
  const code = page.getByRole('img', { name: 'QR Code' }).locator('canvas');
  // A locator must match exactly one element to be evaluated, so this also fails if a second
  // canvas is drawn for the 5000 characters, which are more than a QR code can hold.
  expect(await scan(code)).toBe(text);
  const { x, width, height } = (await code.boundingBox())!;
  expect([x >= 0, x + width <= 390, width]).toEqual([true, true, height]);
});

test('an empty signature can not be saved, and rotating the phone clears the signature', async ({
  app,
  server,
}) => {
  addGateOccurrence(server, 'Bicicleta');
  const page = await app.open({ as: 'severino@lotmira.test', at: 'gate.delivery' });
  const pad = page
    .locator('ion-modal')
    .filter({ has: padOf(page) })
    .last();
  const expectRefused = async () => {
    await tap(pad, 'Salvar');
    expect(await readAlert(page)).toContain('Sua assinatura não pode ser vazia.');
  };
  const uploads = () => server.requests.filter(({ path }) => path.endsWith('files/upload'));
  await tap(card(page, 'Bicicleta'), 'Encerrar');
  await tap(page, 'Assinar');
  await expect(pad.getByRole('button', { name: 'Limpar' })).toBeVisible();
  await sign(page);
  await tap(pad, 'Fechar');
  await expect(padOf(page)).toHaveCount(0);
  expect(uploads()).toEqual([]);

  await tap(page, 'Assinar');
  await expect(padOf(page)).toHaveCSS('width', '375px');
  // The pad was closed with a signature on it, so this refusal shows that reopening starts empty.
  await expectRefused();
  await sign(page);
  await tap(pad, 'Limpar');
  await expectRefused();
  await sign(page);
  await page.setViewportSize({ width: 844, height: 390 });
  // The pad is 15px narrower than the screen: 375 of 390 before, 829 of 844 now. Waiting for the
  // new width makes sure that the rotation was handled before saving is tried.
  await expect(padOf(page)).toHaveCSS('width', '829px');
  await expectRefused();
  await sign(page);
  await tap(pad, 'Salvar');
  await expect.poll(uploads).toHaveLength(1);
});

test('a menu closes before its action runs', async ({ app }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residences' });
  await page.locator('item-row').first().click();
  await tap(page.locator('page-bar:visible').last(), 'Opções');
  const menu = page.locator('ion-popover');
  await expect(menu.locator('ion-item')).toHaveText(['Esvaziar unidade', 'Excluir unidade']);
  await tap(menu, 'Excluir unidade');
  await expect(page.getByRole('alertdialog')).toContainText('Remover unidade');
  // Looks once, without waiting. An assertion that retries would also pass if the menu closed
  // after the dialog had opened.
  expect(await menu.count()).toBe(0);
});
