/*
 * Plays the way from the first start to the dashboard in a browser against a mock server: sign-up,
 * log-in, terms of use, the request for a condominium and a unit, and the approval. The tests
 * prepare the server's data or its faults directly, act on the page as a user does, then compare
 * the page, the stored data and the recorded requests. An approval takes two steps, in this order:
 * the server has to store the notification, then pushApproval hands it to the app. A fault has to
 * be set before the action that it should hit, and after those that must still succeed.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { field, hold, personOf, receivePush, tap, unitNamed } from './steps';

/**
 * Returns right after the tap without waiting for a result, so that tests can also use it for
 * log-ins that fail or that lead to another page.
 */
async function logIn(page: Page, email: string, password = 'lotmira') {
  await field(page, 'E-mail').fill(email);
  await field(page, 'Insira sua senha').fill(password);
  await tap(page, 'Entrar');
}

/**
 * Starts on the log-in page and sends a valid form. What follows is left to the caller, since the
 * request may be refused.
 */
async function signUp(page: Page, email: string) {
  await tap(page, 'Cadastrar');
  await field(page, 'E-mail').fill(email);
  await field(page, 'Insira sua senha').fill('segredo');
  await field(page, 'Confirmar senha').fill('segredo');
  await page.getByRole('checkbox').click();
  await tap(page, 'Avançar');
}

/** Waits for the alert with this text, and closes it by its button. */
async function closeAlert(page: Page, text: string, button = 'Ok') {
  // The filter by text keeps apart alerts that follow each other. Waiting until this one is hidden
  // makes sure that it no longer covers what the test taps next.
  const alert = page.getByRole('alertdialog').filter({ hasText: text });
  await alert.getByRole('button', { name: button }).click();
  await expect(alert).toBeHidden();
}

/**
 * The click works on one match only, so the text has to leave a single condominium in the list.
 */
async function findCondo(page: Page, text: string) {
  await page.getByRole('searchbox').fill(text);
  await page.getByRole('radio').click();
}

/**
 * A string must equal the whole path, while an expression may match a part: 'users' finds the
 * creation of an account but not 'users/me'.
 */
const sent = (server: MockServer, method: string, path: string | RegExp) =>
  server.requests.filter(
    request =>
      request.method === method &&
      (typeof path === 'string' ? request.path === path : path.test(request.path)),
  );

/** Hands the app the push notification that the service sends after an approval. */
async function pushApproval(page: Page, server: MockServer, name: string) {
  const { _id } = personOf(server, name);
  const find = () =>
    server.data.notifications.find(({ user, type }) => user === _id && type === 'USER-APPROVED');
  // The notification may be stored a moment after the approval, so it is awaited. If no approval
  // was made or notification added before, this runs into the time limit.
  await expect.poll(find).toBeDefined();
  await receivePush(page, find()!);
}

test('a new user signs up, asks to join a condominium and a unit, waits and is approved', async ({
  app,
  browser,
  server,
}) => {
  // Triples the time limit, as this test goes through the whole sign-up and a second log-in.
  test.slow();
  const page = await app.open({ fresh: true });
  // A slide beside the current one counts as visible although it is off the screen, so the
  // viewport is checked instead.
  await expect(page.getByText('Seja bem vindo a Verdanil')).toBeInViewport();
  await tap(page, 'Próximo');
  await expect(page.getByText('Comunique-se com o síndico ou a portaria')).toBeInViewport();
  await tap(page, 'Pular');
  await tap(page, 'Sou novo usuário e desejo me cadastrar');

  // The Enter key doesn't send an invalid form either.
  await field(page, 'Confirmar senha').click();
  await page.keyboard.press('Enter');
  for (const problem of [
    '* Email inválido.',
    '* Senha inválida.',
    '* Confirmação é obrigatória',
    '* Você precisa aceitar os termos de uso e privacidade.',
  ]) {
    await expect(page.getByText(problem)).toBeVisible();
  }
  await field(page, 'E-mail').fill('Joana@Lotmira.test');
  // The emoji is the reason for the refusal, not the length: the same seven letters without it are
  // accepted below.
  await field(page, 'Insira sua senha').fill('segredo🔑');
  await expect(page.getByText('* Senha inválida.')).toBeVisible();
  await field(page, 'Insira sua senha').fill('segredo');
  await field(page, 'Confirmar senha').fill('segredos');
  await page.getByRole('checkbox').click();
  await expect(page.getByText('* As senhas devem ser iguais!')).toBeVisible();
  await field(page, 'Confirmar senha').fill('segredo');
  await tap(page, 'Avançar');

  await expect(page.getByText('Dados pessoais')).toBeVisible();
  const [creation] = sent(server, 'POST', 'users');
  // The address was typed with capitals and must arrive in lower case, both as e-mail and as
  // login. The comparison is exact, so the confirmation of the password may not be sent along.
  expect(creation?.body).toEqual({
    email: 'joana@lotmira.test',
    login: 'joana@lotmira.test',
    password: 'segredo',
    signupStep: 1,
  });
  // The acceptance of the terms is a request of its own and may arrive after the next page is
  // shown.
  await expect.poll(() => sent(server, 'POST', /accepted-terms/)).toHaveLength(1);

  await tap(page, 'Avançar');
  // The missing picture raises an alert besides the messages in the form, and the alert has to be
  // closed before the form can be used.
  await closeAlert(page, 'Imagem obrigatória');
  await expect(page.getByText('* Imagem é obrigatória')).toBeVisible();
  await expect(page.getByText('* Data de nascimento é obrigatória')).toBeVisible();
  // Waiting starts before the taps, because an event that fires earlier would be missed.
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Alterar imagem');
  await tap(page, 'Do arquivo');
  await (await chooser).setFiles('src/assets/img/empty-user-picture.png');
  // The surplus spaces must go, and the first word becomes the first name. The rest, "da Costa",
  // is the last name.
  await field(page, 'Nome completo:').fill('  Joana  da   Costa ');
  // The last digit is wrong. The weighted sum of the ten digits before it is 347, and 3470 modulo
  // 11 is 5, so a number that starts like this must end in 5.
  await field(page, 'CPF:').fill('52998224724');
  await field(page, 'Celular:').fill('11987654321');
  await expect(page.getByText('* CPF inválido')).toBeVisible();
  await field(page, 'CPF:').fill('52998224725');
  // The punctuation exists in the fields alone. The stored user, compared further down, has bare
  // digits.
  await expect(field(page, 'CPF:')).toHaveValue('529.982.247-25');
  await expect(field(page, 'Celular:')).toHaveValue('(11) 98765-4321');
  await field(page, 'Data de nascimento').click();
  await tap(page, 'Selecionar');
  await tap(page, 'Avançar');

  await expect(page.getByText('Quase lá')).toBeVisible();
  await findCondo(page, 'ACACIAS');
  await tap(page, 'Finalizar');

  await expect(page.getByText('Cadastro realizado com sucesso!')).toBeVisible();
  const joana = personOf(server, 'joana');
  // The picture is the file uploaded last, and the condominium is listed as requested because its
  // administration has yet to approve.
  expect(joana).toMatchObject({
    firstName: 'Joana',
    lastName: 'da Costa',
    phones: ['11987654321'],
    ids: [{ type: 'CPF', number: '52998224725', pictures: [] }],
    picture: server.data.files.at(-1)!._id,
    condosRequester: [server.data.condos[0]!._id],
  });
  // The account was created with step 1, and 0 marks the sign-up as finished. It is polled since
  // it may be saved after the success page appears.
  await expect.poll(() => joana.signupStep).toBe(0);

  await tap(page, 'Selecionar unidade');
  await page.getByText('302A').click();
  await tap(page, 'Selecionar');
  await tap(page, 'Solicitar unidade');
  // A unit alone is not enough: the request also needs the role that is chosen next.
  await expect(page.getByText('* Função é obrigatória')).toBeVisible();
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Somente condômino' }).click();
  await tap(page, 'Selecionar');
  await tap(page, 'Solicitar unidade');
  await closeAlert(page, 'Sua solicitação de unidade foi encaminhada');
  await expect(page.getByText('realizados com sucesso!')).toBeVisible();
  expect(joana.residenceRequester).toMatchObject({ role: 'RESIDENT_ONLY' });

  // A context has its own storage, so the administrator's log-in does not replace the session of
  // the new user.
  const context = await browser.newContext();
  const administration = await context.newPage();
  await app.open({ as: 'rogerio@lotmira.test', at: 'residents', on: administration });
  await administration
    .locator('item-row', { hasText: 'Joana da Costa' })
    .getByRole('button', { name: 'Analisar solicitação' })
    .click();
  await tap(administration, 'Aceitar');
  await closeAlert(administration, 'Deseja realmente aceitar Joana da Costa', 'Sim');
  await pushApproval(page, server, 'joana');
  await expect(page).toHaveURL(/#\/dashboard$/);
  // After the reload the app has to restore the session and fetch the user anew. The name then
  // appears in short form, with the first and the last word.
  await page.reload();
  await expect(page.getByText('Joana Costa')).toBeVisible();
  // The unit was a mere request before the approval and now belongs to the user.
  expect(joana.residencesUser).toEqual([unitNamed(server, '302A')._id]);
});

test('every form of the sign-up keeps what was typed when its request fails', async ({ app, server }) => {
  const page = await app.open();
  // This address already has an account, so the service refuses the form although it is valid.
  await signUp(page, 'julia@lotmira.test');
  await closeAlert(page, 'Este e-mail já está cadastrado');
  await expect(field(page, 'Confirmar senha')).toHaveValue('segredo');

  // Back in the log-in, the e-mail is kept and the password's confirmation is cleared.
  await tap(page, 'Voltar');
  await expect(field(page, 'E-mail')).toHaveValue('julia@lotmira.test');
  await tap(page, 'Cadastrar');
  await expect(field(page, 'Confirmar senha')).toHaveValue('');
  await tap(page, 'Voltar');

  // Only the phone is missing in his data.
  const bruno = personOf(server, 'bruno');
  const licence = { type: 'DRIVER_LICENCE', number: '123456X', pictures: [] };
  const picture = server.data.files[0]!._id;
  const birthDate = '1990-05-10T00:00:00.000Z';
  // The licence is put in front of the other documents, and its number contains a letter. The end
  // of the test checks that saving the form altered neither the order nor the number.
  Object.assign(bruno, { picture, birthDate, phones: [], ids: [licence, ...(bruno.ids ?? [])] });
  await logIn(page, 'bruno@lotmira.test');
  await expect(field(page, 'Data de nascimento')).toHaveValue('10/05/1990');
  await field(page, 'Celular:').fill('1134567890');
  // Without times, a fault hits one request. The same tap therefore fails first and succeeds when
  // it is repeated below.
  server.fail({ method: 'PUT', path: 'users/:user', how: 'refuse' });
  await tap(page, 'Avançar');
  await expect(page.getByText('Não foi possível salvar seus dados')).toBeVisible();
  // Ten digits are grouped 4-4 after the area code, while the eleven of a mobile phone are grouped
  // 5-4, as in (11) 98765-4321.
  await expect(field(page, 'Celular:')).toHaveValue('(11) 3456-7890');
  await tap(page, 'Avançar');

  server.fail({ method: 'GET', path: 'condos', how: 'refuse' });
  await page.getByRole('searchbox').fill('acácias');
  await tap(page, 'Tentar novamente');
  await page.getByRole('radio').click();
  server.fail({ method: 'PUT', path: 'condos/:condo/users/:user', how: 'refuse' });
  await tap(page, 'Finalizar');
  await closeAlert(page, 'Ops...');
  // The choice survives the refusal, so the request can be repeated without another search.
  await expect(page.getByRole('radio')).toBeChecked();
  await tap(page, 'Finalizar');

  await tap(page, 'Selecionar unidade');
  await page.getByText('101A').click();
  await tap(page, 'Selecionar');
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Somente proprietário' }).click();
  // Choosing a role must not bring up the message before the form has been sent.
  await expect(page.getByText('* Função é obrigatória')).toBeHidden();
  await tap(page, 'Selecionar');
  server.fail({ method: 'PUT', path: 'users/:user', how: 'refuse' });
  await tap(page, 'Solicitar unidade');
  await closeAlert(page, 'Não foi possível encaminhar sua solicitação no(a) condomínio');
  await expect(page.getByText('101A')).toBeVisible();
  await expect(page.locator('ion-select')).toContainText('Somente proprietário');
  expect(bruno.ids).toMatchObject([{ type: 'DRIVER_LICENCE', number: '123456X' }, { type: 'CPF' }]);
});

test('a member who had to complete the personal data gets the unread notifications', async ({
  app,
  server,
}) => {
  // An empty list of phones makes the personal data incomplete, so the log-in leads to that form
  // before the dashboard.
  personOf(server, 'julia').phones = [];
  const page = await app.open({ as: 'julia@lotmira.test' });
  await field(page, 'Celular:').fill('11987654321');
  await tap(page, 'Avançar');
  // Any digit will do: what matters is that a count appears although the user came by way of the
  // form.
  await expect(page.locator('notifications-list')).toContainText(/\d/);
});

test.describe('in a time zone further west', () => {
  // Manaus is four hours behind UTC, one more than Brasília.
  test.use({ timezoneId: 'America/Manaus' });

  test('a member who only adds a phone keeps the name and the date of birth', async ({ app, server }) => {
    // 03:00 UTC is midnight in Brasília but still 23:00 of 9 May in Manaus, so a date taken from
    // local time would be a day early. The first name has two words: joining and splitting it
    // again at the first space would move the second one to the last name.
    const stored = { firstName: 'Ana Júlia', lastName: 'Ferraz', birthDate: '1990-05-10T03:00:00.000Z' };
    Object.assign(personOf(server, 'julia'), stored, { phones: [] });
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect(field(page, 'Data de nascimento')).toHaveValue('10/05/1990');
    await field(page, 'Celular:').fill('11987654321');
    await tap(page, 'Avançar');
    // The list has to contain exactly one request, and its body must carry the stored values
    // unchanged next to the new phone.
    await expect
      .poll(() => sent(server, 'PUT', /^users\//))
      .toMatchObject([{ body: { ...stored, phones: ['11987654321'] } }]);
  });
});

test('a user whose only request was refused has to choose another condominium', async ({ app, server }) => {
  const camila = personOf(server, 'camila');
  camila.phones = [];
  const page = await app.open({ as: 'camila@lotmira.test' });
  await field(page, 'Celular:').fill('11987654321');
  await tap(page, 'Avançar');
  await expect(page.getByText('Solicitante de acesso')).toBeVisible();
  // Imitates the refusal in the server's data. The app still holds the old user until its next
  // fetch.
  camila.condosRequester = [];
  // This page fetches the user again.
  await page.getByRole('button', { name: 'Meus dados' }).last().click();
  await expect(page).toHaveURL(/#\/signup\.steptwo$/);
  // The page for the personal data must not stay open above the page that took its place.
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('if the account is created but the terms could not be accepted, the user continues by logging in', async ({
  app,
  server,
}) => {
  const page = await app.open();
  // The first attempt and three retries.
  server.fail({ path: 'accepted-terms/agree/:terms', how: 'refuse', times: 4 });
  await signUp(page, 'joana@lotmira.test');
  // The message appears although the account exists by now, because the terms are accepted in a
  // second request. Hence the next attempt finds the address taken.
  await closeAlert(page, 'Não foi possível criar seu usuário, tente novamente');
  await tap(page, 'Avançar');
  await closeAlert(page, 'Este e-mail já está cadastrado');
  await tap(page, 'Voltar');
  // Nothing is typed again: the e-mail and the password of the sign-up are still in the log-in
  // form.
  await tap(page, 'Entrar');
  await expect(page.getByText('Dados pessoais')).toBeVisible();
});

test('a search sends one request for what was typed last, and ignores late replies', async ({
  app,
  server,
}) => {
  const page = await app.open();
  await logIn(page, 'bruno@lotmira.test');
  const search = page.getByRole('searchbox');
  // Holds back the reply to the first search long enough for the second one to overtake it.
  server.fail({ method: 'GET', path: 'condos', how: 'late', after: 1500 });
  // The keys follow each other within 50 ms, and the search waits for a pause, so three letters
  // make one request.
  await search.pressSequentially('sol', { delay: 50 });
  await expect.poll(() => sent(server, 'GET', 'condos')).toHaveLength(1);
  await search.fill('nada (1)');
  await expect(page.getByText('Nenhum condomínio encontrado para a busca "nada (1)"')).toBeVisible();
  // Leaves time for the late reply to arrive. Nothing visible marks that moment, because the page
  // has to ignore it.
  await page.waitForTimeout(1000);
  await expect(page.getByRole('radio')).toHaveCount(0);
  // Blanks count as no search at all. The total of two requests at the end shows that neither they
  // nor the empty field sent one.
  await search.fill('  ');
  await expect(page.getByText('Quase lá')).toBeVisible();
  await expect(page.getByText('Filtrando...')).toBeHidden();
  await search.fill('');
  await expect(page.getByText('Quase lá')).toBeVisible();
  await expect.poll(() => sent(server, 'GET', 'condos')).toHaveLength(2);
});

test('the condominium that will be joined stays visible during another search', async ({ app, server }) => {
  const page = await app.open();
  await logIn(page, 'bruno@lotmira.test');
  await findCondo(page, 'solar');
  await page.getByRole('searchbox').fill('acácias');
  // The list now holds the new result and the earlier choice, and finding a condominium must not
  // select it.
  await expect(page.getByRole('radio', { name: /Acácias/ })).not.toBeChecked();
  await expect(page.getByRole('radio', { name: /Vila Solar/ })).toBeChecked();
  await page.getByRole('searchbox').fill('');
  // With the search cleared, the chosen condominium is what remains.
  await expect(page.getByRole('radio')).toHaveCount(1);
  await tap(page, 'Finalizar');
  // The second condominium of the data is the one chosen first, so the later search has not
  // changed what is joined.
  await expect.poll(() => personOf(server, 'bruno').condos).toEqual([server.data.condos[1]!._id]);
});

test('a condominium that needs no approval can be used at once', async ({ app, server }) => {
  // Takes the second condominium and changes it before the app opens, so that the search already
  // returns the new setting.
  const [, open] = server.data.condos;
  open!.params!.newUsers = 'NO_NEED_REQUEST';
  const page = await app.open();
  await logIn(page, 'bruno@lotmira.test');
  await findCondo(page, 'solar');
  await tap(page, 'Finalizar');
  await expect(page).toHaveURL(/#\/dashboard$/);
  const bruno = personOf(server, 'bruno');
  await expect.poll(() => bruno.defaultCondo).toBe(open!._id);
  // The user becomes a member directly instead of being listed as a requester.
  expect(bruno.condos).toEqual([open!._id]);
});

/**
 * Approves through the service itself, without the administrator's page that the first test uses.
 * The user needs a pending request, since the first one becomes part of the address.
 */
async function approve(server: MockServer, name: string) {
  const { _id, condosRequester } = personOf(server, name);
  await fetch(`${server.url}/api/v1/condos/${condosRequester[0]}/users/${_id}/approve`, {
    method: 'PUT',
    headers: { Authorization: `Basic ${btoa('helena@lotmira.test:lotmira')}` },
  });
}

test('a request for a unit cannot be changed while it is sent', async ({ app, server }) => {
  const page = await app.open({ as: 'camila@lotmira.test' });
  await tap(page, 'Selecionar unidade');
  await page.getByText('302A').click();
  await tap(page, 'Selecionar');
  await page.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Somente condômino' }).click();
  await tap(page, 'Selecionar');
  // Measured now, while the button is in place and nothing covers it. The position is needed once
  // the request is on its way.
  const change = (await page.getByText('Remover', { exact: true }).boundingBox())!;
  server.fail({ method: 'PUT', path: 'users/:user', how: 'late', after: 2000 });
  await tap(page, 'Solicitar unidade');
  await expect(page.locator('ion-loading')).toBeVisible();
  // Going back closes the loading overlay, but the request goes on for the rest of its two
  // seconds. This leaves the form exposed while it is being sent.
  await page.goBack();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // A tap at a position skips the checks of a locator, which would wait for a disabled button. It
  // goes to the middle: with x 20 and width 80, to 60.
  await page.touchscreen.tap(change.x + change.width / 2, change.y + change.height / 2);
  await expect(page.getByText('302A')).toBeVisible();
  await closeAlert(page, 'Sua solicitação de unidade foi encaminhada');
});

test('an approval that comes while the user looks for another condominium opens the app on the way back', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'camila@lotmira.test' });
  await tap(page, 'Adicionar condomínio');
  await expect(page.getByText('Quase lá')).toBeVisible();
  await approve(server, 'camila');
  await pushApproval(page, server, 'camila');
  // The notification must not pull the user away from the search. The approval takes effect when
  // the page is left.
  await expect(page.getByText('Quase lá')).toBeVisible();
  await tap(page, 'Voltar');
  await expect(page).toHaveURL(/#\/dashboard$/);
});

test('if the user cannot be fetched after an approval, the log-in page opens, however the alert is closed', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'camila@lotmira.test' });
  // Makes sure that the app has loaded the user as not yet approved. The fault that follows then
  // hits the fetch after the approval and not the one of the log-in.
  await expect(page.getByText('Cadastro realizado com sucesso!')).toBeVisible();
  await approve(server, 'camila');
  server.fail({ path: 'users/me', how: 'refuse' });
  await pushApproval(page, server, 'camila');
  await expect(page.getByText('Você acabou de ser aprovado(a)')).toBeVisible();
  // Closes the alert without its button, which must lead to the log-in page all the same. The
  // fault is used up by then, so the new log-in succeeds.
  await page.goBack();
  await logIn(page, 'camila@lotmira.test');
  await expect(page).toHaveURL(/#\/dashboard$/);
});

test('a user who logs out while an approval is processed stays logged out', async ({ app, server }) => {
  const camila = personOf(server, 'camila');
  // Added by hand without an approval, so that pushApproval finds it at once and the test controls
  // the timing.
  server.add('notifications', { type: 'USER-APPROVED', user: camila._id, condo: camila.condosRequester[0] });
  const page = await app.open({ as: 'camila@lotmira.test' });
  await expect(page.getByText('Cadastro realizado com sucesso!')).toBeVisible();
  // Set up after the start, so that it holds the fetch caused by the approval. The request stays
  // unanswered until release is called.
  const release = await hold(page, /users\/me\?/);
  const answered = page.waitForResponse(/users\/me/);
  await pushApproval(page, server, 'camila');
  // The back button closes the loading overlay, so the user can log out before the service has answered.
  await expect(page.getByText('Entrando...')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Entrando...')).toBeHidden();
  // The second click comes while the first is being handled. Two alerts would make the locator in
  // closeAlert ambiguous and fail the test.
  await page.getByRole('button', { name: 'Sair' }).dblclick();
  await closeAlert(page, 'Saindo você não será notificado', 'Sim');
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  release();
  await answered;
  // The expected result is that nothing happens, which gives no event to wait for. The pause gives
  // the app time to react to the reply if it wrongly would.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/#\/login$/);
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
});

test.describe('a failed log-in says why, and its credentials are not kept', () => {
  // Without a fault the service works normally and the password is wrong. In the other cases the
  // password is right and the request fails.
  for (const [why, fault, message] of [
    ['a wrong password', undefined, 'Email e/ou senha inválidos'],
    // Several times, because the browser itself repeats a request whose connection was cut.
    ['no network', 'lost', 'Conexão não encontrada'],
    ['a silent service', 'silent', 'Tempo máximo de requisição excedido'],
    ['an unknown error', 'refuse', 'Problema ao logar'],
  ] as const) {
    test(why, async ({ app, server }) => {
      const page = await app.open();
      if (fault) server.fail({ path: 'users/me', how: fault, times: fault === 'lost' ? 9 : 1 });
      await logIn(page, 'julia@lotmira.test', fault ? 'lotmira' : 'errada');
      // The limit is raised because the silent service is reported only after the app itself gives
      // up waiting.
      await expect(page.getByRole('alertdialog')).toContainText(message, { timeout: 12_000 });
      await tap(page, 'Ok');
      await expect(field(page, 'E-mail')).toHaveValue('julia@lotmira.test');
      // Counted before the reload. If the credentials had been kept, the app would try them again
      // at its start and the number would grow.
      const tries = sent(server, 'GET', 'users/me').length;
      await page.reload();
      await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
      await expect.poll(() => sent(server, 'GET', 'users/me')).toHaveLength(tries);
    });
  }
});

test('the e-mails for the activation of an account and for a forgotten password can be requested', async ({
  app,
  server,
}) => {
  const page = await app.open();
  await logIn(page, 'tereza@lotmira.test');
  // The alert offers the activation itself, and its button requests the e-mail.
  await closeAlert(page, 'Seu usuário ainda não foi ativado', 'Ativar');
  await closeAlert(page, 'E-mail enviado com sucesso.');

  await tap(page, 'Recuperar senha');
  const dialog = page.getByRole('alertdialog');
  // The dialog takes over the address from the log-in form. Both fields have the same label, so
  // the last one is meant.
  await expect(field(page, 'E-mail').last()).toHaveValue('tereza@lotmira.test');
  await dialog.getByRole('textbox').fill('tereza@');
  await tap(page, 'Resetar');
  // The dialog stays open after an invalid address, so it can be corrected in place.
  await expect(page.getByText('Endereço de e-mail inválido.')).toBeVisible();
  await dialog.getByRole('textbox').fill('Julia@Lotmira.test');
  await tap(page, 'Resetar');
  await closeAlert(page, 'julia@lotmira.test, verifique seu e-mail.', 'Fechar');
  // The list is exact: the invalid address caused no mail, and the one typed with capitals was
  // sent in lower case.
  await expect
    .poll(() => server.mails.map(({ to }) => to))
    .toEqual(['tereza@lotmira.test', 'julia@lotmira.test']);

  await tap(page, 'Recuperar senha');
  await dialog.getByRole('textbox').fill('ninguem@lotmira.test');
  await tap(page, 'Resetar');
  await closeAlert(page, 'Email não encontrado', 'Fechar');
});

test('the terms of use have to be accepted or refused after the log-in, and can be read before the sign-up', async ({
  app,
  server,
}) => {
  const terms = server.data.terms[0]!;
  // With nobody listed, the user has to decide on the terms after the log-in.
  terms.acceptedBy = [];
  // If the handler of the image ran, it would change the page's title. The title is compared after
  // the terms are accepted. The text must remain readable across the bold tag.
  terms.privacyPolicyText = '<p>Guardamos <b>pouco</b>.<img src="x" onerror="document.title = 1"></p>';
  const page = await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Checar Termos');
  await page.getByRole('tab', { name: 'Termos de Privacidade' }).click();
  await expect(page.getByText('Guardamos pouco.')).toBeVisible();
  await page.goBack();
  // Going back counts as disagreeing and therefore asks first. The answer "Não" keeps the terms
  // open.
  await closeAlert(page, 'Ao discordar você será automaticamente deslogado', 'Não');
  server.fail({ path: 'accepted-terms/agree/:terms', how: 'refuse' });
  // The first tap meets the fault and leaves the terms open. The second is accepted, and the user
  // is listed once.
  await tap(page, 'Aceitar');
  await tap(page, 'Aceitar');
  await expect(page.getByText('Guardamos pouco.')).toBeHidden();
  expect(terms.acceptedBy).toHaveLength(1);
  await expect(page).toHaveTitle('Verdanil');

  // Cleared again so that the terms return after the reload, this time to be refused. The refusal
  // logs the user out, which leads to the sign-up below.
  terms.acceptedBy = [];
  await page.reload();
  await tap(page, 'Checar Termos');
  await tap(page, 'Fechar');
  await closeAlert(page, 'Você term certeza?', 'Sim');

  // Before the sign-up they can only be read.
  await tap(page, 'Cadastrar');
  // So narrow that one link is below the other.
  await page.setViewportSize({ width: 360, height: 720 });
  await tap(page, 'termos de uso');
  await expect(page.getByText('O aplicativo aproxima moradores')).toBeVisible();
  await tap(page, 'Fechar');
  // The window must be gone from the page before the next tap, as it would cover the second link.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await tap(page, 'politica de privacidade');
  await expect(page.getByText('Guardamos pouco.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Aceitar' })).toBeHidden();
  await tap(page, 'Fechar');
  await expect(page.getByText('Guardamos pouco.')).toBeHidden();
  await expect(field(page, 'Confirmar senha')).toBeVisible();
});

test('the terms can be read and are accepted in a sign-up right after a log-out', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  // Waits until the start of the app has checked the terms, so that the hold below catches a later
  // request instead.
  await expect.poll(() => sent(server, 'GET', 'accepted-terms')).toHaveLength(1);
  const release = await hold(page, /use-terms\/active/);
  await tap(page, 'Sair');
  await closeAlert(page, 'Tem certeza que deseja sair?', 'Sim');
  await tap(page, 'Cadastrar');
  // Released once the sign-up is open, so the reply arrives after the log-out and must still make
  // the terms readable there.
  release();
  await expect(page.getByRole('button', { name: 'termos de uso' })).toBeVisible();
  await tap(page, 'Voltar');
  await signUp(page, 'joana@lotmira.test');
  await expect(page.getByText('Dados pessoais')).toBeVisible();
  expect(sent(server, 'POST', /accepted-terms/)).toHaveLength(1);
  // Covers the requests before and after the log-out: the terms are never fetched without
  // credentials.
  for (const { headers } of sent(server, 'GET', /use-terms/)) expect(headers.authorization).toBeTruthy();
});

test('if the terms cannot be loaded, the sign-up links to the public ones', async ({ app, server }) => {
  // Covers the first attempt and the three retries, so the app has to do without the terms. The
  // entries are then links to public pages and not the buttons that open a window in the app.
  server.fail({ path: 'use-terms/active', how: 'refuse', times: 4 });
  const page = await app.open();
  await tap(page, 'Cadastrar');
  for (const [link, text] of [
    ['termos de uso', 'Sua conta'],
    ['política de privacidade', 'Quem vê:'],
  ]) {
    // The wait for the new tab begins before the click that opens it.
    const opened = page.waitForEvent('popup');
    await page.getByRole('link', { name: link }).click();
    await expect((await opened).getByText(text)).toBeVisible();
  }
});

test.describe("in the product's own brand", () => {
  test.use({ client: 'lotmira' });

  /** In a browser, a dialog stands in for the provider's screen. It takes an e-mail or an error code, and can be cancelled. */
  async function signIn(page: Page, button: string, answer?: string) {
    const dialogOpened = page.waitForEvent('dialog');
    // Not awaited yet: an open dialog blocks the page, so the tap can finish only after the dialog
    // is answered. Awaiting it here would stop the test.
    const tapped = tap(page, button);
    const dialog = await dialogOpened;
    await (answer ? dialog.accept(answer) : dialog.dismiss());
    await tapped;
  }

  test('users can log in with Google', async ({ app, server }) => {
    const page = await app.open();
    await expect(page.getByRole('button', { name: 'Apple' })).toHaveCount(0);
    await signIn(page, 'Google');
    // The cancelled attempt is followed by one request to log out, and the button works again.
    await expect.poll(() => sent(server, 'GET', 'auth/logout')).toHaveLength(1);
    await signIn(page, 'Google', '10');
    await closeAlert(page, 'tente novamente mais tarde');
    // The provider accepts this address but the service has no such user, so the message is that
    // of a wrong log-in.
    await signIn(page, 'Google', 'ninguem@lotmira.test');
    await closeAlert(page, 'Email e/ou senha inválidos');
    await signIn(page, 'Google', 'julia@lotmira.test');
    await expect(page).toHaveURL(/#\/dashboard$/);
    await page.reload();
    // After the log-in through the provider the requests carry a token instead of the e-mail and
    // password. The question mark covers the time before the first request.
    await expect.poll(() => sent(server, 'GET', 'users/me')[0]?.headers.authorization).toMatch(/^Bearer /);
    await expect(page.getByRole('button', { name: 'Sair' })).toBeVisible();
  });

  test('users can log in with Apple on an iPhone', async ({ app, page }) => {
    // Runs before the scripts of the app, which thus see an iPhone from the start. Without it the
    // button is absent, as the test above checks.
    await page.addInitScript(() => Object.defineProperty(navigator, 'platform', { value: 'iPhone' }));
    await app.open();
    await signIn(page, 'Iniciar sessão com a Apple');
    await closeAlert(page, 'Não foi possível entrar com a Apple, tente novamente');
    await signIn(page, 'Iniciar sessão com a Apple', 'novo@lotmira.test');
    await expect(page.getByText('Dados pessoais')).toBeVisible();
  });
});
