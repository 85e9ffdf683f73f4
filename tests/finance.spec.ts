/*
 * Drives the finance pages in a browser against a mock service, and checks both what the user sees
 * and which requests result. Apart from the one on slow loading, the tests put their accounts and
 * bookings into the mock with seedAccounts before app.open, because the page reads them while
 * loading. That call also sets the clock to 12:00 in São Paulo on a day in March 2024, on which
 * month ranges and overdue states depend. Failures are queued with server.fail ahead of the step
 * that should meet them, and hold keeps matching traffic back until the function it returns is
 * called.
 */
import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { expect, test } from './app';
import {
  ACCOUNTS,
  ADMIN,
  fillTransaction,
  march,
  PICTURE,
  RESIDENT,
  seedAccounts,
  submitForm,
  tapRowAction,
  tick,
  TRANSACTIONS,
} from './finance-steps';
import { openPdf } from './pdf';
import {
  attach,
  changes,
  expectAccessible,
  field,
  hold,
  readAlert,
  row,
  select,
  sent,
  tap,
  title,
  turnWheel,
} from './steps';

/**
 * Ionic gives its ion-content element this method, which the DOM's HTMLElement type lacks. The
 * test with thousands of rows needs it to scroll inside evaluate.
 */
type IonContent = HTMLElement & { scrollByPoint(x: number, y: number, duration: number): Promise<void> };

/** The month's forecast of "Recebimentos" or "Despesas" on the summary. */
const forecast = (page: Page, name: string) => page.getByRole('group', { name });

/**
 * The transactions page must be open with its month loaded, since "Mais opções" is absent until
 * then. Callers use the name and the text of the PDF that openPdf returns.
 */
async function monthPdf(page: Page) {
  await tap(page, 'Mais opções');
  await page.getByText('Gerar PDF').click();
  return openPdf(page);
}

/** Goes back to the menu of the finance pages, and opens one of them. */
async function openFromMenu(page: Page, entry: string) {
  // The caller has to be on a page that was opened from the menu, not on the menu itself or in an
  // open form. The entry is looked up only within page-financial, so that the same words on the
  // page being left cannot match.
  await tap(page, 'Voltar');
  await tap(page.locator('page-financial'), entry);
}

test('what an administrator records is added up correctly in the summary, the chart and both PDF reports', async ({
  app,
  page,
  server,
}) => {
  // Triples the timeout, as this test walks through five pages and reads two PDF files. Its parts
  // build on each other: what is entered first supplies the figures for the later checks.
  test.slow();
  // No accounts, so the first one has to be created through the page. The clock stands at 15:00
  // UTC, 12:00 in São Paulo, which explains the 12h in the PDF's name.
  await seedAccounts(page, server, {});
  await app.open({ as: ADMIN });
  await page.getByRole('button', { name: 'Financeiro' }).first().click();

  await tap(page, 'Contas do(a) condomínio');
  await tap(page, 'Cadastre a primeira clicando aqui');
  await field(page, 'Nome*').fill('Obras');
  await select(page, 'Tipo:', 'Caixa');
  // The amount field reads the last two digits as cents: 50000 becomes R$ 500,00, and further down
  // 123456 becomes 1234.56 and 3310 becomes 33.1.
  await field(page, 'Saldo inicial*').pressSequentially('50000');
  await submitForm(page, 'Criar');
  await expect(row(page, 'Obras')).toContainText(/Tipo: Caixa\s*Saldo: R\$ 500,00/);

  await openFromMenu(page, 'Fornecedores');
  await tap(page, 'Criar fornecedor');
  await field(page, 'Nome: *').fill('Abel');
  await field(page, 'Sobrenome: *').fill('Tintas');
  await field(page, 'Telefone: *').pressSequentially('11987654321');
  await submitForm(page, 'Criar');
  await expect(title(page)).toHaveText('Fornecedores (4)');

  await openFromMenu(page, 'Transações');
  await tap(page, 'Criar transação');
  await fillTransaction(page, '123456', 'Manutenção', 'Pintura');
  await field(page, 'Pago a:').click();
  await row(page, 'Abel Tintas').click();
  await tap(page, 'Selecionar');
  await expect(field(page, 'Pago a:')).toHaveValue('Abel Tintas');
  // Holds the upload back so that "Criar" is tapped while the picture is still on its way. The
  // transaction's body has to carry the new file's identifier, so it depends on the upload's
  // reply. submitForm would not do here, because it waits for the form to close before arrive
  // could be called.
  const arrive = await hold(page, /files\/upload/);
  await attach(page, PICTURE);
  await tap(page, 'Criar');
  arrive();
  await expect(row(page, 'Abel Tintas - Manutenção')).toBeVisible();

  await tap(page, 'Criar transação');
  await page.getByRole('radio', { name: 'Não paga' }).click();
  await fillTransaction(page, '3310', 'Limpeza', 'Faxina');
  await tap(page, 'Mais detalhes');
  // Weekly, four times from 15 March: 15, 22 and 29 March and 5 April. Three of them fall in the
  // month, which the totals below rely on.
  await select(page, 'Se repete?', 'Semanal');
  await field(page, 'Número de parcelas?').fill('4');
  await submitForm(page, 'Criar');
  await tapRowAction(page, '22/março', 'Marcar como paga');
  await expect(row(page, '22/março').locator('status-chip')).toHaveText('Pago');

  const { checkingAccounts, contacts, files, financeTransactions } = server.data;
  const expense = { checkingAccount: checkingAccounts[0]!._id, direction: 'OUT', date: march(15) };
  // Bodies are compared in the order in which they were sent, so the steps above cannot be swapped
  // without changing this list. Uploads are filtered out; their result appears as the identifier
  // in `files`. The date was never typed: the form takes midnight of the clock's day.
  expect(
    changes(server)
      .filter(([, path]) => path !== 'files/upload')
      .map(([, , body]) => body),
  ).toEqual([
    { name: 'Obras', initialBalance: 500, type: 'CHECKOUT' },
    { firstName: 'Abel', lastName: 'Tintas', phones: ['11987654321'], type: 'SUPPLIER' },
    {
      ...expense,
      description: 'Pintura',
      paid: true,
      value: 1234.56,
      category: 'Manutenção',
      condoContact: contacts.at(-1)!._id,
      files: [files.at(-1)!._id],
    },
    {
      transaction: { ...expense, description: 'Faxina', paid: false, value: 33.1, category: 'Limpeza' },
      period: 'P1W',
      numberOfTimes: '4',
    },
    { paid: true },
  ]);
  // One single transaction plus the four repetitions, which the service makes from one request.
  expect(financeTransactions).toHaveLength(5);

  const month = await monthPdf(page);
  expect(month.name).toMatch(/^transacoes_15-03-2024_12h\d\dm\d\ds\.pdf$/);
  // Rows run from the latest date to the earliest, and the repetition of 5 April is absent because
  // it lies outside the month.
  expect(month.text).toContain(
    'no período de 01/03/2024 até 31/03/2024 Contas: Obras Tipo Data Descrição Recebido de/Pago a Valor Categoria Situação ' +
      'Despesa 29/03/2024 Faxina - R$ 33,10 Limpeza Não pago Despesa 22/03/2024 Faxina - R$ 33,10 Limpeza Pago ' +
      'Despesa 15/03/2024 Faxina - R$ 33,10 Limpeza Em atraso Despesa 15/03/2024 Pintura Abel Tintas R$ 1.234,56 Manutenção Pago',
  );

  await openFromMenu(page, 'Resumo financeiro');
  // Only paid amounts lower the balance: 500 - 1234.56 - 33.10 = -767.66. The forecast adds the
  // two unpaid repetitions of March: 1267.66 + 2 × 33.10 = 1333.86.
  await expect(row(page, 'Saldo atual')).toContainText('R$ -767,66');
  await expect(forecast(page, 'Despesas')).toContainText(/Atual: R\$ 1\.267,66\s*Previsto: R\$ 1\.333,86/);
  await expect(row(page, '15/03/2024 - sexta-feira')).toContainText('R$ 33,10');
  await expect(
    page.getByText('Parabéns, seu(sua) condomínio não possui nenhuma transação em atraso!!!'),
  ).toBeVisible();

  await openFromMenu(page, 'Relatórios');
  await tap(page, 'Gerar relatório');
  // 1234.56 of 1333.86 is 92.56%, which leaves 7.44% for the three repetitions, 99.30 together.
  // The page writes percentages with a point and the PDF with a comma, so the two checks cannot
  // share a string.
  await expect(row(page, 'Manutenção')).toContainText('R$ 1.234,56 - 92.56%');
  await expect(page.locator('value-row')).toHaveText('Total: R$ 1.333,86');
  // The point has to hit the small share of Limpeza, 7.44% of the chart. A change to the canvas
  // size or to the order of the categories can move that share away from it.
  await page.locator('canvas').tap({ position: { x: 105, y: 20 } });
  await expect(page.getByRole('status')).toHaveText('Limpeza: R$ 99,30');
  await expectAccessible(page);
  await tap(page, 'Compartilhar relatório');
  const chart = await openPdf(page);
  expect(chart.name).toMatch(/^Relatorio_financeiro_15-03-2024_/);
  expect(chart.text).toContain(
    'Tipo: Despesas Situação: Pagos e não pagos Período: 01/03/2024 até 31/03/2024 Contas: Todas as contas ' +
      'Identificação Valor Percentual Manutenção R$ 1.234,56 92,56% Limpeza R$ 99,30 7,44% Total R$ 1.333,86 100,00%',
  );
  // latin1 turns each byte into one character, so the binary file can be searched as a string. The
  // extracted text cannot show whether the PDF contains a picture; an image object can.
  expect(await readFile(chart.path, 'latin1')).toContain('/Subtype /Image');
});

test('a resident sees the finances, but can change nothing', async ({ app, page, server }) => {
  const { book } = await seedAccounts(page, server, { Banco: 10 });
  // The record is kept because it is altered further down. That relies on `book` returning the
  // object that the mock goes on serving, not a copy.
  const bill = book('Jardinagem', 80, { paid: false, obs: 'Com nota', files: [server.data.files[0]!._id] });
  await app.open({ as: RESIDENT });
  await tap(page, 'Financeiro');
  // The administrator's test opens five entries of this menu, so a resident gets one fewer.
  await expect(page.locator('page-financial item-row')).toHaveCount(4);

  await tap(page, 'Contas do(a) condomínio');
  await expect(row(page, 'Banco')).toContainText('R$ 10,00');
  // A single button leaves no room for a create button or for the button in a row that
  // tapRowAction needs.
  await expect(page.getByRole('button')).toHaveCount(1);

  await openFromMenu(page, 'Transações');
  await expect(row(page, 'Jardinagem')).toBeVisible();
  await expect(page.getByRole('button', { name: /Criar|opções/ })).toHaveCount(0);
  // Opening the bill requests it by its identifier. With that refused, the fields still appear and
  // only the attachments report a failure. One request uses the failure up, so "Tentar novamente"
  // succeeds.
  server.fail({ path: `${TRANSACTIONS}/:id`, how: 'refuse' });
  await tap(page, 'Jardinagem');
  await expect(page.locator('value-row:visible')).toHaveText([
    'Tipo: Despesa',
    'Situação: A pagar',
    'Categoria: Jardinagem',
    'Descrição: Conta',
    'Valor: R$ 80,00',
    'Data: 10/03/2024',
    'Conta: Banco',
    'Observação: Com nota',
  ]);
  await expect(page.getByText('Não foi possível obter os anexos...')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.locator('file-strip img')).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Voltar');
  await expect(title(page)).toHaveText('Todas as contas');

  // An empty description and an account that does not exist both have to appear as "-", not as a
  // blank or a raw identifier.
  Object.assign(bill, { description: '', checkingAccount: 'gone' });
  await openFromMenu(page, 'Resumo financeiro');
  await tap(page, 'Jardinagem');
  await expect(page.locator('value-row:visible')).toContainText([
    'Tipo: Despesa',
    'Situação: A pagar',
    'Categoria: Jardinagem',
    'Descrição: -',
    'Valor: R$ 80,00',
    'Data: 10/03/2024',
    'Conta: -',
    'Observação: Com nota',
  ]);
  // Stands last so that it covers the whole visit, including the retry.
  expect(changes(server)).toEqual([]);
});

test.describe('accounts', () => {
  test('show no balance if one of them fails, zero for a null one, and "Não disponível" for one without a reply', async ({
    app,
    page,
    server,
  }) => {
    const { ids } = await seedAccounts(page, server, { A: -1234.5, B: 1, C: 2 });
    const balancePath = (index: number) => `${ACCOUNTS}/${ids[index]}/balance`;
    server.fail({ path: balancePath(1), how: 'refuse' });
    await app.open({ as: ADMIN, at: 'checking.accounts' });
    // One refused balance withholds the figures of all three accounts, including the two whose
    // requests are not refused.
    await expect(row(page, 'Não disponível')).toHaveCount(3);
    await expect(page.getByText('Não foi possível calcular o saldo das contas')).toBeVisible();

    // A null balance counts as zero, so B shows R$ 0,00 although its initial balance is 1.
    server.fail({
      path: balancePath(1),
      how: 'malformed',
      body: JSON.stringify({ _id: ids[1], balance: null }),
    });
    // This reply carries the identifier of another account. Its 9 must not appear at C, which
    // stays without a balance while the other two show theirs.
    server.fail({
      path: balancePath(2),
      how: 'malformed',
      body: JSON.stringify({ _id: 'other', balance: 9 }),
    });
    await tap(page, 'Tentar novamente');
    await expect(page.locator('item-row')).toContainText(['R$ -1.234,50', 'R$ 0,00', 'Não disponível']);
  });

  test('can be edited and deleted, and each failure is reported', async ({ app, page, server }) => {
    await seedAccounts(page, server, { Banco: -50 });
    await app.open({ as: ADMIN, at: 'checking.accounts' });
    await tap(page, 'Criar conta');
    await tap(page, 'Criar');
    // Nothing was filled in, so each of the three mandatory fields has its own message. submitForm
    // then merely closes the form with "Fechar" and waits until it is gone.
    await expect(page.getByText(/^\* (Nome|Tipo|Saldo inicial) é obrigatório$/)).toHaveCount(3);
    await submitForm(page, 'Fechar');

    await tapRowAction(page, 'Banco', 'Editar');
    await expect(field(page, 'Saldo inicial*')).toHaveValue('R$ -50,00');
    await tap(page, 'Tornar positivo');
    // Only one PUT is refused. The form has to stay open with the changed amount after the alert,
    // because submitForm saves again without typing anything, and the row must then show 50
    // instead of -50.
    server.fail({ method: 'PUT', path: `${ACCOUNTS}/:id`, how: 'refuse' });
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toMatch(/Ops\.\.\.\s+Não foi possível alterar +esta conta/);
    await submitForm(page);
    await expect(row(page, 'Banco')).toContainText('R$ 50,00');

    // Two alerts follow each other: the first asks for confirmation and is answered with "Sim",
    // the second reports the refusal. The row stays, so the removal can be repeated, this time
    // with success.
    server.fail({ method: 'DELETE', path: `${ACCOUNTS}/:id`, how: 'refuse' });
    await tapRowAction(page, 'Banco', 'Excluir');
    expect(await readAlert(page, 'Sim')).toContain('Excluir conta Banco');
    expect(await readAlert(page)).toContain('Não foi possível apagar esta conta, tente novamente');
    await tapRowAction(page, 'Banco', 'Excluir');
    await tap(page, 'Sim');
    await expect(page.getByText('Conta removida com sucesso')).toBeVisible();
    await expect(
      page.getByText('Parece que não há nenhuma conta cadastrada em seu(sua) condomínio.'),
    ).toBeVisible();
  });
});

test.describe('the transactions of a month', () => {
  test('can be changed from the 31st to shorter months, and offer a report only once they have loaded', async ({
    app,
    page,
    server,
  }) => {
    // On the 31st, lowering just the month number would give 31 February, which JavaScript's Date
    // rolls over to 2 March. The heading "fevereiro/2024" would then not appear.
    const { book, ids } = await seedAccounts(page, server, { Banco: 0, Caixa: 0 }, 31);
    book('Água', 1);
    // 02:00 UTC on 1 March is 23:00 on 29 February in São Paulo, so this one belongs to February.
    // Months cut in UTC would list it under March.
    book('Luz', 2, { date: march(1, 2), direction: 'IN' });
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    await expect(row(page, 'Água')).toContainText(
      /10\/março - Despesas\s*Pago\s*Conta: Banco\s*Cadastrada por : Helena Duarte/,
    );

    server.fail({ path: TRANSACTIONS, how: 'refuse' });
    await tap(page, 'Mês anterior');
    await expect(page.getByText('fevereiro/2024')).toBeVisible();
    await expect(page.getByText('Não foi possível obter as transações...')).toBeVisible();
    await expect(page.locator('item-row').or(page.getByRole('button', { name: 'Mais opções' }))).toHaveCount(
      0,
    );
    await tap(page, 'Tentar novamente');
    await expect(page.locator('item-row')).toContainText(['29/fevereiro - Recebimentos']);

    const requests = () => server.requests.filter(({ path }) => path.endsWith('finance-transactions'));
    const before = requests().length;
    // Three clicks in one script run lead from February to May without a pause for loading in
    // between. Only the month finally reached may be requested, hence before + 1.
    await page
      .getByRole('button', { name: 'Próximo mês' })
      .evaluate((next: HTMLElement) => [1, 2, 3].map(() => next.click()));
    await expect(page.getByText('Não há registros de transações para este mês.')).toBeVisible();
    expect(requests()).toHaveLength(before + 1);

    await tap(page, 'Selecionar conta');
    await tick(page, 'Caixa');
    await expect(title(page)).toHaveText('Caixa');
    await expect(
      page.getByText('Não há registros de transações na conta Caixa para este mês.'),
    ).toBeVisible();
    // May runs from midnight in São Paulo, 03:00 UTC, to the last millisecond before 1 June. The
    // account is a second condition of the query, so the choice reaches the service and is not
    // just a filter on the page.
    expect(requests().at(-1)!.query['$and']).toEqual([
      { date: { $gte: '2024-05-01T03:00:00.000Z', $lte: '2024-06-01T02:59:59.999Z' } },
      { checkingAccount: ids[1] },
    ]);
    await tap(page, 'Selecionar conta');
    await tick(page, 'Todas as contas');
    await expect(title(page)).toHaveText('Todas as contas');
  });

  test('load however long the service takes', async ({ app, page }) => {
    // The clock has to be under control before the page starts its timers. The demo data stay in
    // place here, since seedAccounts is not called.
    await page.clock.install();
    const release = await hold(page, /finance-transactions\?/);
    // Registered before app.open, or a request sent during loading could be missed. Time moves on
    // only after the request has gone out, so the 11 seconds count as waiting for the reply.
    const request = page.waitForRequest(/finance-transactions\?/);
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    await request;
    await page.clock.runFor(11_000);
    release();
    await expect(page.getByText('Conta:').first()).toBeVisible();
  });

  test('keep a row if its change or removal fails', async ({ app, page, server }) => {
    (await seedAccounts(page, server, { Banco: 0 })).book('Água', 1);
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    // Without a method, the failure meets whichever request for a single transaction comes next:
    // first the change, then the removal. Both are then used up, so the second removal goes
    // through.
    server.fail({ path: `${TRANSACTIONS}/:id`, how: 'refuse', times: 2 });
    await tapRowAction(page, 'Água', 'Marcar como não paga');
    expect(await readAlert(page)).toContain('Não foi possível atualiza a transação, tente novamente.');
    await tapRowAction(page, 'Água', 'Excluir transação');
    await readAlert(page, 'Sim');
    expect(await readAlert(page)).toContain('Não foi possível exluir esta transação, tente novamente');
    await expect(row(page, 'Água').locator('status-chip')).toHaveText('Pago');
    await tapRowAction(page, 'Água', 'Excluir transação');
    await tap(page, 'Sim');
    await expect(page.getByText('Transação removida com sucesso')).toBeVisible();
    await expect(row(page, 'Água')).toHaveCount(0);
  });

  test('can be thousands: few rows are drawn and all are reported, also those whose contact and account were deleted', async ({
    app,
    page,
    server,
  }) => {
    test.slow();
    const { book } = await seedAccounts(page, server, { Banco: 0 });
    // Makes 2999 rows, and the one below completes 3000. Being dated 14 March, after the 10 March
    // of the others, that one comes first and is drawn without scrolling.
    for (let made = 1; made < 3000; made++) book('Água', 1.15);
    book('Órfã', 7, {
      date: march(14),
      paid: false,
      checkingAccount: 'gone',
      createdBy: 'gone',
      condoContact: 'gone',
    });
    // Collected before the page opens, so that no worker is missed. The list is checked before the
    // report is requested: loading and scrolling alone must not start one.
    const workers: string[] = [];
    page.on('worker', worker => workers.push(worker.url()));
    await app.open({ as: ADMIN, at: 'finance-transactions' });
    await expect(row(page, 'Órfã')).toHaveText(/^Órfã\s*R\$ 7,00\s*14\/março - Despesas\s*Não pago\s*$/);
    expect(await page.locator('item-row').count()).toBeLessThan(100);
    // nth counts from zero: scrolling to the 30th row has to bring the 31st into the document.
    await page.locator('item-row').nth(29).scrollIntoViewIfNeeded();
    await expect(page.locator('item-row').nth(30)).toBeAttached();
    await page.locator('item-row').nth(29).click();
    await page.locator('ion-content').evaluate((content: IonContent) => content.scrollByPoint(0, 300, 300));
    await expect(page.locator('add-button')).toBeHidden();
    await tap(page, 'Ver detalhes');
    await tap(page.locator('finance-transaction-detail-page'), 'Voltar');
    await expect(page.locator('add-button')).toBeVisible();
    expect(workers).toEqual([]);
    const { text } = await monthPdf(page);
    expect(text).toContain('Conta - R$ 7,00 Órfã Em atraso');
    // The report takes its rows from the data and not from the screen, where fewer than 100 were
    // drawn at first.
    expect(text.match(/R\$ 1,15/g)).toHaveLength(2999);

    await app.open({ as: ADMIN, at: 'finance.summary' });
    await page.reload();
    // 2999 × 1.15 = 3448.85. The 7.00 of Órfã is left out, as its account does not exist, yet its
    // row is still listed.
    await expect(forecast(page, 'Despesas')).toContainText('Previsto: R$ 3.448,85');
    await expect(row(page, 'Órfã')).toHaveText(/^Órfã\s*R\$ 7,00\s*14\/03\/2024 - quinta-feira$/);
  });
});

test.describe('the summary', () => {
  test('adds up the selected accounts, also if they are selected before the amounts have loaded', async ({
    app,
    page,
    server,
  }) => {
    const { book, ids } = await seedAccounts(page, server, { Banco: 100, Caixa: 20, Muda: 3 });
    book('Água', 10);
    book('Taxa', 4, { checkingAccount: ids[1], direction: 'IN' });
    book('Multa', 12, { checkingAccount: ids[1], direction: 'IN', paid: false, date: march(16) });
    // A reply without a balance adds nothing to the sum, so not even the initial 3 of Muda counts.
    server.fail({ path: `${ACCOUNTS}/${ids[2]}/balance`, how: 'malformed', body: '{}' });
    const releaseBalance = await hold(page, /balance/);
    const releaseTransactions = await hold(page, /finance-transactions.*gte/);
    await app.open({ as: RESIDENT, at: 'finance.summary' });
    await tap(page, 'Saldo atual');
    // The accounts start out selected, so tick deselects Banco here. Both kinds of reply are still
    // held, and the choice has to survive their arrival.
    await tick(page, 'Banco');
    await expect(row(page, 'Saldo atual')).toContainText('Calculando saldo...');
    releaseBalance();
    releaseTransactions();
    // Caixa's 20 plus the 4 received make 24. The unpaid 12 counts only in the forecast, 4 + 12 =
    // 16, and 4 of 16 gives the 25 of the progress bar. Banco's expense of 10 drops out with its
    // account.
    await expect(row(page, 'Saldo atual')).toContainText(/R\$ 24,00\s*Caixa, Muda/);
    await expect(forecast(page, 'Recebimentos')).toContainText(/Atual: R\$ 4,00\s*Previsto: R\$ 16,00/);
    await expect(forecast(page, 'Recebimentos').getByRole('progressbar')).toHaveAttribute(
      'aria-valuenow',
      '25',
    );
    await expect(forecast(page, 'Despesas')).toContainText('Previsto: R$ 0,00');
    await expect(row(page, 'Multa')).toHaveCount(0);

    await tap(page, 'Saldo atual');
    await tick(page, 'Caixa', 'Muda');
    await expect(row(page, 'Saldo atual')).toContainText(/R\$ 0,00\s*Nenhuma conta selecionada/);
  });

  test('can be loaded again after a failure, and shows a bill that was paid', async ({
    app,
    page,
    server,
  }) => {
    (await seedAccounts(page, server, { Banco: 100 })).book('Água', 10, { paid: false });
    // Accounts and transactions each fail once, so a single retry has to load both.
    server.fail({ path: ACCOUNTS, how: 'refuse' });
    server.fail({ path: TRANSACTIONS, how: 'refuse' });
    await app.open({ as: ADMIN, at: 'finance.summary' });
    await expect(
      page.getByText('Não foi possível obter os dados das finanças de seu(sua) condomínio'),
    ).toBeVisible();
    await tap(page, 'Tentar novamente');
    await expect(row(page, 'Água')).toBeVisible();
    await expectAccessible(page);
    await tap(page, 'Água');
    await page.getByRole('radio', { name: 'Paga', exact: true }).click();
    await submitForm(page);
    await expect(row(page, 'Saldo atual')).toContainText('R$ 90,00');
    await expect(forecast(page, 'Despesas')).toContainText('Atual: R$ 10,00');
    await expect(page.getByText('Parabéns')).toBeVisible();
  });

  test('shows a bill as paid and the new balance once the service has stored both, however late', async ({
    app,
    page,
    server,
  }) => {
    (await seedAccounts(page, server, { Banco: 100, Caixa: 7 })).book('Água', 10, { paid: false });
    await app.open({ as: ADMIN, at: 'finance.summary' });
    await tap(page, 'Saldo atual');
    await tick(page, 'Caixa');
    await tap(page, 'Água');
    await page.getByRole('radio', { name: 'Paga', exact: true }).click();
    // The pattern ends right after an identifier, so it catches the change, while list requests
    // with a query pass.
    const release = await hold(page, /finance-transactions\/\w+$/);
    const request = page.waitForRequest(sent => sent.method() === 'PUT');
    await tap(page, 'Salvar');
    await request;
    // Ten seconds without a reply bring up an alert while the request is still pending.
    await page.clock.runFor(10_000);
    await readAlert(page);
    await tap(page, 'Fechar');
    // The payment is not stored yet, so this is the old balance, 100 + 7, now for all accounts
    // again.
    await expect(row(page, 'Saldo atual')).toContainText(/R\$ 107,00\s*Todas as contas/);
    // The dialog is opened before the change is let through, so the accounts load again while it
    // is open. The listener comes before release, or the response could be missed. The tick then
    // has to work on the new data: without Caixa, 100 - 10 = 90.
    await tap(page, 'Saldo atual');
    const accounts = page.waitForResponse(/checking-accounts\?/);
    release();
    await accounts;
    await expect(page.getByText('Parabéns')).toBeVisible();
    await tick(page, 'Caixa');
    await expect(row(page, 'Saldo atual')).toContainText(/R\$ 90,00\s*Banco/);
    await expect(forecast(page, 'Despesas')).toContainText('Atual: R$ 10,00');
  });
});

test('a report covers what was selected, and says when there is no data', async ({ app, page, server }) => {
  const { book, ids } = await seedAccounts(page, server, { Banco: 0, Caixa: 0 });
  const payer = server.data.contacts[0]!;
  // Hour 26 rolls over to 02:00 UTC on 1 April, which is 23:00 on 31 March in São Paulo. That is
  // still within the report's default period, so the payment must be included.
  book('Taxa', 30, {
    direction: 'IN',
    checkingAccount: ids[1],
    condoContact: payer._id,
    date: march(31, 26),
  });
  // Belongs to Banco, so it must stay out once Caixa is selected; otherwise the 30 would not be
  // 100%.
  book('Taxa', 99, { direction: 'IN' });
  await app.open({ as: RESIDENT, at: 'finance.reports' });
  server.fail({ path: ACCOUNTS, how: 'refuse' });
  await field(page, 'Conta:').click();
  expect(await readAlert(page)).toContain(
    'Não foi possível obter as contas do seu(sua) condomínio, tente novamente',
  );
  await field(page, 'Conta:').click();
  await tick(page, 'Caixa');
  // Unless changed, the report covers expenses, and Caixa has only an income, so there is nothing
  // to show yet.
  await tap(page, 'Gerar relatório');
  await expect(page.getByText('Não há dados para os filtros aplicados')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Compartilhar relatório' })).toHaveCount(0);
  await tap(page, 'Clique aqui para alterar os filtros');

  // `exact` matters because "Pagos" would otherwise also match a longer radio name that contains
  // it, and Playwright refuses to click when several elements match.
  for (const name of ['Recebimentos', 'Pagos', 'Recebido de'])
    await page.getByRole('radio', { name, exact: true }).click();
  server.fail({ path: TRANSACTIONS, how: 'refuse' });
  await tap(page, 'Gerar relatório');
  await expect(page.getByText('Não foi possível gerar o relatório...')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.locator('item-row')).toHaveText([
    new RegExp(`${payer['firstName']} ${payer['lastName']}\\s*R\\$ 30,00 - 100.00%`),
    /Não definidos\s*R\$ 0,00 - 0.00%/,
  ]);

  await tap(page, 'Voltar');
  // Turning the month wheel moves the start from 1 March to 1 April, past the end on 31 March, so
  // the report is refused.
  await field(page, 'Data inicial:').click();
  await turnWheel(page, 'abril');
  await expect(field(page, 'Data inicial:')).toHaveValue('01/04/2024');
  await tap(page, 'Gerar relatório');
  await expect(page.getByText('Data inicial não pode ser maior que a data final')).toBeVisible();
});

test('without an account, each page says where to create one', async ({ app, page, server }) => {
  await seedAccounts(page, server, {});
  // The pages continue this sentence differently, so only the shared part is kept here and the
  // checks add the ending they need.
  const advice = 'não ainda possui nenhuma conta financeira, crie a primeira em contas do(a) condomínio';
  await app.open({ as: ADMIN, at: 'financial' });
  await tap(page, 'Resumo financeiro');
  await expect(row(page, 'Saldo atual')).toContainText(/R\$ 0,00\s*Nenhuma conta/);
  await tap(page, 'Saldo atual');
  expect(await readAlert(page)).toContain(`${advice}.`);
  await openFromMenu(page, 'Transações');
  await tap(page, 'Criar transação');
  expect(await readAlert(page)).toContain(`${advice}, para depois criar transações`);
  await expect(title(page)).toHaveText('Todas as contas');
  await tap(page, 'Selecionar conta');
  expect(await readAlert(page)).toContain(advice);
  // The title check above shows that the list is still in front; this one shows that no
  // transaction was sent either.
  expect(sent(server, 'POST', /finance/)).toEqual([]);
});
