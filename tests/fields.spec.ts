/*
 * Enters text into the app's form fields by typing, pasting, composing and picking, and checks
 * what the fields make of it. Each test opens a form as a signed-in user and compares the value
 * shown after the field was changed or left. Where the shown value isn't enough, the test also
 * looks at the mock server, whose data and recorded requests tell what was really sent. Server
 * data that a form needs is changed before the app is opened.
 */
import type { Route } from '@playwright/test';
import { expect, test } from './app';
import { card, compose, field, readAlert, select, sent, takeOption, tap, turnWheel } from './steps';

const HELENA = 'helena@lotmira.test';

test('a mask keeps the position of the caret, and removes invalid characters', async ({ app, server }) => {
  const page = await app.open({ as: HELENA, at: 'condo.admin' });
  const phone = field(page, 'Telefone');
  await phone.clear();
  await phone.pressSequentially('119a#,');
  await expect(phone).toHaveValue('(11) 9');
  await phone.pressSequentially('87654321');
  // Five steps from the start put the caret behind "(11) ", after the bracket and the space.
  // Backspace must take the second 1 there rather than the space, and the 2 must land in its
  // place, so 11987654321 becomes 12987654321.
  for (const key of ['Home', ...Array<string>(5).fill('ArrowRight'), 'Backspace', '2'])
    await phone.press(key);
  await expect(phone).toHaveValue('(12) 98765-4321');
  await tap(page, 'Salvar');
  await expect
    .poll(() => (server.data.condos[0]!['phones'] as string[])[0]?.replace(/\D/g, ''))
    .toBe('12987654321');
});

test('a mask is applied to a word that the keyboard composes when the word is finished', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'vehicles' });
  await tap(page, 'Adicionar veículo');
  const form = page.locator('page-create-vehicle');
  for (const [name, word, masked] of [
    ['Placa:', 'abc-1d23', 'ABC1D23'],
    ['Chassi:', '9brblwhexg0107721', '9BRBLWHEXG0107721'],
    ['Modelo:', 'Civic', 'Civic'],
  ] as const) {
    await field(form, name).click();
    await compose(page, word);
    // Moving to another field finishes the composed word, and only then is the masked value
    // expected. Modelo has no mask and shows that other fields keep the word as it was typed.
    await field(form, 'Vaga de garagem:').click();
    await expect(field(form, name)).toHaveValue(masked);
  }

  // Adding an entry while its last word is still being composed.
  await app.open({ as: 'severino@lotmira.test', at: 'gate.new.delivery' });
  const code = field(page, 'Adicione um código de rastreio');
  for (const word of ['abc', 'de']) {
    await code.click();
    await compose(page, word);
    await tap(page, 'Adicionar código');
    await expect(code).toHaveValue('');
  }
  await expect(page.getByRole('group', { name: 'Código(s) de rastreio' }).getByRole('listitem')).toHaveText([
    '1 - ABC',
    '2 - DE',
  ]);
  // The pattern matches any path: the two codes are kept in the form, and adding them posts
  // nothing.
  expect(sent(server, 'POST', /./)).toEqual([]);
});

test('a mask is applied to a pasted text before it is cut to its greatest length', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'condo.admin' });
  // Both texts are longer than their masked forms. Cut first to the 18 characters of a masked
  // CNPJ, the second would end at "CNPJ 11.222.333/00" and lose its last digits. The phone must
  // also drop the country code 55.
  for (const [name, pasted, masked] of [
    ['Telefone', '+55 11 98765-4321', '(11) 98765-4321'],
    ['CNPJ', 'CNPJ 11.222.333/0001-81', '11.222.333/0001-81'],
  ] as const) {
    await field(page, name).clear();
    await page.keyboard.insertText(pasted);
    await expect(field(page, name)).toHaveValue(masked);
  }
});

test('an amount can be negative, and a sign without a number is no amount', async ({ app, server }) => {
  const page = await app.open({ as: HELENA, at: 'create.checking.account' });
  const balance = field(page, 'Saldo inicial*');
  await balance.pressSequentially('5');
  await field(page, 'Nome*').fill('Obras');
  await expect(balance).toHaveValue('R$ 5,00');
  await tap(page, 'Tornar negativo');
  await expect(balance).toHaveValue(/^R\$ -5/);
  await tap(page, 'Tornar positivo');
  await balance.clear();
  // The sign is set while the field is empty. The form must still report the balance as missing
  // instead of reading the lone sign as zero.
  await tap(page, 'Tornar negativo');
  await select(page, 'Tipo:', /Poupança/);
  await page.locator('page-bar:visible ion-button').last().click();
  await expect(page.getByText('* Saldo inicial é obrigatório')).toBeVisible();
  // The last two of several digits are cents, so 5000 is R$ 50,00 and the sign makes it -50 in the
  // request.
  await balance.pressSequentially('5000');
  await tap(page, 'Tornar negativo');
  await balance.press('Enter');
  await expect.poll(() => sent(server, 'POST', /checking-accounts/)).toMatchObject([{ initialBalance: -50 }]);
});

test('number fields accept only the characters that their kind of number has', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'create.local' });
  const [price, capacity, notice] = [
    'Valor da locação',
    'Lotação máxima (número de pessoas)',
    'Prazo mínimo para reservar (em dias)',
  ].map(name => field(page, name));
  // The same character means different things here. In a capacity a point is dropped, so "01.x000"
  // gives 1000, but a comma ends the number: "50,9" gives 50 and not 509. In a notice period the
  // point is taken as the decimal sign, so "1.5" is shown as "1,5". The price drops the hyphen and
  // reads 50000 as cents.
  for (const [box, typed, shown] of [
    [price, '500-00', 'R$ 500,00'],
    [capacity, '01.x000', '1000'],
    [capacity, '50,9', '50'],
    [capacity, '-1', '-1'],
    [notice, '1.5', '1,5'],
    [notice, '0,25', '0,25'],
  ] as const) {
    await box!.clear();
    await box!.pressSequentially(typed);
    await field(page, 'Nome do local').click();
    await expect(box!).toHaveValue(shown);
  }

  const fees = page.getByRole('group', { name: 'Multas' });
  // In an amount the point separates thousands, so "1.000" becomes R$ 1.000,00, while the days
  // accept a fraction such as "1,5".
  for (const [days, value] of [
    ['2', '50,75'],
    ['1,5', '1.000'],
  ] as const) {
    await tap(fees, 'Adicionar');
    await field(page, 'Número de dias para cancelar').fill(days);
    await field(page, 'Valor da multa').fill(value);
    await readAlert(page, 'Adicionar');
  }
  await expect(fees.getByRole('listitem')).toHaveText(['Até 2 dias R$ 50,75', 'Até 1,5 dias R$ 1.000,00']);
});

test('only the latest CEP fills the address, and an unknown one empties only what a CEP has filled', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: HELENA, at: 'condo.admin' });
  const cep = field(page, 'CEP');
  const address = field(page, 'Endereço');
  const searching = page.locator('postal-code-field ion-spinner');
  // The handler only hands the route over and doesn't answer it, so the first look-up stays open
  // until the test continues it, after the second has already filled the address.
  const slow = Promise.withResolvers<Route>();
  await page.route('**/ws/01001000/json/', slow.resolve, { times: 1 });
  await cep.fill('01001000');
  await expect(searching).toBeVisible();
  const outdated = await slow.promise;
  await cep.fill('01310100');
  await expect(address).toHaveValue('Avenida Paulista, Bela Vista');
  await outdated.continue();

  // The same CEP is not looked up twice.
  await cep.press('Backspace');
  await cep.press('0');
  await expect(cep).toHaveValue('01310-100');

  await page.route('**/ws/22021001/json/', route => route.abort());
  // The columns are the CEP, the address before it is entered and the address afterwards. 99999999
  // empties the street that a CEP had filled, but 88888888 leaves "Rua Nova, 12", which was typed.
  // The aborted look-up of 22021001 empties the address just like an unknown CEP.
  for (const [code, before, after] of [
    ['99999999', 'Avenida Paulista, Bela Vista', ''],
    ['88888888', 'Rua Nova, 12', 'Rua Nova, 12'],
    ['18130000', 'Rua Nova, 12', 'Rua Nova, 12'],
    ['01310100', 'Rua Nova, 12', 'Avenida Paulista, Bela Vista'],
    ['22021001', 'Avenida Paulista, Bela Vista', ''],
  ] as const) {
    await address.fill(before);
    await cep.clear();
    await cep.fill(code);
    await expect(searching).toBeHidden();
    await expect(address).toHaveValue(after);
  }
  await expect(field(page, 'Cidade')).toHaveValue('');
  const asked = server.requests.flatMap(({ path }) => /^ws\/(\d+)/.exec(path)?.[1] ?? []);
  // 22021001 is missing because its route is aborted before it reaches the server. 01310100
  // appears twice because other codes came between; typing its last digit again added no request.
  expect(asked).toEqual(['01310100', '99999999', '88888888', '18130000', '01310100']);
});

test('confirming a select dialog without a selection leaves the required field invalid', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'create.classificado' });
  await page.locator('select-field', { hasText: 'Categoria' }).click();
  // Confirms the dialog with nothing chosen, which must close it without giving the field a value.
  await tap(page, 'Selecionar');
  await tap(page, 'Criar');
  await expect(page.getByText('* Categoria é obrigatória')).toBeVisible();
  await select(page, 'Categoria', 'Outros', 'Selecionar');
  await expect(page.getByText('* Categoria é obrigatória')).toBeHidden();
});

test('the time picker also offers the current time of the field', async ({ app, server }) => {
  const area = server.data.reservationLocals.find(({ name }) => name === 'Salão de Festas')!;
  // The start minute 20 is not a quarter of an hour, so it shows that the field's own time is
  // added to the fixed choices, in its sorted place.
  area.periods = [{ _id: 'p', weekDay: 0, startHour: '05:20', endHour: '22:00' }];
  const page = await app.open({ as: HELENA, at: 'locals.list' });
  await takeOption(card(page, area.name), 'Editar');
  await field(page, 'De:').click();
  const columns = page.locator('.datetime-ready ion-picker-column');
  await expect(columns.first()).toHaveJSProperty('value', 5);
  await expect(columns.last()).toHaveJSProperty('value', 20);
  await expect(columns.last().locator('ion-picker-column-option')).toHaveText([
    '00',
    '15',
    '20',
    '30',
    '45',
    '59',
  ]);
});

test("the date picker offers next year's bookings", async ({ app }) => {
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
