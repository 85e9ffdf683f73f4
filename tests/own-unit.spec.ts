/*
 * Plays residents, owners and an administrator in a browser against a mock server, and checks how
 * people join, leave, own and configure a housing unit. A test arranges the server's data, opens
 * the app as one person and acts through the visible Portuguese labels. It then compares the
 * messages shown, and often the changes the server received, with what it expects. Failures are
 * registered on the mock before the step that triggers the request. The lists of changes are
 * compared in order, so moving a step also changes what the test must expect.
 */
import type { Page } from '@playwright/test';
import { addToUnit, takeFromUnit } from '../mock-server/people.ts';
import { expect, type MockServer, test } from './app';
import { changes, field, personOf, readAlert, receivePush, section, tap, unitNamed } from './steps';

// Marcos owns 502B and lives there. Júlia rents 204C. Helena, who manages the condominium, owns 302A and lives there.

const UNIT = 'condos/:condo/residences/:residence';

/**
 * The new user belongs to the condominium but to no unit, which is enough for the search for
 * people to find them. A test that needs them in a unit calls `addToUnit` as well.
 */
const neighbour = (server: MockServer, firstName: string) =>
  server.add('users', { firstName, lastName: 'Quaresma', condos: [server.data.condos[0]!._id] });

const openUnits = (page: Page) => page.getByRole('button', { name: 'Minhas Unidades' }).click();

/**
 * The same text serves as the search term and as the radio button's name, so it must fit exactly
 * one person: Playwright refuses to click when a locator matches several elements.
 */
async function pick(page: Page, name: string) {
  await page.getByPlaceholder('Busque o condômino').fill(name);
  await page.getByRole('radio', { name }).click();
  await tap(page, 'Selecionar');
}

test('an owner invites and removes people and hands the unit over', async ({ app, server }) => {
  const home = unitNamed(server, '502B');
  const ana = neighbour(server, 'Ana');
  const rui = neighbour(server, 'Rui');
  addToUnit(home, rui, 'users');
  const page = await app.open({ as: 'marcos@lotmira.test' });
  await openUnits(page);

  await tap(page, 'Convidar');
  await pick(page, 'Ana Quaresma');
  const toast = page.getByText('Solicitação foi enviada para a administração do seu condominio');
  await expect(toast).toBeVisible();
  await tap(page, 'OK');
  await expect(toast).toBeHidden();

  const residents = section(page, 'Condôminos:');
  // A double tap opens only one menu.
  await residents.getByText('Rui Quaresma').dblclick();
  await tap(page, 'Remover');
  expect(await readAlert(page, 'Sim')).toContain(
    'Você realmente deseja remover o condômino Rui Quaresma da(o) unidade 502B?',
  );
  await expect(residents).not.toContainText('Rui');

  await tap(page, 'Alterar');
  await pick(page, 'Rui Quaresma');
  await expect(section(page, 'Proprietário:')).toContainText('Rui Quaresma');
  await expect(page.getByRole('button', { name: 'Alterar' })).toBeHidden();
  // Polling gives the last request time to arrive. Rui occurs twice, told apart by the path: the
  // DELETE ends his residence, and the PUT on `/voter` makes him the owner.
  await expect
    .poll(() => changes(server))
    .toEqual([
      ['PUT', `residences/${home._id}/users/${ana._id}`, {}],
      ['DELETE', `residences/${home._id}/users/${rui._id}`, undefined],
      ['PUT', `residences/${home._id}/users/${rui._id}/voter`, {}],
    ]);
});

test('an owner who lives elsewhere no longer sees the unit after handing it over', async ({
  app,
  server,
}) => {
  // From here on Marcos owns the unit without living in it. Handing it over cuts his last tie to
  // it, hence the page without units at the end, whereas in the test above he is still a resident.
  takeFromUnit(unitNamed(server, '502B'), personOf(server, 'marcos'), 'users');
  neighbour(server, 'Ana');
  const page = await app.open({ as: 'marcos@lotmira.test' });
  await openUnits(page);
  await expect(page.getByText('Esta(e) unidade não possui condôminos')).toBeVisible();
  await section(page, 'Proprietário:').getByText('Marcos Andrade').click();
  // Looking inside the action sheet matters, because the page itself also has an "Alterar" button
  // for an owner, as the first test shows.
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Alterar' }).click();
  await pick(page, 'Ana Quaresma');
  await expect(page.getByText('Você ainda não possui um(a) unidade')).toBeVisible();
});

test('a resident moves out and asks to join another unit', async ({ app, server }) => {
  const { _id: left } = unitNamed(server, '204C');
  const { _id: wanted } = unitNamed(server, '101A');
  const { _id: julia } = personOf(server, 'julia');
  const page = await app.open({ as: 'julia@lotmira.test' });
  await openUnits(page);
  const residents = section(page, 'Condôminos:');
  await residents.locator('img').click();
  await tap(page, 'Fechar');
  await residents.getByText('Júlia Ferraz').click();
  await tap(page, 'Sair');
  expect(await readAlert(page, 'Sim')).toContain(
    'Você realmente deseja deixar de ser condômino da(o) unidade 204C?',
  );
  await tap(page, 'Selecionar unidade');
  await page.getByText('101A').click();
  await tap(page, 'Selecionar');
  await expect(
    page.getByText('Aguardando aprovação de algum administrador ou do proprietário da(o) unidade.'),
  ).toBeVisible();
  await expect
    .poll(() => changes(server))
    .toEqual([
      ['DELETE', `residences/${left}/users/${julia}`, undefined],
      ['PUT', `residences/${wanted}/users/${julia}`, {}],
    ]);
  // Júlia is merely a requester of 101A, so the app must not fetch its household. The check comes
  // after the waiting message and the recorded PUT; made earlier, it could pass before such a
  // request was sent.
  expect(server.requests.some(({ path }) => path.endsWith(`${wanted}/pets`))).toBe(false);
});

test('a user who leaves the last unit and chooses another one can book only between these two', async ({
  app,
  server,
}) => {
  // With this setting the choice of 101A takes effect at once: Júlia appears among the residents,
  // where the test above ends with a request awaiting approval.
  server.data.condos[0]!.params['newUsers'] = 'NO_NEED_REQUEST';
  const page = await app.open({ as: 'julia@lotmira.test' });
  await openUnits(page);
  await section(page, 'Condôminos:').getByText('Júlia Ferraz').click();
  await tap(page, 'Sair');
  await readAlert(page, 'Sim');
  await expect(page.getByText('Você ainda não possui um(a) unidade')).toBeVisible();
  await tap(page, 'Voltar');
  await page.getByRole('button', { name: 'Reservas' }).first().click();
  await tap(page.getByRole('alertdialog', { name: 'Residência não encontrada' }), 'Selecionar');

  await tap(page, 'Selecionar unidade');
  await page.getByText('101A').click();
  await tap(page, 'Selecionar');
  await expect(section(page, 'Condôminos:')).toContainText('Júlia Ferraz');
  await tap(page, 'Voltar');
  await page.getByRole('button', { name: 'Reservas' }).first().click();
  await expect(page).toHaveURL(/#\/my\.reservations$/);
});

test('a user owns the unit that they create, also where owners are hidden', async ({ app, server }) => {
  const condo = server.data.condos[0]!;
  condo.params['residenceCreation'] = 'PERMITTED';
  // Residents may not see owners here, so the owner's section further down is visible because
  // Júlia owns the new unit, not because she lives in it.
  condo.generalParams = { residences: { residentCanViewVoter: false } };
  takeFromUnit(unitNamed(server, '204C'), personOf(server, 'julia'), 'users');
  const page = await app.open({ as: 'julia@lotmira.test' });
  // Having no unit from the start, Júlia is offered the choice right after opening, so `openUnits`
  // isn't needed.
  await tap(page, 'Selecionar unidade');
  await page.getByRole('searchbox').fill('nenhuma');
  await tap(page, 'Cadastrar unidade');
  for (const [name, value] of [
    ['Número*', '999'],
    ['Bloco*', 'Z'],
    ['Identificação*', '999Z'],
  ] as const)
    await field(page, name).fill(value);
  await tap(page, 'Criar');
  await expect(section(page, 'Proprietário:')).toContainText('Júlia Ferraz');
  await tap(page, 'Voltar');
  await page.getByRole('button', { name: 'Reservas' }).first().click();
  await expect(page).toHaveURL(/#\/my\.reservations$/);
});

test('a user who is accepted into a second unit keeps it after a change to the first one', async ({
  app,
  server,
}) => {
  const second = unitNamed(server, '101A');
  const page = await app.open({ as: 'julia@lotmira.test', animated: true });
  await openUnits(page);
  await expect(section(page, 'Condôminos:')).toContainText('Júlia Ferraz');
  // She is added after the app has loaded her data, so the app has to learn of 101A through the
  // push and the fetch that follows.
  addToUnit(second, personOf(server, 'julia'), 'users');
  // The wait starts before the push, since a response that arrives earlier than the listener would
  // be missed.
  const refreshed = page.waitForResponse(/users\/me\?/);
  await receivePush(page, { type: 'USER-NEW-RESIDENCE-USER', condo: second.condo, residence: second._id });
  await refreshed;
  await tap(page, 'Opções');
  await page.getByRole('button', { name: 'Desativar eventos de pânico' }).click();
  await readAlert(page, 'Sim');
  await expect(page.getByText('Eventos de pânico desativado com sucesso!')).toBeVisible();
  await tap(page, 'Voltar');
  await tap(page, 'Chamados de manutenção');
  await tap(page, 'Criar chamado de manutenção');
  await page.locator('unit-field ion-select').click();
  // An array makes `toHaveText` check number and order too: exactly two units, 204C first. Had the
  // change to 204C brought back the older data of the user, 101A would be missing.
  await expect(page.getByRole('radio')).toHaveText(['204C', '101A']);
});

test('an administrator adds residents without an approval, and stops being the owner of a unit', async ({
  app,
  server,
}) => {
  const { _id: home } = unitNamed(server, '302A');
  delete server.data.condos[0]!.params['newUsers'];
  const ana = neighbour(server, 'Ana');
  const page = await app.open({ as: 'helena@lotmira.test' });
  await openUnits(page);

  // The refusal hits one request, so repeating the same steps succeeds.
  server.fail({ method: 'PUT', path: `${UNIT}/users/:user/approve`, how: 'refuse' });
  await tap(section(page, 'Condôminos:'), 'Adicionar');
  await pick(page, 'Ana Quaresma');
  expect(await readAlert(page, 'OK')).toContain('Nâo foi possível adicionar o condômino, tente novamente');
  await tap(section(page, 'Condôminos:'), 'Adicionar');
  await pick(page, 'Ana Quaresma');
  await expect(section(page, 'Condôminos:')).toContainText('Ana Quaresma');

  await section(page, 'Proprietário:').getByText('Helena Duarte').click();
  await tap(page, 'Sair');
  await readAlert(page, 'Sim');
  await expect(section(page, 'Proprietário:')).toBeHidden();
  await expect(section(page, 'Condôminos:')).toContainText('Helena Duarte');
  // The refused attempt is recorded like the successful one, so the approval is expected twice.
  // Giving up ownership is a DELETE on `/voter` without a person in the path, and it leaves Helena
  // a resident.
  const approval = ['PUT', `residences/${home}/users/${ana._id}/approve`, {}];
  await expect
    .poll(() => changes(server))
    .toEqual([
      approval,
      approval,
      ['DELETE', expect.stringMatching(`residences/${home}/voter/?$`), undefined],
    ]);
});

test('an owner answers requests where new users need no approval by the administration', async ({
  app,
  server,
}) => {
  const home = unitNamed(server, '502B');
  server.data.condos[0]!.params['newUsers'] = 'NO_NEED_REQUEST';
  const ana = neighbour(server, 'Ana');
  const rui = neighbour(server, 'Rui');
  // The order counts: Ana asks first, so the first "Aceitar" button is hers, which the question in
  // `accept` confirms.
  for (const person of [ana, rui]) addToUnit(home, person, 'requesters');
  const page = await app.open({ as: 'marcos@lotmira.test' });
  await openUnits(page);
  const requests = section(page, 'Solicitações:');
  const accept = async () => {
    await requests.getByRole('button', { name: 'Aceitar' }).first().click();
    await expect(page.getByRole('alertdialog')).toContainText(
      'Você realmente deseja adicionar o condômino Ana Quaresma na(o) unidade 502B?',
    );
    await tap(page, 'Sim');
  };

  server.fail({ method: 'PUT', path: `${UNIT}/users/:user/approve`, how: 'refuse' });
  await accept();
  expect(await readAlert(page, 'OK')).toContain('Não foi possível aprovar o condômino, tente novamente.');
  // Without a method, and with the pattern ending at the unit, this refuses the fetch of the unit
  // itself; the PUT on the longer `/approve` path still gets through.
  server.fail({ path: UNIT, how: 'refuse' });
  await accept();
  expect(await readAlert(page, 'OK')).toContain('Não foi possível atualizar os dados da(o) unidade.');
  // Only fetching the unit has failed: she is a resident now.
  await expect(requests).not.toContainText('Ana Quaresma');
  await expect(section(page, 'Condôminos:')).toContainText('Ana Quaresma');

  await tap(requests, 'Rejeitar');
  await readAlert(page, 'Sim');
  await expect(requests).toBeHidden();
  // `slice(1)` drops the refused approval. Rejecting Rui's request sends the same DELETE as
  // removing a resident does in the first test.
  await expect
    .poll(() => changes(server).slice(1))
    .toEqual([
      ['PUT', `residences/${home._id}/users/${ana._id}/approve`, {}],
      ['DELETE', `residences/${home._id}/users/${rui._id}`, undefined],
    ]);
});

test("a unit's panic events are switched off and its notifications read, and the dashboard shows both", async ({
  app,
  server,
}) => {
  const { _id: residence, condo } = unitNamed(server, '204C');
  const { _id: user } = personOf(server, 'julia');
  server.add('notifications', { type: 'USER-NEW-RESIDENCE-USER', user, condo, residence });
  const page = await app.open({ as: 'julia@lotmira.test' });
  const panic = page.getByRole('button', { name: 'Botão de Pânico' });
  const tile = page.getByRole('button', { name: 'Minhas Unidades' });
  await expect(panic).toBeVisible();
  // Both starting states are checked, since a missing button or counter at the end would prove
  // nothing if it had been missing from the beginning.
  await expect(tile).toContainText('1');
  await openUnits(page);
  const switchPanicEvents = async (verb: string) => {
    await tap(page, 'Opções');
    await page.getByRole('button', { name: `${verb} eventos de pânico` }).click();
    expect(await readAlert(page, 'Sim')).toContain(`${verb} eventos de panico na(o) unidade 204C?`);
  };

  server.fail({ path: `${UNIT}/panic-events`, how: 'refuse' });
  await switchPanicEvents('Desativar');
  await expect(page.getByText('Não foi possível desativar eventos de pânico')).toBeVisible();
  await switchPanicEvents('Desativar');
  await expect(page.getByText('Eventos de pânico desativado com sucesso!')).toBeVisible();
  await tap(page, 'Opções');
  const author = page.getByText('Ultima alteração por: Júlia Ferraz');
  await expect(author).toBeVisible();
  await page.goBack();
  await tap(page, 'Voltar');
  // `toHaveText` compares the whole text, unlike `toContainText` above, so a remaining counter
  // would fail here.
  await expect(tile).toHaveText('Minhas Unidades');
  await expect(panic).toBeHidden();
  const path = `residences/${residence}/panic-events`;
  await expect
    .poll(() => changes(server))
    .toEqual(Array(2).fill(['PUT', path, { residentCanUsePanicEvent: false }]));
});

test('another unit can be selected while the first one is still loading', async ({ app, server }) => {
  addToUnit(unitNamed(server, '101A'), personOf(server, 'marcos'), 'users');
  server.data.condos[0]!.params['residenceHardwareEventsHistory'] = 'DISABLED';
  const page = await app.open({ as: 'marcos@lotmira.test' });
  // One request for pets stays unanswered, which holds up the unit shown first, 101A. The pets of
  // 502B are answered, so its data can appear and the loading text can go.
  server.fail({ path: `${UNIT}/pets`, how: 'silent' });
  await openUnits(page);
  await expect(page.getByText('Carregando dados...')).toBeVisible();
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: '502B' }).click();
  await expect(section(page, 'Proprietário:')).toContainText('Marcos Andrade');
  await expect(page.getByText('Carregando dados...')).toBeHidden();
  await tap(page, 'Opções');
  await expect(page.getByText('Acessos de visitantes')).toBeVisible();
  await expect(page.getByText('Acessos de moradores')).toBeHidden();
});

test('without a reply the loading overlay closes after thirty seconds', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  await openUnits(page);
  await section(page, 'Condôminos:').getByText('Júlia Ferraz').click();
  await tap(page, 'Sair');
  server.fail({ method: 'DELETE', path: `${UNIT}/users/:user`, how: 'silent' });
  // The clock is replaced before "Sim" starts the request. A timer set earlier would run on real
  // time, and the jump of 30,000 milliseconds would not reach it.
  await page.clock.install();
  await readAlert(page, 'Sim');
  await expect(page.getByText('Saindo...')).toBeVisible();
  await page.clock.fastForward(30_000);
  expect(await readAlert(page, 'OK')).toContain('Não foi possível remover este condômino, tente novamente.');
});

test('the units and the household can be loaded again after a failure', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  server.fail({ path: 'condos/:condo/users/:user/residences', how: 'refuse' });
  // Both failures are set up front but strike in turn: the list of units fails first, and the
  // vehicles fail after the first retry has brought the list.
  server.fail({ path: `${UNIT}/vehicles`, how: 'refuse' });
  await openUnits(page);
  expect(await readAlert(page, 'OK')).toContain('Não foi possível baixar seus dados, tente novamente.');
  await expect(page.getByRole('button', { name: 'Opções' })).toBeHidden();
  await tap(page, 'Tentar novamente');
  await expect(section(page, 'Condôminos:')).toContainText('Júlia Ferraz');
  await expect(page.getByText('Não foi possível obter os detalhes da(o) unidade')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.getByRole('button', { name: 'Tentar novamente' })).toBeHidden();
  const loads = (kind: string) => server.requests.filter(({ path }) => path.endsWith(`/${kind}`)).length;
  // The vehicles fail once and are fetched again; dependents and pets are fetched twice as well,
  // because the second retry repeats the whole household.
  expect(['dependents', 'pets', 'vehicles'].map(loads)).toEqual([2, 2, 2]);
});
