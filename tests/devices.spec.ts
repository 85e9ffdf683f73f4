/*
 * Follows requests for access devices from the form to the decision of the staff, and ends with
 * the list of a unit's accesses. Tests put requests, vehicles or events into the mock server, act
 * as a resident or as staff, and compare the cards with the queries and changes that the server
 * has noted. Several of them hold a reply back or refuse a request, to show that late answers do
 * not overwrite newer choices and that failures lose nothing.
 */
import type { Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { type App, expect, type MockServer, test } from './app';
import { pickUnits } from './gate-steps';
import {
  changes,
  expectAccessible,
  field,
  hold,
  personOf,
  pullDown,
  readAlert,
  select,
  tap,
  unitNamed,
} from './steps';

/**
 * Fits the list of one unit and the list of the whole condominium, but not the path of a single
 * request, which goes on with its id.
 */
const REQUESTS = /device-requests$/;

const open = (app: App, who: string) => app.open({ as: `${who}@lotmira.test`, at: 'request.devices' });
const cards = (page: Page) => page.locator('item-card');
/**
 * Finds the buttons inside the cards with this text. A card without options yields none, which
 * tests check with a count of zero.
 */
const options = (page: Page, text: string) => cards(page).filter({ hasText: text }).getByRole('button');
const queries = ({ requests }: MockServer) =>
  requests.filter(({ method, path }) => method === 'GET' && REQUESTS.test(path)).map(({ query }) => query);

/** Adds a pending request by Júlia for her car. */
function addRequest(server: MockServer, fields: object = {}) {
  const { _id: residence, condo } = unitNamed(server, '204C');
  const user = personOf(server, 'julia')._id;
  const condoVehicle = server.add('vehicles', {
    condo,
    residence,
    type: 'CAR',
    model: 'Fusca',
    plate: 'ABC1D23',
  })._id;
  // The defaults come first, so `fields` can replace each of them. As `request` is itself spread
  // last below, `fields` could even replace the unit or the user.
  const request = {
    type: 'TP',
    quantity: 1,
    requestStatus: 'PENDING',
    requestDescription: 'Tag (nova)',
    ...fields,
  };
  return server.add('deviceRequests', { condo, residence, user, createdBy: user, condoVehicle, ...request });
}

/**
 * `action` is the verb on the button, so 'Aprovar' taps 'Aprovar solicitação'. It returns after
 * 'Continuar' without waiting for a reply, which lets tests look at the card while the decision is
 * being sent.
 */
async function decide(page: Page, card: string, action: string, reason: string) {
  await options(page, card).click();
  await tap(page, `${action} solicitação`);
  await field(page, 'informe o motivo').fill(reason);
  await tap(page, 'Continuar');
}

test('a resident requests a tag, and staff approve it', async ({ app, browser, server }) => {
  const { _id: residence, condo } = unitNamed(server, '204C');
  const car = server.add('vehicles', { condo, residence, type: 'CAR', model: 'Fusca', plate: 'ABC1D23' });
  // Empties the array in place, so that the server, which holds the same array, has no requests
  // either.
  server.data.deviceRequests.length = 0;
  const page = await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Dispositivos de acesso');
  await expect(page.getByText('Não existe nenhuma solicitação criada')).toBeVisible();
  await tap(page, 'Solicitar dispositivo');
  await select(page, 'Condômino', 'Júlia Ferraz');
  await select(page, 'Veiculo', 'Fusca - ABC1D23');
  await select(page, 'Tipo', 'Tag sem parar (veículo)');
  await expect(page.getByText('Alterar imagem')).toBeHidden();
  // Zero is out of range and must lock 'Criar', although everything else is filled in. With 2 the
  // button works again.
  await field(page, 'Quantidade').fill('0');
  await field(page, 'Informações adicionais:').fill('Carro novo');
  await field(page, 'Quantidade').blur();
  await expect(page.getByRole('button', { name: 'Criar' })).toBeDisabled();
  await field(page, 'Quantidade').fill('2');
  await expectAccessible(page);
  server.fail({ method: 'POST', path: REQUESTS, how: 'refuse' });
  await tap(page, 'Criar');
  expect(await readAlert(page)).toContain('Não foi possível criar a solicitação');
  await tap(page, 'Criar');
  await expect(cards(page)).toHaveText(
    /Júlia Ferraz.*Pendente\s*Unidade: 204C\s*Usuario: Júlia Ferraz\s*Veiculo: Fusca - ABC1D23\s*Tipo: Tag passivo \(veícular\)\s*Quantidade: 2/,
  );
  const user = personOf(server, 'julia')._id;
  // Index 1 is the repeated request, after the refused one at index 0. It must carry the full
  // form, with the quantity as a number.
  expect(changes(server)[1]).toEqual([
    'POST',
    `residences/${residence}/device-requests`,
    { type: 'TP', user, requestDescription: 'Carro novo', residence, quantity: 2, condoVehicle: car._id },
  ]);

  const desk = await app.open({ as: 'rogerio@lotmira.test', on: await browser.newPage() });
  await desk.getByRole('button', { name: 'Dispositivos de acesso' }).first().click();
  await decide(desk, 'Carro novo', 'Aprovar', 'Retire na portaria');
  await expect(desk).toHaveURL(/dashboard$/);
  // The resident's page is still open with the old list. Pulling it down loads the decision, after
  // which the card has no options any more.
  await pullDown(page);
  await expect(cards(page)).toHaveText(/Aprovado.*Conclusão: Retire na portaria/);
  await expect(options(page, 'Carro novo')).toHaveCount(0);
});

test('a resident sees the requests of all own units, edits one, and cancels it with a reason', async ({
  app,
  server,
}) => {
  const second = unitNamed(server, '101A');
  addToUnit(second, personOf(server, 'julia'), 'users');
  // Their descriptions are empty, so that 'Tag (nova)' fits just the pending request added next.
  for (let more = 0; more < 3; more++)
    addRequest(server, { requestStatus: 'APPROVED', requestDescription: '' });
  const { _id, residence, user, condoVehicle } = addRequest(server, { type: 'TA' });
  const page = await open(app, 'julia');
  // Four requests are added here, so two of the six come from the server's own data. One of these
  // belongs to 101A, the unit added above.
  await expect(cards(page)).toHaveCount(6);
  await expect(cards(page).last()).toContainText('101A');
  await expect(options(page, '101A')).toHaveCount(0);
  await cards(page).last().scrollIntoViewIfNeeded();

  await options(page, 'Tag (nova)').click();
  // The exact list also shows that a resident is not offered to approve or reject.
  await expect(page.locator('ion-action-sheet button')).toHaveText([
    'Cancelar solicitação',
    'Editar solicitação',
    'Cancelar',
  ]);
  // One query for each of the two units, without page or limit, so these lists are loaded whole.
  // The scrolling above would have caused a further query if they were paged.
  expect(queries(server).map(query => query['$page'] ?? query['$limit'])).toEqual([undefined, undefined]);
  await tap(page, 'Editar solicitação');
  await expect(page.getByRole('button', { name: /Fusca/ })).toBeVisible();
  await field(page, 'Quantidade').fill('3');
  await tap(page, 'Editar');
  await expect(cards(page).filter({ hasText: 'Tag (nova)' })).toContainText('Quantidade: 3');

  // An empty reason is turned down on the page itself: the changes below contain one cancellation,
  // the one with 'Vendi'.
  await decide(page, 'Tag (nova)', 'Cancelar', '');
  await expect(page.getByText('Para Cancelar, uma observação é obrigatoria!')).toBeVisible();
  await readAlert(page);
  await decide(page, 'Tag (nova)', 'Cancelar', 'Vendi');
  await expect(cards(page).filter({ hasText: 'Tag (nova)' })).toContainText('Cancelado');
  const path = `residences/${residence}/device-requests/${_id}`;
  expect(changes(server)).toEqual([
    [
      'PUT',
      path,
      { type: 'TA', user, requestDescription: 'Tag (nova)', residence, quantity: 3, condoVehicle },
    ],
    ['PUT', `${path}/cancel`, { requestStatusDescription: 'Vendi' }],
  ]);
});

test('choosing another unit clears resident and vehicle, and ignores late replies about the one before', async ({
  app,
  page,
  server,
}) => {
  const request = addRequest(server);
  const slow = unitNamed(server, '101A');
  const last = unitNamed(server, '302A');
  const late = Promise.withResolvers<void>();
  // Holds back all that is asked about 101A until `late` is resolved. The last star stands for one
  // part of the path, such as the users or the vehicles.
  await page.route(`**/residences/${slow._id}/*`, route => late.promise.then(() => route.continue()));
  await open(app, 'severino');
  await options(page, 'Tag (nova)').click();
  await tap(page, 'Editar solicitação');
  await expect(page.getByRole('button', { name: /^Condômino.*Júlia/ })).toBeVisible();
  await tap(page, 'Alterar');
  await pickUnits(page, '101A');
  // The old resident and vehicle must go at once, while the lists of the new unit are still on
  // their way. Saving is locked until a resident is chosen again.
  await expect(page.locator('new-request-devices-page').getByText(/Júlia|Fusca/)).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Editar', exact: true })).toBeDisabled();

  // The refusal meets the users of 302A, because the request for those of 101A is still held back
  // and has not reached the server.
  server.fail({ path: /residences\/.*\/users$/, how: 'refuse' });
  await tap(page, 'Alterar');
  await pickUnits(page, '302A');
  await tap(page, 'Tentar novamente');
  // The replies for 101A now come after those for 302A. If they were not ignored, Helena could not
  // be chosen below.
  late.resolve();
  await select(page, 'Condômino', 'Helena Duarte');
  await expect(field(page, 'Veiculo')).toHaveValue('Nenhum veículo cadastrado na(o) unidade');
  await tap(page, 'Editar');
  await expect(cards(page).first()).toContainText('302A');
  // Staff change a request under its own path, without the unit in front, unlike the resident
  // above. A unit without vehicles sends null.
  expect(changes(server)).toMatchObject([
    [
      'PUT',
      `device-requests/${request._id}`,
      { residence: last._id, user: personOf(server, 'helena')._id, condoVehicle: null },
    ],
  ]);
});

test('a request is sent once its picture is uploaded, and residents can choose the unit for facial access', async ({
  app,
  page,
  server,
}) => {
  server.data.condos[0]!['hikvision'] = { enabled: true };
  const second = unitNamed(server, '101A');
  addToUnit(second, personOf(server, 'julia'), 'users');
  const store = await hold(page, /files\/upload/);
  await open(app, 'julia');
  await tap(page, 'Solicitar dispositivo');
  await select(page, 'Condômino', 'Júlia Ferraz');
  // The unit is offered once 'Facial' is the type, which is why it is hidden here and can be
  // selected two lines below.
  await expect(page.getByRole('button', { name: /^Unidade/ })).toBeHidden();
  await select(page, 'Tipo', 'Facial');
  await select(page, 'Unidade', '101A', 'Ok');
  // The change of unit has cleared the resident, so the form is incomplete until the same name is
  // chosen again.
  await expect(page.getByRole('button', { name: 'Criar' })).toBeDisabled();
  await select(page, 'Condômino', 'Júlia Ferraz');

  await tap(page, 'Alterar imagem');
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Do arquivo');
  await (await chooser).setFiles('src/assets/img/no-image.png');
  // Changing the type afterwards must drop neither the picture nor the unit: the request below
  // goes to 101A with the uploaded file.
  await select(page, 'Tipo', 'Biometria');
  await tap(page, 'Criar');
  await expect(page.getByLabel('Enviando arquivos')).toBeVisible();
  store();
  await expect(cards(page).filter({ hasText: /Pendente.*Biometria/s })).toBeVisible();
  expect(changes(server).at(-1)).toMatchObject([
    'POST',
    `residences/${second._id}/device-requests`,
    { type: 'BM', picture: { _id: server.data.files.at(-1)!._id, url: expect.any(String) } },
  ]);
});

test('further pages use the applied filter, not the one that is being edited', async ({ app, server }) => {
  addRequest(server);
  for (let more = 0; more < 12; more++) addRequest(server, { requestDescription: `Pedido ${more}` });
  const page = await open(app, 'helena');
  await expect(cards(page).first()).toBeVisible();
  const year = new Date().getFullYear();
  // Five requests to a page, from the start of the current year. Midnight is 03:00 in UTC, as the
  // local time is three hours behind.
  expect(queries(server)[0]).toMatchObject({
    $page: '0',
    $limit: '5',
    createdAt: { $gte: `${year}-01-01T03:00:00.000Z` },
  });

  await tap(page, 'Filtros');
  // Typed but not applied yet. The open bracket and the capitals check that the text is later
  // searched literally and without regard to case.
  await field(page, 'Descrição').fill('tag (NOVA');
  // Each scroll to the last card loads five more, so the steps are repeated until all twenty are
  // there. With the new text applied, just one would be left.
  await expect(async () => {
    await cards(page).last().scrollIntoViewIfNeeded();
    expect(await cards(page).count()).toBe(20);
  }).toPass();
  await select(page, 'Status', 'Pendentes', 'Ok');
  await field(page, 'Selecionar unidade...').click();
  await pickUnits(page, '204C');
  await tap(page, 'Buscar');
  await expect(cards(page)).toHaveText([/Tag \(nova\)/]);
  expect(queries(server).at(-1)).toMatchObject({
    requestStatus: 'PENDING',
    residence: unitNamed(server, '204C')._id,
  });

  // A late reply to the search before must be ignored.
  const release = await hold(page, /device-requests.*NOVA/);
  // The first 'Buscar' sends the search that is held back, and 'Resetar' then starts one without a
  // filter while the other is still open.
  for (const button of ['Filtros', 'Buscar', 'Filtros', 'Resetar']) await tap(page, button);
  await expect(cards(page).nth(4)).toBeVisible();
  release();
  // The keys show that the reset removes description, status and unit, and also the start date of
  // the first query.
  expect(Object.keys(queries(server).at(-1)!)).toEqual([
    '$select',
    '$populate',
    'condo',
    '$sort',
    '$page',
    '$limit',
  ]);

  // Refuses up to nine requests, so that another attempt does not hide the error. The cards loaded
  // before have to stay.
  server.fail({ path: REQUESTS, how: 'refuse', times: 9 });
  await pullDown(page);
  await expect(page.getByText('Erro ao sincronizar com o servidor')).toBeVisible();
  await expect(cards(page).nth(4)).toBeAttached();
});

test('a request has no options while a decision is sent, and the reply closes only the page of the requests', async ({
  app,
  page,
  server,
}) => {
  addRequest(server);
  // Starts at the dashboard, so that the page of the requests lies above it and can be closed
  // after a decision.
  await app.open({ as: 'rogerio@lotmira.test' });
  await page.getByRole('button', { name: 'Dispositivos de acesso' }).first().click();
  server.fail({ path: /reject$/, how: 'refuse' });
  await decide(page, 'Tag (nova)', 'Recusar', 'Não há tags');
  await expect(page.getByText('Não foi possível atualizar a solicitação')).toBeVisible();
  await readAlert(page);

  const release = await hold(page, /approve$/);
  await decide(page, 'Tag (nova)', 'Aprovar', '');
  await expect(cards(page).first().getByLabel('Enviando')).toBeVisible();
  // Without options, no second decision can be made while the first is on its way.
  await expect(options(page, 'Tag (nova)')).toHaveCount(0);
  await tap(page, 'Solicitar dispositivo');
  await page.getByRole('button', { name: 'Selecione um(a) unidade para continuar...' }).click();
  await pickUnits(page, '204C');
  // The reply arrives while the form for a new request is on top. The page below it is removed,
  // but the form must stay open with its unit.
  release();
  await expect(page.locator('request-devices-page')).toHaveCount(0);
  await expect(field(page, 'Unidade')).toHaveValue('204C');
  expect(changes(server).at(-1)![2]).toEqual({ requestStatusDescription: '' });
});

test("a unit's accesses are loaded ten at a time, and missing values are shown as a dash", async ({
  app,
  server,
}) => {
  const { _id: residence, condo } = unitNamed(server, '502B');
  const createdBy = personOf(server, 'severino')._id;
  // Has little more than a type and a date, so that the card has to show a dash for the rest. Its
  // early date puts it at the end of the list.
  server.add('hardwareEvents', {
    condo,
    residence,
    createdBy,
    deviceType: 'NFC',
    createdAt: '2024-02-03T17:05:09.000Z',
  });
  server.fail({ path: /hardware-events/, how: 'refuse' });
  const page = await app.open({ as: 'marcos@lotmira.test' });
  await tap(page, 'Minhas Unidades');
  await tap(page, 'Opções');
  await tap(page, 'Acessos de moradores');
  await expect(page.getByText('Não foi possível obter os dados de acesso de moradores')).toBeVisible();
  await tap(page, 'Tentar novamente');
  const accesses = page.locator('hardware-events-history-modal item-card');
  await expect(page.getByText('Acessos para 502B')).toBeVisible();
  await expectAccessible(page);
  await expect(accesses.first()).toHaveText(
    /Marcos Andrade\s*Entrada de veículo\s*Veículo: FIAT-FQA4B21.*Tag passivo/,
  );
  // Scrolls until all are loaded: 26 accesses make two pages of ten and one of six.
  await expect(async () => {
    await accesses.last().scrollIntoViewIfNeeded();
    expect(await accesses.count()).toBe(26);
  }).toPass();
  // The time is shown three hours behind UTC, so 17:05:09 becomes 14:05:09.
  await expect(accesses.last()).toHaveText(
    /Severino Lima\s*-\s*Veículo: -\s*Serial: -\s*Tipo de dispositivo: NFC\s*Local: -\s*Data: 03\/02\/24 - 14:05:09/,
  );
  const pages = server.requests
    .filter(({ path }) => path.endsWith('hardware-events'))
    .map(({ query }) => query['$page']);
  // Page 0 is there twice because its first request was refused and then repeated.
  expect(pages).toEqual(['0', '0', '1', '2']);
});
