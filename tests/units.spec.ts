/*
 * Covers how an administrator manages the units of a condominium: listing and searching, creating
 * them singly or with the wizard, answering requests, emptying and deleting, and changing
 * settings, and finally how a condominium itself is created. The helpers at the top bring the app
 * to the page in question, and the tests then compare what the user sees with what the mock server
 * received or stored. Much of the checking concerns failures: a fault refuses a request a set
 * number of times, and the test repeats the action to show that nothing was lost, doubled or
 * overwritten. Records of `server.data` are live, so a test can change them while the app is open,
 * as another user would.
 */
import type { Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { type App, expect, type MockServer, test } from './app';
import {
  changes,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  section,
  select,
  sent,
  swapPages,
  tap,
  unitNamed,
} from './steps';

// Rogério administers the sixty apartments of the demo condominium. Marcos owns 502B, which has records of every kind.

const UNIT = 'condos/:condo/residences/:residence';

const condoOf = ({ data }: MockServer) => data.condos[0]!;
const openUnits = (app: App) => app.open({ as: 'rogerio@lotmira.test', at: 'residences' });
/**
 * Bound to the list page, because the wizard and the picker show `item-row` elements too.
 */
const rows = (page: Page) => page.locator('condo-residences-page item-row');

/**
 * Searches first, because a unit far down the list has no row until the user scrolls. The heading
 * confirms that the unit's page is open before the caller goes on.
 */
async function openUnit(page: Page, name: string) {
  await page.getByRole('searchbox').fill(name);
  await tap(page, name);
  await expect(page.getByRole('heading', { level: 1, name })).toBeVisible();
}

/**
 * Answers the question with 'Sim' and returns its text. It doesn't wait for the action itself, so
 * callers must check the outcome.
 */
async function option(page: Page, name: string) {
  await tap(page, 'Opções');
  await tap(page, name);
  return readAlert(page, 'Sim');
}

/**
 * Fills in the first two steps of the wizard. The number of blocks follows from the names:
 * `describeBuilding(page, 2, 2, 'a')` describes one block with 2 × 2 = 4 apartments. Nothing here
 * checks that the third step opens, so a test can also pass names that the second step rejects.
 */
async function describeBuilding(page: Page, floors: number, doors: number, ...blocks: string[]) {
  await field(page, 'Número de blocos').fill(String(blocks.length));
  await field(page, 'Número de andares').fill(String(floors));
  await field(page, 'Número de apartamentos').fill(String(doors));
  await page.getByText('Sim', { exact: true }).last().click({ force: true });
  await tap(page, 'Avançar');
  for (const [index, name] of blocks.entries()) await field(page, `Nome do bloco ${index + 1}`).fill(name);
  // The first step has a button with the same label, so the search is limited to the page of the
  // second step.
  await tap(page.locator('residence-wizard-step-two-page'), 'Avançar');
}

async function openWizard(app: App) {
  const page = await openUnits(app);
  await tap(page, 'Criar unidade');
  await tap(page, 'Criar várias unidades');
  return page;
}

test('the units are loaded in pages, those with requests first, and found by the exact text', async ({
  app,
  server,
}) => {
  const condo = condoOf(server)._id;
  // The unit number 61, with characters that have a meaning in regular expressions.
  server.add('residences', { condo, identification: 'Loja (1)' });
  const { _id: user } = personOf(server, 'rogerio');
  const notification = server.add('notifications', { type: 'USER-NEW-RESIDENCE-REQUESTER', user, condo });
  const page = await app.open({ as: 'rogerio@lotmira.test' });
  // `[^M]*` excludes the tile 'Minhas Unidades', which also ends in 'Unidades'.
  const tile = page.getByRole('button', { name: /^[^M]*Unidades/ });
  // Waits for the number on the tile, so that the tap comes after the data has loaded.
  await expect(tile).toHaveText(/\d/);
  await tile.click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Unidades (61)');
  await expect(rows(page).first()).toContainText('| Solicitações: 1');
  await expect(rows(page)).toHaveCount(51);
  // `notification` is the server's own record, so its `read` changes as soon as the app has marked
  // it.
  await expect.poll(() => notification.read).toBe(true);
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(rows(page)).toHaveCount(61);

  server.fail({ path: 'condos/:condo/residences', how: 'refuse' });
  // The blanks at both ends must be dropped and the parenthesis taken literally: what remains, 'a
  // (1', is part of 'Loja (1)'. As a regular expression it would be invalid.
  await page.getByRole('searchbox').fill(' a (1 ');
  await expect(page.getByText('Não foi possível obter os dados das(os) unidades, clique')).toBeVisible();
  // The long list of the previous search must not stay on the screen under the new text.
  await expect(rows(page)).toHaveCount(1);
  await tap(page, 'Tentar novamente');
  await expect(rows(page).last()).toHaveText(
    /Loja \(1\)\s*Condôminos: Unidade vazia\(o\)\s*Ramal: Não cadastrado/,
  );
});

test('the wizard creates the apartments that are missing, and residents can no longer create any', async ({
  app,
  server,
}) => {
  const condo = condoOf(server);
  // Starts from the permitted state, so that the change to 'PROHIBITED' at the end can be seen.
  condo.params['residenceCreation'] = 'PERMITTED';
  const page = await openWizard(app);
  // Typed key by key, so that the field handles the letter as it would for a user. What remains
  // counts as zero.
  await field(page, 'Número de andares').pressSequentially('0a0');
  await tap(page, 'Avançar');
  await expect(page.getByText('* Número de blocos é obrigatório')).toBeVisible();
  await expect(page.getByText('* Número de andares não pode ser zero')).toBeVisible();
  // 'a' and 'A' are the same block, because names are compared without regard to case. The wizard
  // therefore stays on its second step until one is renamed.
  await describeBuilding(page, 1, 5, 'a', 'A');
  await expect(page.getByText('* Bloco já adicionado').last()).toBeVisible();
  await field(page, 'Nome do bloco 2').fill('d');
  await tap(page.locator('residence-wizard-step-two-page'), 'Avançar');

  await tap(page, 'Bloco D');
  await expectAccessible(page);
  for (const name of ['102D', '103D', '104D']) {
    await tap(page, `Remover ${name}`);
    expect(await readAlert(page, 'Remover')).toContain(`Deseja remover o apartamento ${name}?`);
  }
  // One floor with five doors gives five apartments per block. Block D has lost three of them,
  // which leaves 5 + 2 = 7 to create.
  await expect(page.locator('residence-wizard-step-three-page item-row')).toHaveText([
    /A\s*5 apartamentos/,
    /D\s*2 apartamentos/,
  ]);
  server.fail({ method: 'POST', path: /residences$/, how: 'refuse' });
  await tap(page, 'Concluir');
  expect(await readAlert(page, 'Continuar')).toContain('Deseja realmente criar 7 apartamentos?');
  expect(await readAlert(page, 'Fechar')).toContain('Falha ao criar apartamentos');
  await tap(page, 'Concluir');
  await tap(page, 'Continuar');
  await expect(
    page.getByText('Apartamentos criados com sucesso! Clique em condomínio no menu'),
  ).toBeVisible();
  // The question spoke of seven apartments, but 101A to 104A exist already, so three are sent. For
  // '105A' the number is '105' and the block is 'A'.
  const apartments = ['105A', '101D', '105D'].map(identification => ({
    ...{ identification, number: identification.slice(0, 3), block: identification[3], type: 'APARTMENT' },
  }));
  // The refused request and its repetition must carry the same three apartments.
  expect(sent(server, 'POST', /residences$/)).toEqual([apartments, apartments]);
  await expect
    .poll(() => sent(server, 'PUT', /^condos\/\w+$/))
    .toEqual([{ params: { residenceCreation: 'PROHIBITED' } }]);

  // The picker no longer offers to create a unit.
  await tap(page, 'OK');
  await page.getByRole('button', { name: 'Minhas Unidades' }).click();
  await tap(page, 'Selecionar unidade');
  await page.getByRole('searchbox').fill('nenhuma');
  await expect(page.getByText('Nenhum(a) unidade foi encontrada(o) por esta busca')).toBeVisible();
});

test('the wizard creates nothing if all apartments exist', async ({ app, server }) => {
  const page = await openWizard(app);
  // Five floors with four doors are exactly the twenty apartments that block B already has.
  await describeBuilding(page, 5, 4, 'b');
  await tap(page, 'Concluir');
  await tap(page, 'Continuar');
  expect(await readAlert(page, 'Fechar')).toContain('Todos os apartamentos já existem.');
  // `changes` also lists refused requests, so an empty list means that the app didn't even try.
  expect(changes(server)).toEqual([]);
});

test('of the largest block only the rows near the visible ones are rendered, up to the last one', async ({
  app,
}) => {
  const page = await openWizard(app);
  // 99 floors with 99 doors give 9801 apartments in each block, far too many to render at once.
  await describeBuilding(page, 99, 99, 'x', 'y');
  await tap(page, 'Bloco X');
  await expect(page.getByText('Apartamento: 0101X')).toBeVisible();
  // The header of block Y follows the last row of block X, so scrolling to it must render the end
  // of X.
  await page.getByRole('button', { name: 'Bloco Y' }).scrollIntoViewIfNeeded();
  await expect(page.getByText('Apartamento: 99099X')).toBeVisible();
  expect(await page.getByText('Apartamento: ').count()).toBeLessThan(100);
  await tap(page, 'Bloco Y');
  // Being rendered isn't enough here: after a jump from deep within the list, the first row of Y
  // must be where the user can see it.
  await expect(page.getByText('Apartamento: 0101Y')).toBeInViewport();
});

test('a double tap creates one unit, and the form stays open if its name is taken', async ({
  app,
  server,
}) => {
  const page = await openUnits(app);
  await tap(page, 'Criar unidade');
  await tap(page, 'Criar um(a) unidade');
  const create = page.getByRole('button', { name: 'Criar', exact: true });
  await field(page, 'Número*').fill('1');
  // The number alone isn't sufficient, because the identification is required as well.
  await expect(create).toBeDisabled();
  await field(page, 'Identificação*').fill('101A');
  await create.click();
  await expect(
    page.getByText('Já existe um(a) unidade com essa identificação no(a) condomínio.'),
  ).toBeVisible();
  await field(page, 'Identificação*').fill('001');
  // `force` skips Playwright's checks of the button, so the second click isn't held back if the
  // first one has disabled it.
  await create.dblclick({ force: true });
  await expect(page.getByRole('button', { name: '001', exact: true })).toBeVisible();
  const body = { number: '1', block: '', extensionLine: '', obs: '', type: 'APARTMENT' };
  // Two requests in total: the one refused for its name, and a single one for the double tap.
  expect(sent(server, 'POST', /residences$/)).toEqual([
    { ...body, identification: '101A' },
    { ...body, identification: '001' },
  ]);
});

test('the postal code fills in the street of a house, and an unknown one keeps the typed street', async ({
  app,
  server,
}) => {
  // Set before the app opens. For houses the menu must not offer the wizard, which creates
  // apartments.
  condoOf(server).type = 'HOUSE';
  const page = await openUnits(app);
  await tap(page, 'Criar unidade');
  await expect(page.locator('ion-action-sheet').getByRole('button')).toHaveText([
    'Criar um(a) unidade',
    'Cancelar',
  ]);
  await tap(page, 'Criar um(a) unidade');
  // The lookup is tried three times, with three attempts each.
  server.fail({ path: 'ws/:cep/json', how: 'refuse', times: 8 });
  // Eight refusals leave the ninth attempt, the last of three times three, to succeed. The street
  // must still arrive.
  await field(page, 'CEP*').fill('01310100');
  await expect(field(page, 'Rua*')).toHaveValue('Avenida Paulista');
  await field(page, 'Rua*').fill('Rua Nova');
  await field(page, 'CEP*').fill('99999999');
  // The lookup has to end before the form is saved, or the test wouldn't show that its failure
  // leaves 'Rua Nova' alone.
  await expect(page.getByLabel('Buscando endereço')).toBeHidden();
  await field(page, 'Número*').fill('7');
  await field(page, 'Identificação*').fill('Casa 7');
  await tap(page, 'Criar');
  await expect
    .poll(() => sent(server, 'POST', /residences$/))
    .toMatchObject([{ type: 'HOUSE', zipCode: '99999-999', address: 'Rua Nova' }]);
});

test("an administrator answers a unit's requests and chooses its people", async ({ app, server }) => {
  const condo = condoOf(server)._id;
  const unit = server.add('residences', { condo, type: 'APARTMENT', identification: '001Z', block: 'Z' });
  // The three ask in this order, and the answers below depend on it.
  const [ana, rui, eva] = ['Ana', 'Rui', 'Eva'].map(firstName => {
    const person = server.add('users', { firstName, lastName: 'Quaresma', condos: [condo] });
    addToUnit(unit, person, 'requesters');
    return person;
  });
  // The label is stored with the person for this one unit, and must appear once Rui belongs to it.
  rui!.condoResidenceAttributes.push({ condo, residence: unit._id, userLabel: 'Inquilino' });
  const page = await openUnits(app);
  await openUnit(page, '001Z');
  const [requests, owner, residents] = ['Solicitações:', 'Proprietário:', 'Condôminos:'].map(name =>
    section(page, name),
  );
  await expect(requests!).toContainText('Ana Quaresma');
  await expect(owner!).toContainText('Esta(e) unidade não possui proprietário');
  // Answers the request at the top of the list. Answered requests disappear, so successive calls
  // reach Ana, then Rui, then Eva; a refused answer leaves the person at the top for the next
  // call.
  const answer = async (button: string) => {
    await requests!.getByRole('button', { name: button }).first().click();
    return readAlert(page, 'Sim');
  };

  expect(await answer('Aceitar')).toContain('adicionar o condômino Ana Quaresma na(o) unidade 001Z?');
  await expect(page.getByText('Condômino adicionado com sucesso.')).toBeVisible();
  // The unit had no owner, so the first person accepted becomes its owner. Rui, accepted after
  // her, becomes a resident.
  await expect(owner!).toContainText('Ana Quaresma');
  server.fail({ path: `${UNIT}/users/:user/approve`, how: 'refuse' });
  await answer('Aceitar');
  await expect(page.getByText('Não foi possível confirmar a solicitação. Tente novamente!')).toBeVisible();
  await answer('Aceitar');
  await expect(residents!).toContainText(/Rui Quaresma\s*Inquilino/);
  expect(await answer('Rejeitar')).toContain('excluir o condômino Eva Quaresma da(o) unidade 001Z?');
  await expect(requests!).toBeHidden();

  await tap(residents!, 'Adicionar');
  await page.locator('modal-resident-picker').getByRole('searchbox').fill('Quaresma');
  // Ana and Rui already belong to the unit, so of the three only Eva can be added.
  await expect(page.getByRole('radio')).toHaveCount(1);
  await page.getByRole('radio', { name: 'Eva Quaresma' }).click();
  await tap(page, 'Selecionar');
  await tap(residents!, 'Eva Quaresma');
  // Refuses the reload that follows the change, not the change itself. Eva must appear as the
  // owner all the same.
  server.fail({ method: 'GET', path: UNIT, how: 'refuse' });
  await tap(page, 'Definir como proprietário');
  await expect(page.getByText('Não foi possível atualizar os dados da(o) unidade.')).toBeVisible();
  await tap(owner!, 'Eva Quaresma');
  await tap(page, 'Excluir proprietário');
  await tap(page, 'Sim');
  await expect(owner!).toContainText('não possui proprietário');
  // Cuts each path after the unit's id and checks the order as well. Rui's approval appears twice,
  // because the refused attempt counts too.
  expect(changes(server).map(([method, path]) => `${method} ${String(path).split(unit._id)[1]}`)).toEqual([
    `PUT /users/${ana!._id}/voter`,
    ...Array(2).fill(`PUT /users/${rui!._id}/approve`),
    `DELETE /users/${eva!._id}`,
    `PUT /users/${eva!._id}`,
    `PUT /users/${eva!._id}/voter`,
    expect.stringMatching(/^DELETE \/voter\/?$/),
  ]);
});

test('an administrator who joins a unit can book for it at once', async ({ app, server }) => {
  const page = await openUnits(app);
  await openUnit(page, '101A');
  await tap(section(page, 'Condôminos:'), 'Adicionar');
  await page.locator('modal-resident-picker').getByRole('searchbox').fill('Rogério');
  await page.getByRole('radio', { name: 'Rogério' }).click();
  await tap(page, 'Selecionar');
  await expect(section(page, 'Condôminos:')).toContainText('Rogério');
  await tap(page, 'Voltar');
  // The first request belongs to the start. The second shows that the app has loaded the user
  // again, without which it wouldn't know of the new unit when 'Reservas' is tapped.
  await expect.poll(() => sent(server, 'GET', /^users\/me$/)).toHaveLength(2);
  // Both pages have a button 'Voltar'. The list must be in front before the next tap, or that tap
  // could hit the page being closed.
  await expect(page).toHaveURL(/#\/residences$/);
  await tap(page, 'Voltar');
  await tap(page, 'Reservas');
  await expect(page).toHaveURL(/#\/my\.reservations$/);
});

test('a unit is emptied, even of records that the page could not load, and then deleted', async ({
  app,
  server,
}) => {
  const unit = unitNamed(server, '502B');
  const { vehicles, dependents, pets } = server.data;
  // A function, so that it looks for the unit's records at the time of the call, after the app has
  // deleted them.
  const left = () => [...vehicles, ...dependents, ...pets].filter(({ residence }) => residence === unit._id);
  const page = await openUnits(app);
  // The first refusal hits the opening of the page, the second the attempt to empty the unit.
  server.fail({ path: `${UNIT}/pets`, how: 'refuse', times: 2 });
  await openUnit(page, '502B');
  await expect(page.getByText('Não foi possível obter os detalhes desta(e) unidade')).toBeVisible();
  const failure = page.getByText('Não foi possível esvaziar a(o) unidade. Tente novamente!');
  expect(await option(page, 'Esvaziar unidade')).toContain('Deseja realmente esvaziar a(o) unidade 502B?');
  await expect(failure).toBeVisible();
  // The pets couldn't be read, so nothing at all may have been deleted yet.
  expect(changes(server)).toEqual([]);

  // Now a single deletion fails halfway: vehicles and documents go, while the dependent Otília
  // stays and is left for the next attempt.
  server.fail({ method: 'DELETE', path: `${UNIT}/dependents/:id`, how: 'refuse' });
  await option(page, 'Esvaziar unidade');
  await expect(page.locator('condo-residence-details-page')).toContainText('não possui veículos');
  await expect(section(page, 'Dependentes:')).toContainText('Otília');
  await expect(section(page, 'Documentos:')).toContainText('não possui documentos');
  await option(page, 'Esvaziar unidade');
  await expect(page.getByText('Unidade 502B esvaziada(o) com sucesso!')).toBeVisible();
  expect(left()).toEqual([]);
  // The unit loses its people, owner and documents, but keeps its emergency contacts.
  expect(unit).toMatchObject({
    users: [],
    voter: null,
    documents: [],
    emergencyContacts: [{ name: 'Paula Andrade' }],
  });
  await option(page, 'Esvaziar unidade');
  await expect(page.getByText('Não existem dados a serem removidos da(o) unidade')).toBeVisible();

  expect(await option(page, 'Excluir unidade')).toContain('excluir a(o) unidade 502B permanentemente?');
  await expect(page.getByText('Nenhum(a) unidade encontrada(o)')).toBeVisible();
});

test("a unit's switches start from the values in the list if loading fails, and stay as set if saving fails", async ({
  app,
  server,
}) => {
  const unit = unitNamed(server, '502B');
  // Stored before the app opens, so that the list already delivers these values. The form needs
  // them while its own request is refused.
  Object.assign(unit.params, { residentCanUseVirtualKey: false, lastPanicEventUpdatedBy: unit.voter });
  const page = await openUnits(app);
  await openUnit(page, '502B');
  await expect(section(page, 'Pets:')).toBeVisible();
  await expectAccessible(page);
  const settings = () => tap(page.locator('condo-residence-details-page'), 'Configurações');
  // When the form opens, and before each save.
  server.fail({ method: 'GET', path: UNIT, how: 'refuse', times: 3 });
  await settings();
  await expect(page.getByText('Não foi possível carregar os dados')).toBeVisible();
  // The value false can come only from the list here, since loading has just failed.
  await expect(page.getByRole('switch', { name: 'Chave virtual Os' })).not.toBeChecked();
  await page
    .getByRole('switch', { name: 'Os condôminos da(o) unidade 502B podem utilizar o QRCode' })
    .click();
  server.fail({ method: 'PUT', path: UNIT, how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain(
    'Não foi possível atualizar as configurações da(o) unidade, tente novamente!',
  );
  await tap(page, 'Salvar');
  await expect(page.getByText('Configurações salvas com sucesso')).toBeVisible();
  // The last request carries all five switches: the QRCode one was tapped, the virtual key one
  // comes from the list, and the other three are on. The refused save must not have reset the
  // tapped one.
  expect(sent(server, 'PUT', /residences/).at(-1)).toEqual({
    params: {
      residentCanUseQRCode: false,
      residentCanShareVisitorQRCode: true,
      residentCanUseVirtualKey: false,
      residentCanUseKeyboardApp: true,
      residentCanUsePanicEvent: true,
    },
  });

  await expect(page.locator('modal-residence-config')).toBeHidden();
  // Changed behind the app's back. The three refusals are used up, so the reopened form must show
  // the stored value instead of the one it saved.
  unit.params['residentCanUseKeyboardApp'] = false;
  await settings();
  await expect(page.getByText('Ultima alteração por: Marcos Andrade')).toBeVisible();
  await expect(page.getByRole('switch', { name: 'Aplicativo do teclado' })).not.toBeChecked();
});

test('saving a switch before the stored values have loaded changes no other switch', async ({
  app,
  server,
}) => {
  const unit = unitNamed(server, '502B');
  const page = await openUnits(app);
  await openUnit(page, '502B');
  await expect(section(page, 'Pets:')).toBeVisible();
  // The page has already loaded the unit with this switch on, so from now on its copy is out of
  // date.
  unit.params['residentCanUseVirtualKey'] = false;
  // Holds back the stored values until `release` is called, which makes sure that the tap on
  // 'Salvar' comes first.
  const release = await hold(page, /select=params/);
  await tap(page.locator('condo-residence-details-page'), 'Configurações');
  await page.getByRole('switch', { name: /^QRCode/ }).click();
  await tap(page, 'Salvar');
  release();
  await expect(page.getByText('Configurações salvas com sucesso')).toBeVisible();
  // The tapped switch is saved, and the other keeps the newer value from the server. Sending the
  // page's old copy would have turned the virtual key on again.
  expect(unit.params).toMatchObject({ residentCanUseQRCode: false, residentCanUseVirtualKey: false });
});

test('hiding the owners keeps all other settings, even those that have changed since the log-in', async ({
  app,
  server,
}) => {
  const condo = condoOf(server);
  const page = await openUnits(app);
  await tap(page, 'Configurações');
  // Includes a setting from another area and one right beside the switch, to catch a save that
  // replaces either the whole object or the whole `residences` part.
  const newer = { accessLiberation: { maxDays: 7 }, residences: { voterCanAddResidenceUser: false } };
  condo['generalParams'] = newer;
  await page.getByRole('switch').click();
  server.fail({ method: 'PUT', path: 'condos/:condo', how: 'refuse' });
  await tap(page, 'Salvar');
  await expect(page.getByText('Não foi possível processar sua solicitação. Tente novamente!')).toBeVisible();
  await tap(page, 'Salvar');
  await expect(page.getByRole('switch')).toBeHidden();
  // The expected result is the newer settings plus one added value. Settings known from the log-in
  // would bring back the older ones.
  expect(condo['generalParams']).toEqual({
    ...newer,
    residences: { ...newer.residences, residentCanViewVoter: false },
  });
  await tap(page, 'Configurações');
  await expect(page.getByRole('switch')).not.toBeChecked();
});

/**
 * `address` is what the postal code is expected to fill in, not what is saved: the street is
 * overwritten afterwards.
 */
async function describeCondo(page: Page, zipCode: string, address: string, type: string) {
  await field(page, 'Nome do condomínio: *').fill('Solar das Flores');
  await field(page, 'Telefone:').fill('1132145500');
  await field(page, 'CEP:').fill(zipCode);
  // The focus moves on when the lookup has finished. Typing the street earlier would risk that the
  // reply replaces it.
  await expect(field(page, 'Número: *')).toBeFocused();
  await expect(field(page, 'Endereço: *')).toHaveValue(address);
  await field(page, 'Endereço: *').fill('Rua das Flores');
  await field(page, 'Número: *').fill('12');
  await select(page, 'Tipo', type);
}

test('a new condominium completes the sign-up, is created only once, and leads to the wizard', async ({
  app,
  page,
  server,
}) => {
  // Has to come before `open`, because it rewrites the scripts while they load. Bruno has no
  // condominium, so he starts on the second step of the sign-up, where the swapped page now
  // appears.
  await swapPages(page, 'AddNewCondoPage', 'SignUpStepTwoPage');
  await app.open({ as: 'bruno@lotmira.test' });
  await tap(page, 'Finalizar');
  await expect(page.getByText('* Selecione o tipo do condomínio')).toBeVisible();
  await describeCondo(page, '01310100', 'Avenida Paulista, Bela Vista', 'Apartamentos');
  server.fail({ method: 'PUT', path: 'users/:user/defaultCondo/:condo', how: 'refuse', times: 3 });
  // Registered after the app has opened, so that the start itself can still load the user.
  server.fail({ method: 'GET', path: 'users/me', how: 'refuse' });
  await tap(page, 'Finalizar');
  expect(await readAlert(page)).toContain('Não foi possível criar o condomínio.');
  const condo = server.data.condos.at(-1)!;
  // The alert speaks of a failure, yet the condominium exists and is already Bruno's default. The
  // next tap must therefore continue from there instead of creating a second one.
  expect(personOf(server, 'bruno').defaultCondo).toBe(condo._id);
  await tap(page, 'Finalizar');
  await expect(page.getByText('Condomínio criado com sucesso!')).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'SIM');
  // One request for two taps. Its city and state come from the postal code, since the test types
  // neither.
  expect(sent(server, 'POST', /^condos\/?$/)).toEqual([
    {
      ...{ name: 'Solar das Flores', type: 'APARTMENT', phones: ['1132145500'], zipCode: '01310-100' },
      ...{ address: 'Rua das Flores', number: '12', city: 'São Paulo', state: 'SP' },
    },
  ]);

  await describeBuilding(page, 2, 2, 'a');
  await tap(page, 'Concluir');
  await expect(page.getByText('Apartamentos criados com sucesso!')).toBeVisible();
  await expect(page).toHaveURL(/dashboard$/);
  // One block with two floors and two doors gives four units, and they must belong to the new
  // condominium.
  expect(server.data.residences.filter(unit => unit.condo === condo._id)).toHaveLength(4);
});

test('a user who has signed up returns to the previous page after creating a condominium', async ({
  app,
  page,
  server,
}) => {
  // Puts the page behind the tile 'Veículos', because Rogério has completed his sign-up and
  // doesn't pass through its steps.
  await swapPages(page, 'AddNewCondoPage', 'CondoVehiclesPage');
  await app.open({ as: 'rogerio@lotmira.test' });
  await page.getByRole('button', { name: 'Veículos' }).click();
  await describeCondo(page, '18130000', '', 'Casas');
  await tap(page, 'Finalizar');
  await expect(page.locator('add-new-condo-page')).toBeHidden();
  expect(server.data.condos.at(-1)).toMatchObject({ type: 'HOUSE', city: 'São Roque' });
  // He already has a condominium, so creating another must not change his user record or his
  // default.
  expect(sent(server, 'PUT', /^users/)).toEqual([]);
});
