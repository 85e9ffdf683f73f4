import type { Route } from '@playwright/test';
import { expect, test } from './app';
import { field, select, sent, tap, turnWheel } from './steps';

const HELENA = 'helena@lotmira.test';

test('a mask keeps the caret, and drops what it refuses', async ({ app, service }) => {
  const page = await app.open({ as: HELENA, at: 'condo.admin' });
  const phone = field(page, 'Telefone');
  await phone.clear();
  await phone.pressSequentially('119a#,');
  await expect(phone).toHaveValue('(11) 9');
  await phone.pressSequentially('87654321');
  for (const key of ['Home', ...Array<string>(5).fill('ArrowRight'), 'Backspace', '2'])
    await phone.press(key);
  await expect(phone).toHaveValue('(12) 98765-4321');
  await tap(page, 'Salvar');
  await expect
    .poll(() => (service.data.condos[0]!['phones'] as string[])[0]?.replace(/\D/g, ''))
    .toBe('12987654321');
});

test('an amount is a number with its sign, and a sign alone is none', async ({ app, service }) => {
  const page = await app.open({ as: HELENA, at: 'create.checking.account' });
  const balance = field(page, 'Saldo inicial*');
  await balance.pressSequentially('5');
  await field(page, 'Nome*').fill('Obras');
  await expect(balance).toHaveValue('R$ 5,00');
  await tap(page, 'Tornar negativo');
  await expect(balance).toHaveValue(/^R\$ -5/);
  await tap(page, 'Tornar positivo');
  await balance.clear();
  await tap(page, 'Tornar negativo');
  await select(page, 'Tipo:', /Poupança/);
  await page.locator('page-bar:visible ion-button').last().click();
  await expect(page.getByText('* Saldo inicial é obrigatório')).toBeVisible();
  await balance.pressSequentially('5000');
  await tap(page, 'Tornar negativo');
  await balance.press('Enter');
  await expect
    .poll(() => sent(service, 'POST', /checking-accounts/))
    .toMatchObject([{ initialBalance: -50 }]);
});

test('a price takes no sign, and a whole number only digits', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'create.local' });
  const [price, capacity] = [
    field(page, 'Valor da locação'),
    field(page, 'Lotação máxima (número de pessoas)'),
  ];
  await price.pressSequentially('500-00');
  await expect(price).toHaveValue('R$ 500,00');
  await capacity.clear();
  await capacity.pressSequentially('01,x2');
  await expect(capacity).toHaveValue('12');
});

test('only the latest postal code fills the address, and one without an answer leaves it', async ({
  app,
}) => {
  const page = await app.open({ as: HELENA, at: 'condo.admin' });
  const [cep, address] = [field(page, 'CEP'), field(page, 'Endereço')];
  const searching = page.locator('postal-code-field ion-spinner');
  const slow = Promise.withResolvers<Route>();
  await page.route('**/ws/01001000/json/', slow.resolve, { times: 1 });
  await cep.fill('01001000');
  await expect(searching).toBeVisible();
  const overtaken = await slow.promise;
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
  await expect(cep).toHaveValue('22021-001');
  await expect(address).toHaveValue('Avenida Paulista, Bela Vista');
});

test('a choice that is confirmed with nothing chosen stays in its form, and refuses', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'create.classificado' });
  await page.locator('select-field', { hasText: 'Categoria' }).click();
  await tap(page, 'Selecionar');
  await tap(page, 'Criar');
  await expect(page.getByText('* Categoria é obrigatória')).toBeVisible();
  await select(page, 'Categoria', 'Outros', 'Selecionar');
  await expect(page.getByText('* Categoria é obrigatória')).toBeHidden();
});

test("the wheels reach next year's bookings", async ({ app }) => {
  const nextYear = String(new Date().getFullYear() + 1);
  const page = await app.open({ as: HELENA });
  await page
    .getByRole('button', { name: /Controle de Reservas/ })
    .first()
    .click();
  await expect(page.getByText('Filtrado de')).toBeVisible();
  await tap(page, 'Filtros');
  await field(page, 'Data final:').click();
  await turnWheel(page, nextYear);
  await expect(field(page, 'Data final:')).toHaveValue(new RegExp(`/${nextYear}$`));
});
