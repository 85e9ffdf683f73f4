import type { Page, Route } from '@playwright/test';
import { expect } from './app';
import { field, tap } from './steps';
import { test } from './widget-page';

test.beforeEach(({ page, service }) => page.goto(`${service.url}/?fields&ionic:animated=false`));

async function expectSent(page: Page, values: Record<string, unknown>) {
  await tap(page, 'Enviar');
  await expect
    .poll(async () => JSON.parse((await page.locator('output').innerText()) || '{}') as unknown)
    .toMatchObject(values);
}

/** Keeps the next request for an address waiting, until the test answers it. */
async function hold(page: Page, address: string) {
  const { promise, resolve } = Promise.withResolvers<Route>();
  await page.route(address, resolve, { times: 1 });
  return () => promise;
}

test('a mask keeps the caret, drops what it refuses, and leaves hidden values alone', async ({ page }) => {
  await expectSent(page, { phone: '*****54321', cpf: '***.***.789-09' });
  const phone = field(page, 'Telefone');
  await phone.clear();
  await phone.pressSequentially('119a#,');
  await expect(phone).toHaveValue('(11) 9');
  await phone.pressSequentially('87654321');
  for (const key of ['Home', ...Array<string>(5).fill('ArrowRight'), 'Backspace', '2'])
    await phone.press(key);
  await expect(phone).toHaveValue('(12) 98765-4321');
  await expectSent(page, { phone: '(12) 98765-4321' });
});

test('amounts and whole numbers are numbers, or null', async ({ page }) => {
  const [price, balance, quotas] = ['Valor', 'Saldo', 'Parcelas'].map(name => field(page, name));
  await expect(balance!).toHaveValue('R$ -50,00');
  await price!.pressSequentially('5');
  await tap(page, 'Tornar positivo');
  await expectSent(page, { price: 5, balance: 50, quotas: null });
  await expect(price!).toHaveValue('R$ 5,00');

  await balance!.clear();
  await tap(page, 'Tornar negativo');
  await quotas!.pressSequentially('01,x2');
  await expect(quotas!).toHaveValue('12');
  await price!.clear();
  await price!.pressSequentially('500-00');
  await expect(price!).toHaveValue('R$ 500,00');
  await expectSent(page, { price: 500, balance: null, quotas: 12 });
});

for (const [what, typed, reply, left] of [
  ['shows the real value', '', '123.456.789-09', '123.456.789-09'],
  ['keeps what was typed meanwhile', '52998224725', '123.456.789-09', '529.982.247-25'],
  ['leaves it masked without an answer', '', '', '***.***.789-09'],
] as const)
  test(`unlocking a personal value ${what}`, async ({ page }) => {
    const asked = await hold(page, '**/real-cpf');
    const cpf = field(page, 'CPF');
    await expect(cpf).not.toBeEditable();
    await tap(page, 'Editar CPF');
    await expect(page.getByLabel('Buscando CPF', { exact: true })).toBeVisible();
    if (typed) await cpf.fill(typed);
    await (reply ? (await asked()).fulfill({ body: reply }) : (await asked()).abort());
    await expect(page.locator('unlock-button *')).toHaveCount(0);
    await expect(cpf).toHaveValue(left);
    await expect(cpf).toBeEditable();
  });

test('only the latest postal code fills the address, and one without an answer leaves it', async ({
  page,
}) => {
  const [cep, address] = [field(page, 'CEP'), field(page, 'Endereço')];
  const searching = page.locator('postal-code-field ion-spinner');
  const slow = await hold(page, '**/ws/01001000/json/');
  await cep.pressSequentially('01001000');
  await expect(searching).toBeVisible();
  const overtaken = await slow();
  await cep.fill('01310100');
  await expect(address).toHaveValue('Avenida Paulista, Bela Vista');
  await overtaken.continue();

  await page.route('**/ws/22021001/json/', route => route.abort());
  for (const fruitless of ['99999999', '22021001']) {
    const asked = page.waitForRequest(`**/ws/${fruitless}/json/`);
    await cep.fill(fruitless);
    await asked;
    await expect(searching).toBeHidden();
  }
  await expectSent(page, { cep: '22021-001', address: 'Avenida Paulista, Bela Vista' });
  await cep.fill('18130000');
  await expect(address).toHaveValue('');
});

test('choices are taken, emptied and refused', async ({ page }) => {
  await page.locator('select-field').click();
  await tap(page, 'Ok');
  await tap(page, 'Limpar Unidade');
  await expect(page.getByText('* Unidade é obrigatória')).toBeVisible();
  await field(page, 'Unidade').click();
  await expect(field(page, 'Unidade')).toHaveValue('202B');

  await page.getByRole('switch', { name: 'Avisar' }).click();
  for (const name of ['Não paga', 'Síndico']) await page.getByRole('radio', { name }).click();
  for (const name of ['Qui', 'Seg', 'Ter']) await page.getByRole('checkbox', { name }).click();
  await expect(page.getByRole('group', { name: 'Dias' })).toContainText('* No máximo quatro dias');
  await page.getByRole('checkbox', { name: 'Qua' }).click();
  await expectSent(page, {
    dayOff: 0,
    unit: { name: '202B' },
    notify: true,
    paid: false,
    audience: 'OWNER',
    days: [1, 2, 4, 7],
  });
});
