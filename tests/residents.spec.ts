/*
 * Drives the residents page in a browser against a mock server, from access requests and role
 * changes to name search and the picker used in a private occurrence. A test usually adds people
 * straight to the server's data, opens the app as one of its users, acts through visible labels,
 * and then compares the page and the recorded writes with what is expected. Failures and held
 * replies are set up just before the action they should hit, so that earlier requests pass
 * untouched. Server checks are mostly polled, because a write may arrive after the page has
 * already changed.
 */
import type { Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { expect, type MockServer, test } from './app';
import { addGateOccurrence } from './gate-steps';
import { changes, field, hold, personOf, readAlert, sent, tap, tapPush, unitNamed } from './steps';

/**
 * The first condominium is the one these tests work in, and condos[1] serves as the foreign one.
 * The seed data must therefore keep this order and hold at least two.
 */
const condoOf = ({ data }: MockServer) => data.condos[0]!._id;
/**
 * own is spread last, so it can replace the defaults: passing condos moves the person to another
 * condominium instead of adding one.
 */
const member = (server: MockServer, firstName: string, lastName: string, own: object = {}) =>
  server.add('users', { firstName, lastName, email: '', condos: [condoOf(server)], ...own });
/**
 * Sets condosRequester and leaves condos out, which makes the person a pending request and not a
 * member. The unit and role asked for are optional and come in through own as residenceRequester.
 */
const newcomer = (server: MockServer, firstName: string, own: object = {}) =>
  server.add('users', { firstName, lastName: 'Lima', condosRequester: [condoOf(server)], ...own });

/**
 * Only rows with a button count as requests. Once somebody is accepted or rejected, this locator
 * finds nothing, even if a plain row with the same name exists.
 */
const request = (page: Page, name: string) =>
  page.locator('item-row:has(ion-button)').filter({ hasText: name });
/**
 * Covers both row elements, so one helper serves the people in the list and the labelled values on
 * a user's page. hasText matches part of the text, so titles must be distinct enough.
 */
const row = (page: Page, title: string) => page.locator('item-row, value-row').filter({ hasText: title });
const search = (page: Page, text: string) => page.getByRole('searchbox').fill(text);

/** Checks these roles and unchecks all others. */
async function chooseRoles(page: Page, ...roles: string[]) {
  await page.locator('ion-select').click();
  // all() below doesn't wait for elements. Without this check it could run before the list is
  // drawn, return no boxes and leave the roles as they were.
  await expect(page.getByRole('checkbox')).not.toHaveCount(0);
  for (const box of await page.getByRole('checkbox').all()) {
    // The whole label is compared, not a part of it. A wanted role that has no box in the list is
    // passed over without an error.
    const isWanted = roles.includes((await box.innerText()).trim());
    const isChecked = (await box.getAttribute('aria-checked')) === 'true';
    // A click toggles the box, so one that is already in the wanted state must be left alone.
    if (isChecked !== isWanted) await box.click();
  }
  await tap(page, 'Ok');
  // Waits for the list to close, so that a following call can't pick up the old boxes.
  await expect(page.getByRole('checkbox')).toHaveCount(0);
}

test('an administrator accepts a request with another unit and role, and rejects another request', async ({
  app,
  server,
}) => {
  // The request asks for 101A as a resident only, but the administrator grants 102A as owner and
  // resident. Different values show that the writes use the administrator's choice, not the
  // request.
  const asked = unitNamed(server, '101A');
  const given = unitNamed(server, '102A');
  const residenceRequester = { condo: condoOf(server), residence: asked._id, role: 'RESIDENT_ONLY' };
  const ernesto = newcomer(server, 'Ernesto', { residenceRequester });
  const rui = newcomer(server, 'Rui');
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residents' });

  await expect(request(page, 'Ernesto Lima')).toContainText('101A');
  await expect(request(page, 'Ernesto Lima')).toContainText('Condômino somente');
  await tap(request(page, 'Ernesto Lima'), 'Analisar solicitação');
  await tap(page, 'Alterar');
  await page.getByText('102A', { exact: true }).click();
  await tap(page, 'Selecionar');
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Proprietário e condômino' }).click();
  await tap(page, 'Selecionar');

  // Accepting as owner and resident takes three writes in order: approve the user, approve them in
  // the unit, make them voter. Refusing the last leaves the first two done. The refusal is spent
  // on one request, so the second try succeeds.
  server.fail({ path: /voter$/, how: 'refuse' });
  await tap(page, 'Aceitar');
  expect(await readAlert(page, 'Sim')).toContain(
    'Deseja realmente aceitar Ernesto Lima como usuário deste(a) condomínio e "Proprietário e condôminos" da(o) unidade 102A?',
  );
  await expect(page.getByText('Não foi possível aceitar o usuário e adicioná-lo')).toBeVisible();
  await tap(page, 'Aceitar');
  await readAlert(page, 'Sim');
  await expect(page.getByText('Aguardando aceitação')).toBeHidden();
  await expect(page.locator('page-section').filter({ hasText: 'Proprietário' }).last()).toContainText('102A');
  // Only what has failed was sent again.
  const ownership = ['PUT', `residences/${given._id}/users/${ernesto._id}/voter`, {}];
  await expect
    .poll(() => changes(server))
    .toEqual([
      ['PUT', `users/${ernesto._id}/approve`, undefined],
      ['PUT', `residences/${given._id}/users/${ernesto._id}/approve`, {}],
      ownership,
      ownership,
    ]);

  await tap(page, 'Voltar');
  await expect(request(page, 'Ernesto Lima')).toBeHidden();
  await tap(request(page, 'Rui Lima'), 'Analisar solicitação');
  await tap(page, 'Rejeitar');
  expect(await readAlert(page, 'Sim')).toContain(
    'Você realmente deseja recusar o condômino Rui Lima a entrar neste(a) condomínio?',
  );
  await expect(page.getByText('Solicitações de acesso')).toBeVisible();
  await expect(request(page, 'Rui Lima')).toBeHidden();
  // The log still holds the four writes of the acceptance, so only the last entry is compared.
  // Rejecting sends the same DELETE as removing a member.
  await expect.poll(() => changes(server).at(-1)).toEqual(['DELETE', `users/${rui._id}`, undefined]);
});

test('after a push from another condominium, the page still lists, adds and removes people of its own', async ({
  app,
  server,
}) => {
  const rui = member(server, 'Rui', 'Abreu');
  const elsewhere = server.data.condos[1]!._id;
  // Two people share the first name Abel but live in different condominiums. The search further
  // down thus shows which condominium the page is asking about.
  member(server, 'Abel', 'Vila', { condos: [elsewhere] });
  member(server, 'Abel', 'Quaresma');
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residents' });
  await search(page, 'Rui Abreu');
  await row(page, 'Rui Abreu').click();
  await expect(page.getByText('Informações pessoais')).toBeVisible();
  await tapPush(page, { condo: elsewhere });
  // The push changes the user's default condominium. Waiting until the server has it ensures that
  // the removal below happens after the switch, not before it.
  await expect.poll(() => personOf(server, 'rogerio').defaultCondo).toBe(elsewhere);
  await tap(page, 'Remover');
  await readAlert(page, 'Sim');
  await expect.poll(() => changes(server)).toEqual([['DELETE', `users/${rui._id}`, undefined]]);

  await search(page, 'Abel');
  await expect(row(page, 'Abel Quaresma')).toBeVisible();
  await expect(row(page, 'Abel Vila')).toBeHidden();
  await tap(page, 'Adicionar usuário');
  await field(page, 'Nome completo *').fill('Ana Souza');
  await field(page, 'E-mail *').fill('ana@lotmira.test');
  await tap(page, 'Salvar');
  // The path is anchored to the first condominium, so a request that went to the new default one
  // would not be counted.
  await expect
    .poll(() => sent(server, 'POST', new RegExp(`^condos/${condoOf(server)}/users`)))
    .toHaveLength(1);
  await expect(row(page, 'Ana Souza')).toBeVisible();
});

test('a requester is accepted even if the unit replies only after the time limit', async ({
  app,
  server,
}) => {
  const unit = unitNamed(server, '101A');
  const residenceRequester = { condo: condoOf(server), residence: unit._id, role: 'RESIDENT_ONLY' };
  const ernesto = newcomer(server, 'Ernesto', { residenceRequester });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residents', animated: true });
  await tap(request(page, 'Ernesto Lima'), 'Analisar solicitação');
  const release = await hold(page, /residences.*approve$/);
  // The fake clock lets the time limit pass without a real wait. It is installed only now, so the
  // page has loaded with real timers.
  await page.clock.install();
  await tap(page, 'Aceitar');
  await readAlert(page, 'Sim');
  // The user's own approval must be stored before the clock jumps. What then runs into the time
  // limit is the held step for the unit.
  await expect.poll(() => ernesto['condos']).toEqual([condoOf(server)]);
  await page.clock.fastForward(10_000);
  await expect(page.getByText('Não foi possível aceitar o usuário e adicioná-lo')).toBeVisible();
  // The second try gets no answer at all, but the reply to the first one comes meanwhile.
  server.fail({ path: /residences.*approve$/, how: 'silent' });
  await tap(page, 'Aceitar');
  await readAlert(page, 'Sim');
  // The second try has to be under way before the first reply is released. Otherwise the reply
  // would arrive between the tries and the overlap would go untested.
  await expect.poll(() => changes(server)).toHaveLength(2);
  release();
  await expect(page.getByText('Aguardando aceitação')).toBeHidden();
  await expect(page.locator('resident-units')).toContainText('101A');
});

test('the requested unit cannot be changed while the acceptance is sent', async ({ app, server }) => {
  const unit = unitNamed(server, '101A');
  const residenceRequester = { condo: condoOf(server), residence: unit._id, role: 'RESIDENT_ONLY' };
  newcomer(server, 'Ernesto', { residenceRequester });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residents' });
  await tap(request(page, 'Ernesto Lima'), 'Analisar solicitação');
  // The position is read while the button is still free, because the tap comes later, when the
  // page may be covered or changed.
  const change = (await page.getByText('Alterar', { exact: true }).boundingBox())!;
  // The two-second delay keeps the acceptance running while the test goes back and taps.
  server.fail({ method: 'PUT', path: /approve$/, how: 'late', after: 2000 });
  await tap(page, 'Aceitar');
  await readAlert(page, 'Sim');
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.goBack();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // Taps the bare coordinates. A tap through a locator would first wait for the button to become
  // usable and so never try it during the sending.
  await page.touchscreen.tap(change.x + change.width / 2, change.y + change.height / 2);
  await expect(page.getByText('Aguardando aceitação')).toBeHidden();
  // This check would pass at once if it came right after the tap. Waiting for the acceptance to
  // finish first gives a wrongly opened picker time to appear.
  await expect(page.locator('residence-picker-modal')).toHaveCount(0);
});

test('the confirmation of a request leaves out the name of a unit that has none', async ({ app, server }) => {
  // The unit gets no identification, so there is no name to show.
  const unit = server.add('residences', { condo: condoOf(server) });
  const residenceRequester = { condo: condoOf(server), residence: unit._id, role: 'RESIDENT_ONLY' };
  newcomer(server, 'Ernesto', { residenceRequester });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residents' });
  await tap(request(page, 'Ernesto Lima'), 'Analisar solicitação');
  await tap(page, 'Aceitar');
  // The question mark must directly follow "unidade", with no space or placeholder between them.
  // Answering "Não" leaves the request as it is.
  expect(await readAlert(page, 'Não')).toContain('" da(o) unidade?');
});

test('staff reveal masked data, and change the roles and the label of a user', async ({ app, server }) => {
  const ids = [
    { type: 'CPF', number: '52998224725' },
    { type: 'PASSPORT', number: 'AB123456' },
  ];
  const phones = ['11987654321', '1134567890'];
  const zelia = member(server, 'Zélia', 'Quaresma', { email: 'zelia@lotmira.test', phones, ids });
  const unit = unitNamed(server, '204C');
  addToUnit(unit, zelia, 'users');
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  // The words are in reverse order and lack the accent, yet must find Zélia Quaresma.
  await search(page, 'quaresma zelia');
  await page.getByText('Zélia Quaresma').click();

  await expect(row(page, 'Telefone 2')).toContainText('*');
  // The ten-digit number has one link. The eleven-digit Telefone 1 needs two, since its first link
  // must be a tel: address and its last one a message address.
  await expect(row(page, 'Telefone 2').getByRole('link')).toHaveCount(1);
  server.fail({ path: /lgpd\/phones$/, how: 'refuse' });
  // The first tap meets the refusal and the second one reveals the number. 1134567890 is then
  // shown as (11) 3456-7890.
  await tap(page, 'Mostrar Telefone 2');
  await tap(page, 'Mostrar Telefone 2');
  await expect(row(page, 'Telefone 2')).toContainText('(11) 3456-7890');
  // Only Telefone 2 was tapped, yet the links of Telefone 1 must hold the full number too. The
  // same goes for the documents below: tapping the passport also leaves the CPF readable, as
  // 529.982.247-25.
  await expect(row(page, 'Telefone 1').getByRole('link').first()).toHaveAttribute('href', 'tel:11987654321');
  await expect(row(page, 'Telefone 1').getByRole('link').last()).toHaveAttribute(
    'href',
    /\/send\?phone=%2B5511987654321&text=Ol%C3%A1$/,
  );
  await tap(page, 'Mostrar Passaporte');
  await expect(row(page, 'Passaporte')).toContainText('AB123456');
  await expect(row(page, 'CPF')).toContainText('529.982.247-25');

  // Without arguments every box is unchecked. The page must answer with an alert and send nothing,
  // which the list of changes below confirms.
  await chooseRoles(page);
  expect(await readAlert(page)).toContain('Selecione pelo menos uma opção de perfil para o condômino.');
  server.fail({ path: /roles$/, how: 'refuse' });
  await chooseRoles(page, 'Porteiro');
  expect(await readAlert(page)).toContain('Não foi possível alterar o perfil do condômino');
  // After the refusal the selection falls back to the role that the server still has.
  await expect(page.locator('resident-roles')).toContainText('Condômino');
  // Only fetching the user after the change fails. The roles were saved, so they stay selected.
  let reads = 0;
  // A role change reads the user before and after the write. The counter lets the first read
  // through and aborts the second. The pattern wants a query right after the user's id, so the
  // write to /roles isn't counted.
  await page.route(/condos\/\w+\/users\/\w+\?/, route => (++reads === 2 ? route.abort() : route.continue()));
  await chooseRoles(page, 'Porteiro', 'Condômino');
  await expect(page.locator('resident-roles')).toContainText('Porteiro, Condômino');
  // A role write carries all five flags, not just the changed ones. This is the body for Porteiro
  // alone; adding Condômino turns on setAsUser as well. The refused write is in the log too, hence
  // two entries.
  const none = {
    setAsUser: false,
    setAsJanitor: false,
    setAsGatekeeper: true,
    setAsAdmin: false,
    setAsOwner: false,
  };
  await expect
    .poll(() => changes(server))
    .toEqual([
      ['PUT', `users/${zelia._id}/roles`, { roles: none }],
      ['PUT', `users/${zelia._id}/roles`, { roles: { ...none, setAsUser: true } }],
    ]);

  server.fail({ path: /condoResidenceAttributes$/, how: 'refuse' });
  await tap(page, 'Editar tipo de usuário: 204C');
  await readAlert(page, 'Salvar');
  await expect(page.getByText('Não foi possível salvar o tipo de usuário')).toBeVisible();
  await tap(page, 'Editar tipo de usuário: 204C');
  await field(page, 'Funcionário, locatário, etc').fill('Locatária');
  await tap(page, 'Salvar');
  await expect(row(page, '204C')).toContainText('Locatária');
  await expect
    .poll(() => changes(server).at(-1))
    .toEqual([
      'PUT',
      `users/${zelia._id}/condoResidenceAttributes`,
      { condoResidenceAttributes: { condo: condoOf(server), residence: unit._id, userLabel: 'Locatária' } },
    ]);

  server.fail({ method: 'DELETE', path: 'condos/:condo/users/:user', how: 'refuse' });
  await tap(page, 'Remover');
  expect(await readAlert(page, 'Sim')).toContain('remover o condômino Zélia Quaresma deste(a) condomínio?');
  await expect(page.getByText('Falha de comunicação')).toBeVisible();
  await tap(page, 'Remover');
  await readAlert(page, 'Sim');
  // The search text is still in place after the removal, so the list comes back empty.
  await expect(page.getByText('Nenhum usuário encontrado')).toBeVisible();
});

test('a new role keeps those that another administrator has just given', async ({ app, server }) => {
  const zelia = member(server, 'Zélia', 'Quaresma');
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  await search(page, 'quaresma');
  await page.getByText('Zélia Quaresma').click();
  await expect(page.locator('resident-roles')).toContainText('Condômino');
  // Changes the server's data behind the page's back: the page still shows only Condômino, so
  // Zelador will be unchecked in its list.
  zelia.condosJanitor.push(condoOf(server));
  // Relative to what the page showed, this adds Porteiro and removes nothing. Zelador must
  // survive, so the page has to apply the difference to the current roles instead of sending the
  // checked boxes as they are.
  await chooseRoles(page, 'Condômino', 'Porteiro');
  await expect(page.locator('resident-roles')).toContainText('Zelador');
  const roles = { condosJanitor: [condoOf(server)], condosGatekeeper: [condoOf(server)] };
  await expect.poll(() => zelia).toMatchObject(roles);
});

test('a new role keeps one that was loaded while the list of roles was open', async ({
  app,
  page,
  server,
}) => {
  const zelia = member(server, 'Zélia', 'Quaresma');
  await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  await search(page, 'quaresma');
  await page.getByText('Zélia Quaresma').click();
  // The role is stored right away and only the reply is late, as the poll below shows. The page's
  // time limit therefore passes although the change has taken effect.
  server.fail({ path: /roles$/, how: 'late', after: 60_000 });
  await page.clock.install();
  await chooseRoles(page, 'Condômino', 'Zelador');
  await expect.poll(() => zelia.condosJanitor).toEqual([condoOf(server)]);
  // Holds the page's next read of the user, so that the stored Zelador arrives only while the list
  // of roles is open.
  const release = await hold(page, /condos\/\w+\/users\/\w+\?/);
  await page.clock.fastForward(10_000);
  expect(await readAlert(page)).toContain('Não foi possível alterar o perfil do condômino');
  await page.locator('ion-select').click();
  // chooseRoles can't be used here: it would press Ok before the held reply is released, and that
  // reply must arrive between the click and Ok.
  await page.getByRole('checkbox', { name: 'Porteiro' }).click();
  release();
  await expect(page.locator('resident-roles')).toContainText('Condômino, Zelador');
  await tap(page, 'Ok');
  await expect(page.locator('resident-roles')).toContainText('Porteiro, Condômino, Zelador');
  // The list was opened when only Condômino was known. Confirming it adds Porteiro and must not
  // take the newly loaded Zelador away.
  expect(zelia.condosJanitor).toEqual([condoOf(server)]);
});

test('the last role stays when another administrator has just taken the others', async ({ app, server }) => {
  const condo = condoOf(server);
  const zelia = member(server, 'Zélia', 'Quaresma', { condosJanitor: [condo] });
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  await search(page, 'quaresma');
  await page.getByText('Zélia Quaresma').click();
  await expect(page.locator('resident-roles')).toContainText('Condômino, Zelador');
  zelia.condosJanitor = [];
  // The page shows Condômino and Zelador, so this only removes Condômino. Zelador is already gone
  // on the server, which would leave no role at all: the change must be stopped and the page must
  // show Condômino alone.
  await chooseRoles(page, 'Zelador');
  expect(await readAlert(page)).toContain('Selecione pelo menos uma opção de perfil para o condômino.');
  await expect(page.locator('resident-roles')).toHaveText(/Condômino$/);
  // No polling is needed, since the alert has already shown that the attempt ended.
  expect(changes(server)).toEqual([]);
});

test('a user who changes their own roles returns to the dashboard with the new ones', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residents' });
  await search(page, 'rogério tavares');
  await page.getByText('Rogério Tavares').click();
  // Drops the administrator role of the very user who is signed in, which is why the page has to
  // be left.
  await chooseRoles(page, 'Condômino');
  await expect(page).toHaveURL(/#\/dashboard$/);
  await expect(page.getByText('Portaria', { exact: true })).toHaveCount(0);
  expect(personOf(server, 'rogerio').condosAdmin).toEqual([]);
});

test("the dashboard follows a change of the user's own roles that was stored late", async ({
  app,
  page,
  server,
}) => {
  await app.open({ as: 'rogerio@lotmira.test', at: 'residents' });
  await search(page, 'rogério tavares');
  await page.getByText('Rogério Tavares').click();
  server.fail({ path: /roles$/, how: 'late', after: 60_000 });
  await page.clock.install();
  await chooseRoles(page, 'Zelador');
  await expect.poll(() => personOf(server, 'rogerio').condosAdmin).toEqual([]);
  await page.clock.fastForward(10_000);
  expect(await readAlert(page)).toContain('Não foi possível alterar o perfil do condômino');
  // The alert reports a failure, but the page must show the role that was in fact stored.
  await expect(page.locator('resident-roles')).toHaveText(/Perfil.*Zelador$/);
  await tap(page, 'Voltar');
  await tap(page, 'Voltar');
  await expect(page.getByText('Zeladoria', { exact: true })).toBeVisible();
  await expect(page.getByText('Administração', { exact: true })).toHaveCount(0);
});

// The same choice is made by three viewers. setAsOwner is what the request must contain and
// expected is a text that the page must show afterwards. For severino the flag stays false
// although Síndico is among the chosen roles, and the change fails.
for (const { viewer, at = 'residents', setAsOwner, expected } of [
  { viewer: 'helena', setAsOwner: true, expected: 'Portaria' },
  { viewer: 'rogerio', setAsOwner: true, expected: 'Síndico, Condômino' },
  // A gatekeeper opens the page of a user from a parcel that the user has sent.
  {
    viewer: 'severino',
    at: 'gate.delivery',
    setAsOwner: false,
    expected: 'Não foi possível alterar o perfil',
  },
]) {
  test(`${viewer} can${setAsOwner ? '' : 'not'} make somebody the síndico`, async ({ app, server }) => {
    // The occurrence is added in all three runs, but only severino needs it, because he reaches
    // the user through the gate page and not through a search.
    addGateOccurrence(server, 'Caixa', { createdBy: member(server, 'Zélia', 'Quaresma')._id });
    const page = await app.open({ as: `${viewer}@lotmira.test`, at });
    if (at === 'residents') await search(page, 'quaresma');
    await page.getByText('Zélia Quaresma').click();
    await chooseRoles(page, 'Síndico', 'Condômino');
    await expect(page.getByText(expected).last()).toBeVisible();
    await expect
      .poll(() => sent(server, 'PUT', /roles$/))
      .toEqual([
        {
          roles: {
            setAsUser: true,
            setAsJanitor: false,
            setAsGatekeeper: false,
            setAsAdmin: false,
            setAsOwner,
          },
        },
      ]);
  });
}

test('a new user is created only once, even if adding them to the unit fails at first', async ({
  app,
  server,
}) => {
  const unit = unitNamed(server, '101A');
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  await tap(page, 'Adicionar usuário');
  await field(page, 'Nome completo *').fill('Beatriz');
  // Each entry breaks one rule: a name without a surname, no e-mail, a CPF whose last digit
  // differs from the valid 52998224725, and a phone of nine digits.
  await field(page, 'CPF').fill('52998224724');
  await field(page, 'Telefone 3').fill('119876543');
  await tap(page, 'Salvar');
  for (const problem of [
    '* Nome e sobrenome são obrigatórios.',
    '* E-mail inválido.',
    '* CPF inválido.',
    '* Telefone inválido.',
  ]) {
    await expect(page.getByText(problem)).toBeVisible();
  }
  // The name is the first field, so the page must scroll back up to its message after saving.
  await expect(page.getByText('* Nome e sobrenome são obrigatórios.')).toBeInViewport();

  // The first word becomes the first name and the rest the last name, with surplus spaces dropped:
  // "Beatriz" and "de Souza".
  await field(page, 'Nome completo *').fill(' Beatriz  de  Souza ');
  await field(page, 'E-mail *').fill('julia@lotmira.test');
  await field(page, 'CPF').fill('');
  await field(page, 'RG').fill('12.345.678-x');
  await field(page, 'Telefone 3').fill('11987654321');
  await page.getByPlaceholder('Selecionar unidade...').click();
  await page.getByText('101A', { exact: true }).click();
  await tap(page, 'Selecionar');
  await page.getByRole('radio', { name: 'Condômino apenas' }).click();
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Este usuário já está cadastrado em seu(sua) condomínio.');

  await field(page, 'E-mail *').fill('beatriz@lotmira.test');
  // Creating the user succeeds and only adding them to the unit is refused. The next save must go
  // on from there, without a second POST.
  server.fail({ path: 'condos/:condo/residences/:unit/users/:user', how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível cadastrar este usuário.');
  // The role changes between the tries, so the repeated step for the unit is followed by one that
  // makes the user a voter.
  await page.getByRole('radio', { name: 'Proprietário e condômino' }).click();
  await tap(page, 'Salvar');
  await expect(page.getByRole('searchbox')).toHaveValue('Beatriz de Souza');

  const beatriz = personOf(server, 'beatriz');
  const body = {
    firstName: 'Beatriz',
    lastName: 'de Souza',
    email: 'beatriz@lotmira.test',
    phones: ['11987654321'],
    ids: [{ type: 'RG', number: '12345678x' }],
  };
  const inUnit = `residences/${unit._id}/users/${beatriz._id}`;
  // slice(1) drops the earlier POST with the e-mail address that was already in use. In the body,
  // the punctuation of the RG is gone and the two empty phone fields leave no entries.
  await expect
    .poll(() => changes(server).slice(1))
    .toEqual([
      ['POST', 'users', body],
      ['PUT', inUnit, {}],
      ['PUT', inUnit, {}],
      ['PUT', `${inUnit}/voter`, {}],
    ]);
});

/** The decoded queries of the requests for users. */
const queries = ({ requests }: MockServer) =>
  requests
    .filter(({ method, path }) => method === 'GET' && path.endsWith('/users'))
    .map(({ search }) => decodeURIComponent(search.slice(1)).split('&'));

/** The conditions for names that match all these patterns. */
const namedLike = (...patterns: string[]) =>
  patterns.flatMap((pattern, index) =>
    ['[$or][0][firstName]', '[$or][1][lastName]'].flatMap(name => [
      `$and[${index}]${name}[$regex]=${pattern}`,
      `$and[${index}]${name}[$options]=i`,
    ]),
  );

test('people are found word by word, and a further page can be loaded again after a failure', async ({
  app,
  server,
}) => {
  const condo = condoOf(server);
  member(server, 'Maria', 'de Souza');
  member(server, 'Conceição', 'Quaresma');
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  const users = page.locator('list-rows').last().locator('item-row');
  // Fifty is the page size, the same as $limit in the search query below.
  await expect(users).toHaveCount(50);
  const picture = ['$populate[0][path]=picture', '$populate[0][select]=thumbnail url type format name'];
  // This is the query for requests. The two $and conditions together admit only people whose
  // condosRequester holds this condominium: having it in residenceRequester alone passes the first
  // and fails the second.
  await expect
    .poll(() => queries(server))
    .toContainEqual([
      ...picture,
      '$populate[1][path]=residenceRequester',
      '$populate[1][populate][path]=residence',
      '$populate[1][populate][select]=identification',
      '$sort=firstName',
      `$and[0][$or][0][residenceRequester.condo]=${condo}`,
      `$and[0][$or][1][condosRequester]=${condo}`,
      `$and[1][$or][0][residenceRequester.condo][$ne]=${condo}`,
      `$and[1][$or][1][condosRequester]=${condo}`,
    ]);
  server.fail({ method: 'GET', path: 'condos/:condo/users', how: 'refuse' });
  await users.last().scrollIntoViewIfNeeded();
  await expect(page.getByText('Não foi possível obter os condôminos')).toBeVisible();
  await tap(page, 'Tentar novamente');
  // The first fifty rows stay and the retry adds the next fifty.
  await expect(users).toHaveCount(100);

  await search(page, 'souza mária');
  await expect(users).toHaveText(['Maria de Souza']);
  await expect(page.getByText('Usuários (1)')).toBeVisible();
  await expect(users).toBeInViewport();
  await expect(page.locator('add-button')).toBeVisible();
  // Each word becomes one pattern, in the order typed, and must fit the first or the last name.
  // Accents are removed and vowels widened, so "mária" becomes m[a,á,à,ä,ã,â]r[i,í,ï][a,á,à,ä,ã,â]
  // and finds "Maria".
  await expect
    .poll(() => queries(server).at(-1))
    .toEqual([
      ...picture,
      '$populate[1]=residencesUser',
      '$populate[2]=residencesVoter',
      `condosRequester[$ne]=${condo}`,
      '$sort=firstName lastName',
      '$page=0',
      '$limit=50',
      ...namedLike('s[o,ó,ö,ò,õ,ô][u,ü,ú,ù]z[a,á,à,ä,ã,â]', 'm[a,á,à,ä,ã,â]r[i,í,ï][a,á,à,ä,ã,â]'),
    ]);
  // The late reply to an earlier search is ignored.
  const release = await hold(page, /=zz/);
  // Starts listening before the search is typed, or the request could be missed. "zz" has no
  // vowels to widen, so it appears unchanged in the address and the pattern matches.
  const asked = page.waitForRequest(/=zz/);
  await search(page, 'zz');
  const late = await asked;
  await search(page, 'conceição');
  await expect(users).toHaveText(['Conceição Quaresma']);
  release();
  // Waits until the late reply has fully arrived. Otherwise the last check could pass before the
  // reply had any chance to replace the list.
  await (await late.response())?.finished();
  await expect(users).toHaveText(['Conceição Quaresma']);
});

test('notifications about people who still wait for approval stay unread', async ({ app, server }) => {
  const ernesto = newcomer(server, 'Ernesto');
  const helena = personOf(server, 'helena');
  // Empties the array in place, so that only the two notifications below can turn up in the
  // requests.
  server.data.notifications.length = 0;
  // Both have the same type and the same condoUser and differ only in their message, so the text
  // alone tells the pending request from the other one.
  const notifications = [
    'Ernesto Lima está solicitando acesso ao condomínio',
    'Ana Reis agora é condômino(a)',
  ].map(
    message =>
      server.add('notifications', {
        type: 'USER-NEW-CONDO-REQUESTER',
        message,
        condo: condoOf(server),
        user: helena._id,
        condoUser: ernesto._id,
      })._id,
  );
  const page = await app.open({ as: 'helena@lotmira.test' });
  await page.getByRole('button', { name: 'Usuários' }).click();
  const read = () => sent(server, 'PUT', /notifications$/);
  await expect.poll(read).toEqual([{ _id: { $in: notifications } }]);
  await tap(request(page, 'Ernesto Lima'), 'Analisar solicitação');
  await expect(page.getByText('Aguardando aceitação')).toBeVisible();
  await page.goBack();
  // Opening the page sends both ids. Going back from the request sends a second list, which must
  // leave out the notification of the person still waiting.
  await expect.poll(read).toHaveLength(2);
  expect(read()[1]).toEqual({ _id: { $in: [notifications[1]] } });
});

test('the picker finds people by name, leaves some out, and invites a new one', async ({ app, server }) => {
  member(server, 'José', 'Quaresma');
  member(server, 'Jose', 'Quaresma');
  const page = await app.open({ as: 'marcos@lotmira.test', at: 'private.occurrence' });
  await tap(page, 'Condômino');
  await expect(page.getByText('Nenhum condômino selecionado')).toBeVisible();
  await search(page, 'jo');
  await expect(page.getByText('deve ter no mínimo 3 caracteres')).toBeVisible();
  // Two letters are below the minimum of three, so no query may have been sent.
  expect(queries(server)).toEqual([]);
  await search(page, 'jose quar');
  // Both spellings are found whichever way the name is typed, and they come in a fixed order,
  // opposite to the one in which they were added.
  await expect(page.locator('item-row.choice')).toHaveText(['Jose Quaresma', 'José Quaresma']);
  await expect
    .poll(() => queries(server))
    .toEqual([
      [
        '$populate[0][path]=picture',
        '$populate[0][select]=thumbnail url type',
        '$populate[1][path]=residencesUser',
        '$populate[1][select]=identification',
        '$limit=50',
        ...namedLike('j[o,ó,ö,ò,õ,ô]s[e,é,ë,ê]', 'q[u,ü,ú,ù][a,á,à,ä,ã,â]r'),
      ],
    ]);
  server.fail({ method: 'GET', path: 'condos/:condo/users', how: 'refuse' });
  await search(page, 'jose');
  await expect(page.getByText('Não foi possível buscar o condômino')).toBeVisible();

  await search(page, 'marcos andrade');
  await tap(page, 'Convidar condômino');
  await field(page, 'Nome completo *').fill('Xisto Novais');
  await field(page, 'E-mail *').fill('xisto@lotmira.test');
  await page.getByPlaceholder('Selecionar unidade...').click();
  await page.getByText('101A', { exact: true }).click();
  // The unit picker lies on top of the people picker, which has a "Selecionar" button of its own.
  // Only the topmost modal is meant.
  await tap(page.locator('ion-modal').last(), 'Selecionar');
  await tap(page, 'Salvar');
  // The invited person is offered as a choice in the picker and still has to be selected and
  // confirmed.
  await page.getByRole('radio', { name: 'Xisto Novais' }).click();
  await tap(page, 'Selecionar');
  await expect(page.getByText('Xisto Novais')).toBeVisible();
  // An invitation doesn't add the new user to the selected unit.
  const body = { firstName: 'Xisto', lastName: 'Novais', email: 'xisto@lotmira.test', phones: [], ids: [] };
  await expect.poll(() => changes(server)).toEqual([['POST', 'users', body]]);
});
