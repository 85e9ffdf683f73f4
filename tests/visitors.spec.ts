/*
 * Runs the app in a browser against a mock server, to test the gate's visitors, the picker that
 * chooses one, and the accesses. A test opens the app as some person, acts by the Portuguese
 * labels on the screen, and compares what the page shows with what the server holds or was sent.
 * Failures are set with server.fail shortly before the step that is to meet them, and hold keeps a
 * reply back until the function it returns is called, so the order of such lines is part of a
 * test. The local helpers build on each other: openVisitor and openAccessOf both start from
 * openTile.
 */
import type { Page } from '@playwright/test';
import { cpf } from '../mock-server/seed/made-up.ts';
import { type App, expect, type MockServer, test } from './app';
import {
  card,
  changes,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  select,
  sent,
  takeOption,
  tap,
  unitNamed,
} from './steps';
import { dayIn, expectToast, pickOnWheels, queriesTo, rulesOf, savedData, wagner } from './visitor-steps';

async function openTile(app: App, tile: string, as = 'severino') {
  const page = await app.open({ as: `${as}@lotmira.test` });
  await tap(page, tile);
  return page;
}

/**
 * Ends on the edit form of Wagner, whose documents, phones and vehicle several tests rely on. An
 * absent `as` is handed on as undefined, which makes openTile use its own default.
 */
async function openVisitor(app: App, as?: string) {
  const page = await openTile(app, 'Visitantes', as);
  await tap(page, 'Wagner Brandão - Prestador');
  await tap(page, 'Editar visitante');
  return page;
}

/**
 * Expects the picker to be open already. It returns only once the modal has left the page, as the
 * next tap could otherwise land on the closing modal instead of the form behind it.
 */
async function chooseVisitor(page: Page, name: string) {
  await page.getByRole('radio', { name }).click();
  await tap(page, 'Selecionar');
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

/**
 * Leaves the form of a new access open with the visitor chosen. Nothing is registered yet: the
 * caller still has to tap an entry, an exit or a device.
 */
async function openAccessOf(app: App, name: string) {
  const page = await openTile(app, 'Acessos');
  await tap(page, 'Novo acesso');
  await tap(page, 'Selecionar visitante');
  await chooseVisitor(page, name);
  return page;
}

/** Adds visitors until the list has three pages. */
function fillThreePages({ data }: MockServer) {
  // The filter returns an array of its own, so the pushes below do not lengthen it and the loop
  // stops at exactly 45 contacts. With 5 at the start, indexes 5 to 44 add 40. The list then loads
  // them as 20, 20 and 5.
  const listed = data.contacts.filter(({ condo }) => condo === data.condos[0]!._id);
  for (let index = listed.length; index < 45; index++) {
    // Each added contact is a shallow copy of the first one, so it passes the same filters and
    // shares that contact's nested values. Only the id and the names are its own.
    data.contacts.push({ ...listed[0]!, _id: `added${index}`, firstName: 'Zuleica', lastName: `N${index}` });
  }
}

test('the list of visitors keeps its rows when a page fails, and shows the results of the latest search', async ({
  app,
  server,
}) => {
  fillThreePages(server);
  const page = await openTile(app, 'Visitantes');
  const rows = page.locator('gate-visitor-list-page item-row');
  await expect(page.getByRole('heading', { name: 'Visitantes (45)' })).toBeVisible();
  await expectAccessible(page);
  // Set only after the heading has shown the total, so that the first page is loaded and the
  // refusal meets the second one, which the scrolling asks for.
  server.fail({ path: /contacts$/, how: 'refuse' });
  await rows.last().scrollIntoViewIfNeeded();
  await expect(page.getByText('Não foi possível obter os dados dos visitantes')).toBeVisible();
  await expect(rows).toHaveCount(20);
  await tap(page, 'Tentar novamente');
  // The retry loads the page that failed, the second, and adds it to the 20 rows that stayed. It
  // neither starts again nor skips to the last 5.
  await expect(rows).toHaveCount(40);

  await tap(page, 'Buscar');
  server.fail({ path: /contacts$/, how: 'silent' });
  await page.getByRole('searchbox').fill('zuleica');
  // Waits until the server has received the search for 'zuleica', known by the $and in its query.
  // If the next text were typed sooner, it could replace this one before any request was made, and
  // there would be no older search left to compete with the latest.
  await expect.poll(() => queriesTo(server, /contacts$/).at(-1)).toHaveProperty('$and');
  await page.getByRole('searchbox').fill('789-x');
  // An array of one pattern demands exactly one row, so a leftover row of the list or of the
  // earlier search would fail here.
  await expect(rows).toHaveText([/Wagner Brandão.*RG: .*Observação: Traz escada/]);
  // The open parenthesis would be an error in a regular expression. The search must take it as
  // plain text and report that nobody was found.
  await page.getByRole('searchbox').fill('(ninguém');
  await expect(page.getByText('Nenhum visitante encontrado para a busca por (ninguém')).toBeVisible();
  await tap(page, 'Cancelar');
  // Ending the search starts the list again at its first page, hence 20 rows and not the 40 loaded
  // before.
  await expect(rows).toHaveCount(20);
});

test('the gate registers a visitor with a phone and a document, and deletes one', async ({ app, server }) => {
  const page = await openTile(app, 'Visitantes');
  await tap(page, 'Novo visitante');
  await tap(page, 'Criar');
  for (const words of [
    '* Nome é obrigatório e deve ter',
    '* Preencha o número completo',
    '* Tipo é obrigatório',
  ]) {
    await expect(page.getByText(words)).toBeVisible();
  }
  await field(page, 'Nome completo: *').fill('Abel dos Reis');
  await select(page, 'Tipo do visitante', 'Entregador', 'Ok');
  // Six digits are too few for a phone number, which makes the next 'Criar' fail although the name
  // and type are filled in.
  await field(page, 'Telefone:').fill('199777');
  await tap(page, 'Adicionar documento');
  await select(page, 'Tipo do documento', 'Passaporte', 'Ok');
  await field(page, 'Número do documento').fill('FZ123456');
  await tap(page, 'Adicionar documento');
  await expect(card(page, 'Documento 2')).toBeVisible();
  await tap(page, 'Criar');
  // The form has grown by two documents, so the invalid field must be scrolled back into view for
  // the person to see why nothing happened.
  await expect(field(page, 'Telefone:')).toBeInViewport();
  expect(changes(server)).toEqual([]);

  await field(page, 'Telefone:').fill('19977776666');
  // The refused request leaves the form open and filled, so a second tap on 'Criar' is enough to
  // send the same visitor again.
  server.fail({ method: 'POST', path: /contacts$/, how: 'refuse' });
  await tap(page, 'Criar');
  expect(await readAlert(page, 'OK')).toMatch(/Ops\.\.\.\s+Não foi possível criar o visitante\./);
  await tap(page, 'Criar');
  await tap(page, 'Abel dos Reis - Entregador');
  // The last request is the one that was accepted. toEqual allows no further field with a value,
  // and the second document, left blank, must not appear in ids. The spreads merely group the
  // fields: the result is one flat object.
  expect(sent(server, 'POST', /contacts$/).at(-1)).toEqual({
    ...{ firstName: 'Abel', lastName: 'dos Reis', type: 'DELIVERYMAN', phones: ['19977776666'], emails: [] },
    ...{ birthDate: '', picture: null, condoVehicles: [], company: '', service: '', obs: '' },
    ids: [{ type: 'PASSPORT', number: 'FZ123456', pictures: [] }],
  });

  await tap(page, 'Excluir visitante');
  expect(await readAlert(page, 'Sim')).toContain('Deseja remover o visitante Abel dos Reis?');
  await expectToast(page, 'Visitante excluído com sucesso');
  await expect(page.getByText('Abel dos Reis')).toHaveCount(0);
});

test('documents are unlocked once, and their late reply overwrites no change', async ({
  app,
  page,
  server,
}) => {
  // Read before the page is opened, as the measure for the end of the test, where only a phone and
  // the documents may differ.
  const before = savedData(wagner(server));
  // Has to be in place before the form asks for the full documents. Calling answer() later lets
  // the reply through, after the person has already changed the list.
  const answer = await hold(page, /lgpd\/ids/);
  await openVisitor(app);
  const numbers = field(page, 'Número do documento');
  await tap(page, 'Adicionar documento');
  await tap(page, 'Adicionar documento');
  // Three stored documents and two new blank ones. Removing the first leaves four, and the stored
  // second and third move up, so 'Documento 2' below is the stored third, the driver's licence.
  await expect(numbers).toHaveCount(5);
  await tap(card(page, 'Documento 1'), 'Remover documento');
  await expect(numbers).toHaveCount(4);
  await field(card(page, 'Documento 2'), 'Número do documento').fill('555');
  answer();
  // The reply covers all the stored documents, yet it may fill only what was not touched: the
  // first place shows its full number, the removed document does not return, and 555 stays.
  await expect(numbers.first()).toHaveValue('23.456.789-X');
  await expect(numbers).toHaveCount(4);
  await expect(numbers.nth(1)).toHaveValue('555');
  await expect(page.getByRole('button', { name: 'Editar documentos' })).toHaveCount(0);
  // Several documents were added, removed and changed, but one request has to serve them all.
  expect(queriesTo(server, /lgpd/)).toHaveLength(1);
  await expectAccessible(page);

  await expect(field(page, 'Telefone:')).not.toBeEditable();
  await tap(page, 'Editar telefone');
  // Unlocking replaces the masked phone with the full one, which is what this pattern checks
  // before the number is overwritten.
  await expect(field(page, 'Telefone:')).toHaveValue(/^\(11\) 9\d{4}-\d{4}$/);
  await field(page, 'Telefone:').fill('19911112222');
  await tap(page, 'Salvar');
  await expect(page.getByRole('heading', { name: /^Visitantes/ })).toBeVisible();
  // The second phone was never unlocked and has to be saved as it was, not in its masked form. The
  // two blank documents are dropped, and the licence keeps its type with the new number.
  expect(savedData(wagner(server))).toEqual({
    ...before,
    phones: ['19911112222', before.phones[1]],
    ids: [before.ids[1], { type: 'DRIVER_LICENCE', number: '555', pictures: [] }],
  });
});

test("a form that is left changes nothing, and a visitor's motorcycle stays one", async ({ app, server }) => {
  // This is the server's own object, so its state after the edit can be read from it directly.
  // That is also why the state before is kept as a clone.
  const motorcycle = server.data.vehicles.find(({ plate }) => plate === 'FQT4E21')!;
  const before = structuredClone(motorcycle);
  const page = await openVisitor(app, 'helena');
  await tap(card(page, 'Documento 1'), 'Remover documento');
  await page.getByText('FQT4E21').click();
  await tap(page, 'Editar veículo');
  await field(page, 'Modelo:').fill('Biz');
  await tap(page.locator('ion-modal'), 'Atualizar');
  await expect(page.locator('app-vehicle-list')).toContainText('Biz');
  const { type, chassis, parkingSpot } = before;
  expect(motorcycle).toMatchObject({ type, chassis, parkingSpot, model: 'Biz' });
  // Leaves the visitor's form without saving, so the document removed above must still exist and
  // its 'CPF:' show in the list. The vehicle has a button of its own in the modal and is already
  // stored.
  await tap(page, 'Voltar');
  await expect(page.locator('item-row:visible', { hasText: 'Wagner' })).toContainText('CPF:');
});

test('in the picker the staff edit a contact with unmasked data, and delete another', async ({
  app,
  server,
}) => {
  const page = await openTile(app, 'Acessos');
  await tap(page, 'Novo acesso');
  await tap(page, 'Selecionar visitante');
  // Without `exact` the name would also match 'Selecionar visitante', as Playwright otherwise
  // accepts a part of the name.
  const confirm = page.getByRole('button', { name: 'Selecionar', exact: true });
  await page.getByRole('radio', { name: 'Wagner Brandão' }).click();
  await expectAccessible(page);
  await takeOption(page.locator('item-row:visible', { hasText: 'Caio Sales' }), 'Excluir');
  expect(await readAlert(page, 'Sim')).toContain(
    'Excluir o visitante Caio Sales? Esta ação não poderá ser desfeita.',
  );
  await expect(page.getByRole('radio', { name: 'Caio Sales' })).toHaveCount(0);
  // The deletion also clears the choice of Wagner, although somebody else was deleted, so nobody
  // can be confirmed until a radio is clicked again.
  await expect(confirm).toBeDisabled();

  await page.getByRole('radio', { name: 'Wagner Brandão' }).click();
  // Only the request for the birth date is refused. The alert tells of it, but the CPF and RG that
  // did arrive must still be shown in full.
  server.fail({ path: /lgpd\/birthDate/, how: 'refuse' });
  await page.getByRole('radio', { name: 'Wagner Brandão' }).hover();
  // Keeps the button down until the menu appears, which makes it a long press. Released earlier,
  // it would be an ordinary click that only chooses the contact.
  await page.mouse.down();
  await expect(page.locator('ion-action-sheet')).toBeVisible();
  await page.mouse.up();
  await tap(page, 'Editar');
  expect(await readAlert(page)).toContain('Não foi possível carregar os dados do visitante.');
  await expect(field(page, 'CPF')).toHaveValue(cpf(941));
  await expect(field(page, 'RG')).toHaveValue('23456789X');
  const before = savedData(wagner(server));
  await field(page, 'Nome*').fill('Wagner Luís');
  await tap(page, 'Atualizar');
  await expect(page.getByRole('radio', { name: 'Wagner Luís' })).toBeChecked();
  // The single name field is split again into first and last name. Everything else compared here
  // must survive the save, even though part of the data failed to load.
  expect(savedData(wagner(server))).toEqual({ ...before, lastName: 'Luís' });
  await confirm.click();
  await expect(card(page, 'Wagner Luís')).toBeVisible();
  await expect(page.getByRole('radio', { name: /^FQT4E21/ })).toBeVisible();
});

test('what the staff type before the unmasked data has come stays', async ({ app, page }) => {
  await openTile(app, 'Acessos');
  await tap(page, 'Novo acesso');
  await tap(page, 'Selecionar visitante');
  const release = await hold(page, /lgpd\/ids/);
  await takeOption(page.locator('item-row:visible', { hasText: 'Wagner Brandão' }), 'Editar');
  await expect(page.locator('ion-loading')).toBeVisible();
  // Going back closes only the waiting overlay, which would cover the fields. The form stays open
  // while its request is still held.
  await page.goBack();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await field(page, 'RG').fill('99887766');
  release();
  // Waiting for the CPF proves that the reply has been applied. Only then does it mean something
  // that the RG still holds what was typed.
  await expect(field(page, 'CPF')).toHaveValue(cpf(941));
  await expect(field(page, 'RG')).toHaveValue('99887766');
});

test("an access needs a visitor and somebody who authorises, and drops a previous visitor's vehicle", async ({
  app,
  server,
}) => {
  const page = await openTile(app, 'Acessos');
  await tap(page, 'Novo acesso');
  await tap(page, 'Entrada');
  await expect(page.getByText('* Selecione um visitante')).toBeVisible();
  await expect(page.getByText('* Tipo é obrigatório')).toBeVisible();
  await tap(page, 'Selecionar visitante');
  await chooseVisitor(page, 'Wagner Brandão');
  // Chooses a vehicle that belongs to Wagner. When the visitor changes, the choice must fall back
  // to 'Nenhum', or the access of Natália would carry his vehicle.
  await page.getByRole('radio', { name: /^FQT4E21/ }).click();
  await tap(page, 'Alterar');
  await chooseVisitor(page, 'Natália Dias');
  await expect(page.getByRole('radio', { name: 'Nenhum' })).toBeChecked();

  await field(page, 'Unidade:').click();
  await page.getByRole('searchbox').fill('204C');
  await page.getByRole('radio', { name: '204C' }).click();
  await tap(page, 'Selecionar');
  // With a unit chosen, somebody must be named who authorised the access. Without one, as further
  // down, the gatekeeper is entered instead.
  await tap(page, 'Saída');
  await expect(page.getByText('* Liberado por é obrigatório')).toBeVisible();
  await select(page, 'Liberado por', 'Júlia Ferraz', 'Ok');
  server.fail({ method: 'POST', path: /accesses$/, how: 'refuse' });
  await tap(page, 'Saída');
  expect(await readAlert(page)).toContain('Não foi possível registrar o acesso, tente novamente');
  await tap(page, 'Limpar Unidade:');
  await tap(page, 'Entrada');
  await expect(page.locator('access-row').first()).toHaveText(
    /Natália Dias.*Entrada de parente.*Residência: Condomínio.*Liberado por: Severino Lima/,
  );

  // Both attempts are recorded in the order they were sent, the refused one included.
  const [refused, made] = sent(server, 'POST', /accesses$/);
  expect(refused).toMatchObject({
    residence: unitNamed(server, '204C')._id,
    approvedByName: 'Júlia Ferraz',
  });
  // Compared as a whole, so that nothing of the cleared unit is left: no residence, and Severino
  // in place of Júlia. The type comes from the visitor, who is a relative.
  expect(made).toEqual({
    ...{ type: 'RELATIVE', source: 'GATE', status: 'APPROVED', obs: '', approvedByName: 'Severino Lima' },
    ...{
      approvedBy: personOf(server, 'severino')._id,
      inDate: expect.any(String),
      condoContact: expect.any(String),
    },
  });
});

test('the gate issues a QR code, or lets a plate in', async ({ app, server }) => {
  const page = await openAccessOf(app, 'Wagner Brandão');
  await expect(page.getByRole('button', { name: 'Placa' })).toHaveCount(0);
  server.fail({ path: /fromGatekeeper/, how: 'refuse' });
  await tap(page, 'QRCode');
  expect(await readAlert(page)).toContain('Não foi possível gerar o código de acesso');
  await tap(page, 'QRCode');
  // A ratio of 1 demands that the whole code is on the screen, since one that is cut off could not
  // be scanned.
  await expect(page.getByRole('img', { name: 'QR Code' })).toBeInViewport({ ratio: 1 });
  await page.getByRole('radio', { name: /^FQT4E21/ }).click();
  await tap(page, 'Placa');
  await expectToast(page, 'Placa de visitante gerado com sucesso!');
  await expect(page.locator('gate-new-access-page')).toHaveCount(0);

  const { _id: condoContact, condoVehicles } = wagner(server);
  const device = { condoContact, approvedByName: 'Severino Lima', accessType: 'PROVIDER' };
  // The first request is the refused one and is left out. Both devices share the visitor, approver
  // and access type; only the plate adds a serial and the id of the vehicle.
  expect(sent(server, 'POST', /fromGatekeeper/).slice(1)).toEqual([
    { ...device, type: 'QR' },
    { ...device, type: 'VEHICLE_PLATE', serial: 'FQT4E21', condoVehicle: (condoVehicles as string[])[0] },
  ]);
});

test('while a QR code is made, no other visitor can be chosen', async ({ app, page }) => {
  await openAccessOf(app, 'Wagner Brandão');
  const release = await hold(page, /fromGatekeeper/);
  await tap(page, 'QRCode');
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.goBack();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // The button is tapped by its position, because a click on the locator would wait until the
  // button can be used. The 20 pixels move the tap from the corner to the inside.
  const { x, y } = (await page.getByRole('button', { name: 'Alterar' }).boundingBox())!;
  await page.touchscreen.tap(x + 20, y + 20);
  release();
  // Once the code is shown, a picker opened by the tap would have had time to appear, so the count
  // of modals that follows can be relied on.
  await expect(page.getByRole('img', { name: 'QR Code' })).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

for (const [rule, message] of [
  ['gateKeeperMustRegisterResidence', 'Necessário selecionar um(a) unidade'],
  ['gateKeeperMustRegisterVisitorDocument', 'Necessário cadastrar documento do visitante'],
] as const) {
  test(`${rule} prevents a device, but no entry`, async ({ app, server }) => {
    rulesOf(server)[rule] = true;
    // Neither case has a document or a unit, so the message depends only on which rule is on. Both
    // settings must be made before the app is opened.
    wagner(server)['ids'] = [];
    const page = await openAccessOf(app, 'Wagner Brandão');
    await tap(page, 'QRCode');
    expect(await readAlert(page)).toContain(message);
    await tap(page, 'Entrada');
    // The entry is the only change that arrives, which also proves that the tap on 'QRCode' sent
    // nothing.
    await expect.poll(() => changes(server).map(([, path]) => path)).toEqual(['accesses']);
  });
}

test('when a new vehicle could not be linked to its visitor, an alert says so, and it can still be chosen', async ({
  app,
  server,
}) => {
  const page = await openAccessOf(app, 'Wagner Brandão');
  // Creating the vehicle and linking it to the visitor are separate requests. Only the second is
  // refused, so the vehicle exists and can be offered below.
  server.fail({ method: 'PUT', path: /contacts/, how: 'refuse' });
  await tap(page, 'Adicionar');
  await select(page, 'Marca', 'FIAT', 'Ok');
  await field(page, 'Placa:').fill('WAG1N23');
  await field(page, 'Modelo:').fill('Fiorino');
  await tap(page.locator('ion-modal'), 'Adicionar');
  expect(await readAlert(page)).toContain('Não foi possível vincular o veículo ao visitante.');
  await expect(page.getByRole('radio', { name: /^WAG1N23/ })).toBeVisible();
  // Saving the visitor's form afterwards makes up for the failed link: the visitor then has the
  // earlier vehicle and the new one.
  await tap(page, 'Editar');
  await tap(page, 'Salvar');
  await expect.poll(() => wagner(server)['condoVehicles']).toHaveLength(2);
});

test('the list of accesses includes the new day after midnight, until an end date is chosen', async ({
  app,
  page,
  server,
}) => {
  // Finds the dates in the text of the last query: each match runs from a year to the closing
  // quote. The first two are the start and end of the period.
  const lastPeriod = () =>
    JSON.stringify(queriesTo(server, /accesses$/).at(-1)?.['$or'])
      .match(/\d{4}-[^"]+/g)
      ?.slice(0, 2);
  const choose = async (end: string, day: string) => {
    await field(page, end).click();
    await pickOnWheels(page, day);
  };
  await page.clock.setFixedTime('2025-03-10T23:50:00-03:00');
  await openTile(app, 'Acessos');
  await expect(page.getByText('Não há registro de acessos no período selecionado.')).toBeVisible();
  // One whole day at UTC-3, in UTC: 10 March starts at 03:00Z and ends one millisecond before
  // 03:00Z of the 11th.
  expect(lastPeriod()).toEqual(['2025-03-10T03:00:00.000Z', '2025-03-11T02:59:59.999Z']);

  // Passes midnight with the page still open. Choosing a start must then extend the period to the
  // end of 11 March, which is 02:59:59.999Z on the 12th, since no end was chosen.
  await page.clock.setFixedTime('2025-03-11T00:10:00-03:00');
  await tap(page, 'Filtros');
  await choose('Data inicial', '2025-03-09');
  await expect.poll(lastPeriod).toEqual(['2025-03-09T03:00:00.000Z', '2025-03-12T02:59:59.999Z']);
  server.fail({ path: /accesses$/, how: 'refuse' });
  // This end lies before the start of 9 March, so the start has to move with it. The period
  // becomes the single day of 5 March, and the retry asks for that same day.
  await choose('Data final', '2025-03-05');
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Não há registro de acessos no período selecionado.')).toBeVisible();
  expect(lastPeriod()).toEqual(['2025-03-05T03:00:00.000Z', '2025-03-06T02:59:59.999Z']);
});

test("a unit's accesses are searched on the device, also after a failed load", async ({ app, server }) => {
  const [entry, exit] = server.data.accesses;
  // Gives the first access an exit date as well, before the app loads it, so that one row has both
  // an entry and an exit.
  entry!['outDate'] = exit!['outDate'];
  server.fail({ path: /accesses$/, how: 'refuse' });
  const page = await app.open({ as: 'marcos@lotmira.test' });
  await page.getByRole('button', { name: /Minhas? Unidade/ }).click();
  await tap(page, 'Opções');
  await page.getByText('Acessos de visitantes').click();
  await tap(page, 'Buscar');
  await page.getByRole('searchbox').fill('wagner');
  await expect(page.getByText('Filtrando')).toHaveCount(0);
  // The search was typed while there was nothing to search. It must still apply to the rows that
  // the retry brings: 8 of the 24.
  await tap(page, 'Tentar novamente');
  const rows = page.locator('access-row');
  await expect(rows).toHaveCount(8);
  // An access with both dates shows both icons.
  await expect(rows.nth(1).locator('ion-icon.toned')).toHaveCount(2);
  await page.getByRole('searchbox').fill('saída');
  await expect(rows).toHaveCount(12);
  await tap(page, 'Cancelar');
  await expect(rows).toHaveCount(24);
  await expectAccessible(page);

  // After a failed load, the rows of the previous period are not shown under the new dates.
  server.fail({ path: /accesses$/, how: 'refuse' });
  await field(page, 'Data inicial').click();
  await pickOnWheels(page, dayIn(-1));
  await expect(page.getByText('Não foi possível obter os dados de acesso')).toBeVisible();
  await expect(rows).toHaveCount(0);
});
