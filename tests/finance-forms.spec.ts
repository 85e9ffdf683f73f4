/*
 * Fills in and edits the forms for financial transactions and suppliers, and checks the requests
 * that come out of them. A test first puts accounts, transactions or contacts into the mock
 * server's data, then works through the page, and last compares either the bodies that were sent
 * or the stored records. Those records are live objects: changing one while a form is open plays
 * the part of another user. Many tests also let a request fail once and repeat the step, to show
 * that the form keeps its content.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import {
  ACCOUNTS,
  ADMIN,
  fillTransaction,
  march,
  PICTURE,
  seedAccounts,
  submitForm,
  tapRowAction,
  TRANSACTIONS,
} from './finance-steps';
import {
  attach,
  expectAccessible,
  field,
  hold,
  longPress,
  readAlert,
  row,
  select,
  sent,
  takeOption,
  tap,
  title,
} from './steps';

test.describe('a transaction', () => {
  test('is saved only once its required fields are filled, and shows those that are hidden', async ({
    app,
    page,
    server,
  }) => {
    await seedAccounts(page, server, { Banco: 0, Caixa: 0 });
    server.fail({ path: ACCOUNTS, how: 'refuse', times: 8 });
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    await tap(page, 'Criar transação');
    await expect(page.getByText('Não possível listas as contas do(a) condomínio')).toBeVisible();
    await tap(page, 'Tentar novamente');
    await tap(page, 'Criar');
    await expect(page.getByText(/^\* (Valor|Categoria|Conta|Descrição) é obrigatóri.$/)).toHaveCount(4);

    await select(page, 'Conta:', 'Caixa');
    // A single digit counts as reais, not as cents.
    await fillTransaction(page, '5', 'Água', 'Galão');
    await tap(page, 'Mais detalhes');
    await select(page, 'Se repete?', 'Mensal');
    // "00" is no valid number of instalments, and the details are folded away before the form is
    // submitted. The form must unfold them again, or the user couldn't see what is wrong.
    await field(page, 'Número de parcelas?').fill('00');
    await tap(page, 'Menos detalhes');
    await tap(page, 'Criar');
    await expect(
      page.getByText('* Número de parcelas é obrigatório e deve ser igual ou maior que um'),
    ).toBeVisible();
    // Without repetition the invalid number of instalments no longer counts, and the transaction
    // must not go to the recurrent path.
    await select(page, 'Se repete?', 'Não');

    server.fail({ method: 'POST', path: TRANSACTIONS, how: 'refuse' });
    await field(page, 'Número do documento').press('Enter');
    expect(await readAlert(page)).toContain('Não foi possível criar esta transação');
    await submitForm(page, 'Criar');
    await expect(row(page, 'Água')).toContainText('R$ 5,00');
    expect(sent(server, 'POST', /recurrent/)).toEqual([]);
  });

  test('keeps its day and its deleted account when it is edited, and loses what was cleared', async ({
    app,
    page,
    server,
  }) => {
    const { book } = await seedAccounts(page, server, { Antiga: 0, Única: 0 });
    // Antiga is the first of the two seeded accounts. Though it is deleted, the form must go on
    // showing it and not switch to Única, the only one left to choose.
    server.data.checkingAccounts[0]!['deleted'] = true;
    const condoContact = server.data.contacts[0]!._id;
    const files = [server.data.files[0]!._id];
    // 11 p.m. on the 9th in São Paulo.
    const bill = book('Água', 1234.5, {
      date: march(10, 2),
      obs: 'Rever',
      documentNumber: '7',
      subCategory: 'Poço',
      condoContact,
      files,
    });
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    server.fail({ path: `${TRANSACTIONS}/:id`, how: 'refuse' });
    await tapRowAction(page, 'Água', 'Editar transação');
    expect(await readAlert(page)).toContain('Não foi possível obter os dados para editar esta transação');

    // Somebody else attaches another file, which the list doesn't know yet.
    bill['files'] = [...files, server.data.files[1]!._id];
    await tapRowAction(page, 'Água', 'Editar transação');
    await expect(field(page, 'Valor*')).toHaveValue('R$ 1.234,50');
    await expect(page.getByRole('button', { name: /Conta:.*Antiga/ })).toBeAttached();
    await tap(page, 'Limpar Pago a:');
    await tap(page, 'Mais detalhes');
    await expect(page.getByText('Se repete?')).toHaveCount(0);
    await expectAccessible(page);
    await field(page, 'Observação').clear();
    await page
      .getByRole('button', { name: /^Remover/ })
      .last()
      .click();
    await submitForm(page);
    // Only what was changed is sent. The date is absent, so a bill booked late in the evening
    // can't move to another day, and so is the account. The second file was the last one listed
    // and was removed, which leaves the first; a cleared contact is sent as null, a cleared text
    // as an empty string.
    expect(sent(server, 'PUT', /finance/)).toEqual([{ obs: '', condoContact: null, files }]);
  });

  test('has a category from the list of its direction, and changes of the list keep what others have added', async ({
    app,
    page,
    server,
  }) => {
    const { customParams } = server.data;
    // Takes away the first list, so that income has no categories at all. Its first category must
    // then be created with a POST, while the list for expenses, now in front, is changed with a
    // PUT.
    customParams.shift();
    const expenses = Object.assign(customParams[0]!, { values: ['Água', 'Luz'] });
    await app.open({ as: ADMIN, at: 'create.finance.transaction' });
    const search = page.getByRole('searchbox');
    const picker = page.locator('custom-params-picker-page');
    await field(page, 'Categoria').click();
    await expect(row(page, 'Luz')).toBeVisible();
    await expectAccessible(page);
    // Gás is added on the server after the picker has loaded its list. If deleting Luz sent the
    // loaded list back, Gás would be lost.
    expenses.values.push('Gás');
    await takeOption(row(page, 'Luz'), 'Excluir Luz');
    await tap(page, 'Sim');
    await expect(picker.locator('item-row')).toHaveText(['Água', 'Gás']);
    // Case and surrounding blanks don't matter: " ÁG " finds Água. Gás has the letters in the
    // other order and is left out.
    await search.fill(' ÁG ');
    await expect(picker.locator('item-row')).toHaveText(['Água']);
    // Without the accent this is a category of its own, and it ends up beside Água in the stored
    // list. Obras, added by somebody else before the refused attempt, must survive the repeated
    // one.
    await search.fill('agua');
    expenses.values.push('Obras');
    server.fail({ method: 'PUT', path: /custom-params/, how: 'refuse' });
    await tap(page, 'Cadastrar');
    expect(await readAlert(page)).toContain('Não foi possível adicionar este campo, tente novamente.');
    await submitForm(page, 'Cadastrar');
    await expect(field(page, 'Categoria')).toHaveValue('agua');
    expect(expenses.values).toEqual(['Água', 'Gás', 'Obras', 'agua']);

    await page.getByRole('radio', { name: 'Recebimento' }).click();
    await expect(field(page, 'Recebido de:')).toBeVisible();
    // The two directions have separate lists, so a category chosen for a payment can't stay when
    // the direction changes.
    await expect(field(page, 'Categoria')).toHaveValue('');
    await field(page, 'Categoria').click();
    await expect(page.getByText('Cadastre uma categoria logo acima.')).toBeVisible();
    await search.fill('Mult');
    // The last keys and the tap on the button follow each other at once.
    await picker.locator('ion-button', { hasText: 'Cadastrar' }).evaluate((button: HTMLElement) => {
      // Value, event and click happen within one browser task. The button must register "Multas"
      // and not the "Mult" that was searched for before.
      const box = document.querySelector<HTMLInputElement>('custom-params-picker-page input')!;
      box.value = 'Multas';
      box.dispatchEvent(new Event('input'));
      button.click();
    });
    await expect(page.locator('ion-modal')).toHaveCount(0);
    expect(sent(server, 'POST', /custom-params/)).toEqual([
      { type: 'FINANCE_TRANSACTION_CATEGORY_IN', values: ['Multas'] },
    ]);
  });
});

test.describe('one time zone further west', () => {
  // Manaus is an hour behind São Paulo: midnight there is 11 p.m. of the day before here. A form
  // that rebuilt the dates from the local day would move them back.
  test.use({ timezoneId: 'America/Manaus' });

  test('a corrected transaction stays on its day, and keeps the payment marked meanwhile', async ({
    app,
    page,
    server,
  }) => {
    const { book } = await seedAccounts(page, server, { Caixa: 0 });
    const bill = book('Água', 50, { paid: false, date: march(10), competenceDate: march(9) });
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    await tapRowAction(page, 'Água', 'Editar transação');
    await field(page, 'Descrição').fill('Poço');
    // The payment is marked after the form has loaded paid as false. Sending the whole form would
    // undo it.
    bill['paid'] = true;
    await submitForm(page);
    expect(bill).toMatchObject({
      description: 'Poço',
      paid: true,
      date: march(10),
      competenceDate: march(9),
    });
  });
});

test.describe('suppliers', () => {
  // Adds a supplier to the first condominium and returns the stored record, so a test can check it
  // after saving. Fields in more replace the defaults.
  const supplier = (server: MockServer, firstName: string, more = {}) =>
    server.add('contacts', {
      condo: server.data.condos[0]!._id,
      type: 'SUPPLIER',
      firstName,
      lastName: 'Reis',
      ...more,
    });

  // Opens the supplier Ana Reis from the list and switches to editing. It first checks that the
  // details are read-only until then, so a test must have added a supplier with the first name
  // Ana.
  async function edit(page: Page) {
    await tap(page, 'Ana Reis');
    await expect(field(page, 'Nome: *')).not.toBeEditable();
    await expect(page.getByText('Alterar imagem')).toHaveCount(0);
    await tap(page, 'Editar');
  }

  // Emptying the array in place keeps other references to it valid, and the counts and lists below
  // depend on starting with no contacts. void keeps the hook from returning the number.
  test.beforeEach(({ server }) => void (server.data.contacts.length = 0));

  test('can be searched and removed, and are sorted by name', async ({ app, page, server }) => {
    for (let made = 0; made < 72; made++) supplier(server, `Zeca ${made}`);
    for (const name of ['bruno', 'Álvaro', 'Ana']) supplier(server, name, { company: 'Obras Ltda' });
    await app.open({ as: ADMIN, at: 'suppliers' });
    await expect(title(page)).toHaveText('Fornecedores (75)');
    await page.getByRole('searchbox').fill('LTDA');
    // Plain character order would give Ana, bruno, Álvaro. The expected order ignores case and
    // accents, and the 72 others are filtered out by the company name.
    await expect(page.locator('item-row')).toHaveText([/^Álvaro/, /^Ana/, /^bruno/]);

    server.fail({ method: 'DELETE', path: /contacts/, how: 'refuse' });
    // The same steps run twice. The first deletion is refused and its alert has to be closed; the
    // second succeeds and Ana disappears from the filtered list.
    for (const outcome of [
      'Não foi possível excluir o fornecedor, tente novamente.',
      'Fornecedor removido com sucesso',
    ]) {
      await longPress(row(page, 'Ana'));
      await tap(page, 'Excluir fornecedor');
      await readAlert(page, 'Sim');
      await expect(page.getByText(outcome)).toBeVisible();
      if (outcome.startsWith('Não')) await readAlert(page);
    }
    await expect(page.locator('item-row')).toHaveText([/^Álvaro/, /^bruno/]);
    // Accents count in this search, so "alvaro" doesn't find Álvaro, who is still in the list.
    await page.getByRole('searchbox').fill('alvaro');
    await expect(page.getByText('Nenhum fornecedor encontrado')).toBeVisible();
  });

  test('keep what is masked, lose what was cleared, and are saved only once their picture is uploaded', async ({
    app,
    page,
    server,
  }) => {
    supplier(server, 'Ana', { company: 'Obras', phones: ['11987654321'] });
    await app.open({ as: ADMIN, at: 'suppliers' });
    await edit(page);
    await expect(field(page, 'Telefone: *')).not.toBeEditable();
    await expectAccessible(page);
    await field(page, 'Empresa:').clear();
    await field(page, 'Email').fill('ana');
    await field(page, 'Nome: *').fill('A');
    await field(page, 'Sobrenome: *').clear();
    await tap(page, 'Salvar');
    await expect(
      page.getByText(/^\* (Nome|Sobrenome) é obrigatório e deve ter mais de 2 caracteres$/),
    ).toHaveCount(2);
    await field(page, 'Nome: *').fill('Ana');
    await field(page, 'Sobrenome: *').fill('Reis');
    await expect(page.getByText('* Email inválido.')).toBeVisible();
    await field(page, 'Email').fill('ana@obras.test');
    // The upload is held until the form has been submitted, so the request can contain the
    // picture's id only if saving waits for the upload.
    const arrive = await hold(page, /files\/upload/);
    await attach(page, PICTURE, 'Do arquivo', 'Alterar imagem');
    await tap(page, 'Salvar');
    arrive();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    const picture = server.data.files.at(-1)!._id;
    // The body has no phones: the phone was shown masked and never opened for editing, and sending
    // the masked text would overwrite the real number. The cleared company is sent as an empty
    // string.
    expect(sent(server, 'PUT', /contacts/)).toEqual([
      {
        ...{ firstName: 'Ana', lastName: 'Reis', type: 'SUPPLIER' },
        ...{ company: '', emails: ['ana@obras.test'], picture },
      },
    ]);
  });

  test('keep their other phones and e-mails when the first one is changed', async ({ app, page, server }) => {
    const ana = supplier(server, 'Ana', {
      phones: ['11987654321', '1932140000'],
      emails: ['ana@obras.test', 'reis@obras.test'],
    });
    await app.open({ as: ADMIN, at: 'suppliers' });
    await edit(page);
    await tap(page, 'Editar email');
    await expect(field(page, 'Email')).toHaveValue('ana@obras.test');
    // Clearing the first address removes only that one, so the second moves up to be the only
    // e-mail.
    await field(page, 'Email').clear();
    // The first refusal hits the tap on the edit button, the second hits the saving. Saving needs
    // the real phones to keep 1932140000 behind the new first number, so it must fail rather than
    // send an incomplete list. Once the service answers again, the same form can be saved.
    server.fail({ path: /lgpd\/phones/, how: 'refuse', times: 2 });
    await tap(page, 'Editar telefone');
    await field(page, 'Telefone: *').fill('1191111');
    await tap(page, 'Salvar');
    await expect(page.getByText('* Preencha o número completo')).toBeVisible();
    await field(page, 'Telefone: *').fill('11911112222');
    await tap(page, 'Salvar');
    expect(await readAlert(page, 'OK')).toContain('Não foi possível atualizar o fornecedor.');
    await submitForm(page);
    expect(ana).toMatchObject({ phones: ['11911112222', '1932140000'], emails: ['reis@obras.test'] });
  });

  test('are not sent when their phone was only looked at', async ({ app, page, server }) => {
    supplier(server, 'Ana', { phones: ['11987654321', '1932140000'] });
    await app.open({ as: ADMIN, at: 'suppliers' });
    await edit(page);
    await tap(page, 'Editar telefone');
    await expect(field(page, 'Telefone: *')).toHaveValue('(11) 98765-4321');
    // Looking at the phone replaces the masked text with the real number, which must not count as
    // a change.
    await submitForm(page);
    expect(sent(server, 'PUT', /contacts/)).toEqual([]);
  });

  test('keep their phone if the service answers without the real one', async ({ app, page, server }) => {
    const ana = supplier(server, 'Ana', { phones: ['11987654321'] });
    await app.open({ as: ADMIN, at: 'suppliers' });
    await edit(page);
    // The answer arrives but contains no phone. The field must stay masked, and saving must store
    // neither the asterisks nor an empty list.
    server.fail({ path: /lgpd\/phones/, how: 'malformed', body: '{"phones":[]}' });
    await Promise.all([page.waitForResponse(/lgpd/), tap(page, 'Editar telefone')]);
    await expect(field(page, 'Telefone: *')).toHaveValue(/\*/);
    await submitForm(page);
    expect(ana).toMatchObject({ phones: ['11987654321'] });
  });

  test('keep what was typed while the real value was loading', async ({ app, page, server }) => {
    supplier(server, 'Ana', { emails: ['ana@obras.test'] });
    await app.open({ as: ADMIN, at: 'suppliers' });
    await edit(page);
    // The new address is typed while the request is held here. When the old one arrives
    // afterwards, it must not replace what the user has entered.
    await page.route(/lgpd/, async route => {
      await field(page, 'Email').fill('nova@obras.test');
      await route.continue();
    });
    await Promise.all([page.waitForResponse(/lgpd/), tap(page, 'Editar email')]);
    await submitForm(page);
    expect(sent(server, 'PUT', /contacts/)).toMatchObject([{ emails: ['nova@obras.test'] }]);
  });
});
