/*
 * Drives the built app in a browser through what a user meets around the dashboard: sections and
 * tiles per role, the terms of use, the notification bell, the search, the panic button, the
 * choice of a unit and the builds per brand. Tests edit `server.data` or queue a failure with
 * `server.fail`, open the app as a user, and then compare the page with what the server stored or
 * was asked. Data changed before `app.open` is part of the first load, while later news reaches
 * the page by a push or by its next request. Requests that must overlap are held back with `hold`
 * and let go at a chosen moment.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { hold, personOf, readAlert, receivePush, tap } from './steps';

/**
 * The name matches as a substring, so a tile is still found when a count is added to its text.
 * Where several buttons contain the name, the earliest one in the document is taken.
 */
const tile = (page: Page, name: string) => page.getByRole('button', { name, exact: false }).first();
/**
 * Anchored at the start only, because the unread count is appended: both "Notificações" and
 * "Notificações, 45 não lidas" match.
 */
const bell = (page: Page) => page.getByRole('button', { name: /^Notificações/ });
/**
 * The same path serves the GET that loads the list and the PUT that marks it as read, so a failure
 * meant for the PUT has to name its method.
 */
const list = 'users/me/notifications';
const titles = (page: Page) => page.getByRole('heading', { level: 2 }).allTextContents();

/**
 * Expects the popover to be closed, since its first click opens it. It returns after the
 * confirmation without waiting for the PUT, so callers check the outcome themselves and can act
 * while the request is still running.
 */
async function readAll(page: Page) {
  await bell(page).click();
  await tap(page, 'Ler todas');
  await tap(page, 'Sim');
}

/**
 * `fields` is spread last and can therefore replace the type and the condominium. The default type
 * has no page in the app, so tapping such a notification ends in the message that there is no
 * action for it.
 */
function addNotification(server: MockServer, firstName: string, fields: object) {
  const user = personOf(server, firstName);
  const condo = server.data.condos[0]!._id;
  return server.add('notifications', { type: 'SOME-FUTURE-TYPE', user: user._id, condo, ...fields });
}

test.describe('the dashboard shows the sections for each role, and its tiles open their pages', () => {
  // Each entry holds the user, the section headings in their exact order, and the tiles with the
  // address segment that they open.
  for (const [as, sections, tiles] of [
    [
      'helena',
      ['Administração', 'Portaria', 'Zeladoria', 'Menu', 'Configurações'],
      { 'Criar aviso': 'advice.occurrence', Usuários: 'residents', Livro: 'gate.notebook' },
    ],
    ['julia', ['Menu', 'Configurações'], { 'Meus Condomínios': 'condo.list', Reservas: 'my.reservations' }],
    ['severino', ['Portaria', 'Configurações'], { Encomendas: 'gate.delivery', Sobre: 'about' }],
    ['adilson', ['Zeladoria', 'Configurações'], { 'Lista de ações': 'maintenance-action-summary' }],
  ] as const) {
    test(as, async ({ app }) => {
      const page = await app.open({ as: `${as}@lotmira.test` });
      // `allTextContents` doesn't wait for anything, so the headings may be read only once the
      // dashboard is known to be on the screen.
      await expect(tile(page, 'Sair')).toBeVisible();
      expect(await titles(page)).toEqual(sections);
      for (const [name, segment] of Object.entries(tiles)) {
        await tile(page, name).click();
        await expect(page).toHaveURL(new RegExp(`#/${segment}$`));
        await page.goBack();
        await expect(page).toHaveURL(/#\/dashboard$/);
      }
    });
  }
});

test.describe('a user who has not accepted the terms of use', () => {
  // Both tests start at the question that follows "Discordar". The terms appear because nobody is
  // recorded as having accepted them when the app opens.
  test.beforeEach(async ({ app, server }) => {
    server.data.terms[0]!.acceptedBy = [];
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect(page.getByRole('button', { name: 'Discordar' })).toBeVisible();
    // Going back must not dismiss the terms: the next tap needs the button to be there still.
    await page.goBack();
    await tap(page, 'Discordar');
  });

  test('can still accept them after refusing', async ({ page, server }) => {
    await tap(page, 'Não');
    await tap(page, 'Aceitar');
    await expect(page.getByText('Trate os vizinhos com respeito')).toBeHidden();
    // The text can disappear before the acceptance has reached the server, so the stored list is
    // polled.
    await expect.poll(() => server.data.terms[0]!.acceptedBy).toHaveLength(1);
    await expect(tile(page, 'Avisos')).toBeVisible();
  });

  test('is logged out after refusing them', async ({ page }) => {
    await tap(page, 'Sim');
    await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  });
});

test.describe('the bell', () => {
  const rows = (page: Page) => page.locator('notifications-popover item-row');

  test('lists page after page, each notification once', async ({ app, server }) => {
    server.data.notifications.length = 0;
    // Minutes 10 to 54 give 45 notifications, and two digits everywhere keep the timestamps valid
    // without padding.
    for (let minute = 10; minute < 55; minute++) {
      addNotification(server, 'julia', {
        heading: `Notícia ${minute}`,
        createdAt: `2025-01-01T12:${minute}:00Z`,
      });
    }
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect(bell(page)).toHaveAccessibleName('Notificações, 45 não lidas');
    await bell(page).click();
    await expect(rows(page)).toHaveCount(20);
    // A new notification shifts the service's pages by one.
    addNotification(server, 'julia', { heading: 'Notícia 55' });
    // Refuses the request for the second page, so that the retry has to ask for that same page
    // again and not skip one.
    server.fail({ path: list, how: 'refuse' });
    await tap(page, 'Carregar mais');
    await tap(page, 'Tentar novamente');
    // The first page held 54 to 35. With 55 in front, the second page is 35 to 16, and 35 is
    // already listed, so 20 + 19 = 39. The third page brings 15 to 10, which makes 45.
    await expect(rows(page)).toHaveCount(39);
    await tap(page, 'Carregar mais');
    await expect(rows(page)).toHaveCount(45);
    await expect(page.getByRole('button', { name: 'Carregar mais' })).toBeHidden();
    const headings = await rows(page).getByRole('heading').allTextContents();
    // Newest first: index 0 is 54 and index 44 is 10. Notícia 55 is absent, because it was added
    // after the first page had been fetched.
    expect(headings).toEqual(Array.from(headings, (_, index) => `Notícia ${54 - index}`));

    // Opening one notification marks that one as read, also when it leads nowhere, so 45 becomes
    // 44 on the bell and in the reopened list.
    await rows(page).first().click();
    await expect(page.getByText('Não existe ação para esta notificação')).toBeVisible();
    await expect(bell(page)).toHaveAccessibleName('Notificações, 44 não lidas');
    await bell(page).click();
    await expect(page.locator('notifications-popover item-row:has([aria-label="Não lido"])')).toHaveCount(44);
  });

  test('lists a new push, and marks everything as read', async ({ app, server }) => {
    const page = await app.open({ as: 'julia@lotmira.test' });
    // Waiting for the two unread notices shows that the first load is over, so the push that
    // follows is a plain addition: 2 + 1 = 3.
    await expect(tile(page, 'Avisos')).toContainText('2');
    const occurrence = { _id: 'o', type: 'ADVICE' };
    const condo = server.data.condos[0]!._id;
    await receivePush(page, {
      _id: 'n',
      type: 'OCCURRENCE-NEW',
      heading: 'Falta de água',
      condo,
      occurrence,
    });
    await expect(tile(page, 'Avisos')).toContainText('3');

    // When the PUT is refused, the six notifications must still count as unread and the pushed one
    // must stay on top. The failure applies to one request, so the second attempt succeeds.
    server.fail({ method: 'PUT', path: list, how: 'refuse' });
    await readAll(page);
    await expect(page.getByText('Não foi possível ler as notificações')).toBeVisible();
    await expect(bell(page)).toHaveAccessibleName('Notificações, 6 não lidas');
    await bell(page).click();
    await expect(rows(page).first()).toContainText('Falta de água');
    // `readAll` begins by clicking the bell, so the popover has to be closed first.
    await tap(page, 'Fechar');
    await readAll(page);
    await expect(bell(page)).toHaveAccessibleName('Notificações');
    await expect(tile(page, 'Avisos')).toHaveText('Avisos');
  });

  test('counts a notification that is pushed while the others are loaded', async ({ app, page, server }) => {
    const address = /users\/me\/notifications\?.*read=false/;
    const release = await hold(page, address);
    // The wait is set up before the app opens, or the request could pass unnoticed.
    const request = page.waitForRequest(address);
    await app.open({ as: 'julia@lotmira.test' });
    await request;
    const condo = server.data.condos[0]!._id;
    await receivePush(page, {
      _id: 'n',
      type: 'OCCURRENCE-NEW',
      condo,
      occurrence: { _id: 'o', type: 'ADVICE' },
    });
    // While the list is held back, the pushed notification alone counts. The reply then adds its
    // two to it, giving 3; replacing the count would give 2.
    await expect(tile(page, 'Avisos')).toContainText('1');
    release();
    await expect(tile(page, 'Avisos')).toContainText('3');
  });

  test('keeps a notification unread that arrives while the others are being marked as read', async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as: 'julia@lotmira.test' });
    await expect(tile(page, 'Avisos')).toContainText('2');
    // The `$` leaves out addresses with a query string, so the PUT is held back and the paged
    // requests for the list are not.
    const release = await hold(page, /users\/me\/notifications$/);
    const request = page.waitForRequest(/users\/me\/notifications$/);
    await readAll(page);
    await request;
    await receivePush(page, {
      _id: 'n',
      type: 'OCCURRENCE-NEW',
      heading: 'Falta de água',
      condo: server.data.condos[0]!._id,
      occurrence: { _id: 'o', type: 'ADVICE' },
    });
    await expect(tile(page, 'Avisos')).toContainText('3');
    release();
    // The PUT covers what was unread when it was sent. The notification pushed in between must
    // survive its reply, which leaves 1 of the 3 on the tile.
    await expect(bell(page)).toHaveAccessibleName('Notificações, 1 não lidas');
    await expect(tile(page, 'Avisos')).toContainText('1');
    await bell(page).click();
    await expect(rows(page).filter({ has: page.getByLabel('Não lido') })).toHaveText(/Falta de água/);
  });

  test('opens a notification of another condominium, with the units that the user has there', async ({
    app,
    server,
  }) => {
    const condo = server.data.condos.find(({ name }) => name.includes('Vila'))!._id;
    addNotification(server, 'marcos', { type: 'RESERVATION-APPROVED', heading: 'Reserva aprovada', condo });
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await expect(tile(page, 'Botão de Pânico')).toBeVisible();
    await bell(page).click();
    await page.getByText('Reserva aprovada').click();
    await expect(page).toHaveURL(/#\/my.reservations$/);
    await page.goBack();
    await expect(tile(page, 'Condomínio Vila Solar')).toBeVisible();
    await expect(tile(page, 'Casas')).toBeVisible();
    await expect(tile(page, 'Botão de Pânico')).toBeHidden();
    // Opening the notification switches the dashboard to its condominium, but that must not be
    // stored as the user's default.
    expect(server.requests.some(({ path }) => path.includes('defaultCondo'))).toBe(false);
  });
});

test('the search finds pages by typed and by spoken words', async ({ app, page }) => {
  await page.addInitScript(() => {
    // The init script is serialised and runs in the browser before the app's own scripts, so its
    // data has to be declared inside it.
    const phrases = ['lista de condôminos'];
    class Recognizer {
      onresult?: (event: object) => void;
      start() {
        // The handler is looked up when the timer fires, so it may be assigned after `start`. The
        // app reads the phrase from `results[0][0].transcript`, the shape that the browser's
        // recognition uses.
        setTimeout(() => this.onresult?.({ results: [phrases.map(transcript => ({ transcript }))] }));
      }
    }
    Object.assign(window, { webkitSpeechRecognition: Recognizer });
  });
  await app.open({ as: 'rogerio@lotmira.test' });
  const field = page.getByRole('textbox', { name: 'Acesso rápido' });
  const found = page.locator('global-search .found');

  await field.fill('piscina');
  await expect(found).toContainText('Nenhuma opção encontrada!');
  await tap(page, 'Limpar');
  await expect(found).toBeHidden();
  await tap(page, 'Buscar por voz');
  await expect(field).toHaveValue('lista de condôminos');
  await found.getByRole('button', { name: 'Condôminos' }).click();
  await expect(page).toHaveURL(/#\/residents$/);
  await page.goBack();
  await expect(field).toHaveValue('');

  await field.fill('criar');
  await found.getByRole('button', { name: 'Criar ocorrência' }).click();
  const alert = page.getByRole('alertdialog', { name: 'Unidade não encontrada' });
  await expect(alert).toContainText('Somente usuários com unidade podem criar ocorrências.');
});

test('the panic button only works when it is held, and a failure is shown in an alert', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  const panic = tile(page, 'Botão de Pânico');
  // Counts attempts, refused ones included: none after a short click, and two after the refused
  // hold and the successful one.
  const calls = () => server.requests.filter(({ path }) => path.startsWith('panics/')).length;

  await panic.click();
  await expect(page.getByText('Pressione e segure para registrar o pânico')).toBeVisible();
  expect(calls()).toBe(0);
  // It doesn't wait for other requests that are still running.
  server.fail({ method: 'PUT', path: list, how: 'silent' });
  await readAll(page);
  server.fail({ path: 'panics/:condo', how: 'refuse' });
  // The delay is the time between press and release in milliseconds, which makes this a hold. The
  // keyboard gets the same treatment below.
  await panic.click({ delay: 700 });
  expect(await readAlert(page)).toContain('Erro ao registrar pânico, tente novamente!');
  await panic.press('Enter', { delay: 700 });
  await expect(page.getByText('Pânico registrado com sucesso')).toBeVisible();
  expect(calls()).toBe(2);
});

test('a resident without a unit is asked to choose one', async ({ app, server }) => {
  // The link between a user and a unit is stored on both records, so both sides are emptied.
  for (const unit of server.data.residences) unit.users = [];
  const julia = server.data.users.find(({ email }) => email === 'julia@lotmira.test')!;
  Object.assign(julia, { residencesUser: [], residencesVoter: [], defaultResidence: undefined });
  const page = await app.open({ as: 'julia@lotmira.test' });
  // The dashboard is already in the document but covered by the choice of a unit. Going back
  // leaves that choice, and a tile that needs a unit leads to it again.
  await expect(page.getByText('Sair', { exact: true })).toBeAttached();
  await expect(tile(page, 'Sair')).toBeHidden();
  await page.goBack();
  await tile(page, 'Liberação de visitantes').click();
  const alert = page.getByRole('alertdialog', { name: 'Residência não encontrada' });
  await alert.getByRole('button', { name: 'Selecionar' }).click();
  await expect(tile(page, 'Sair')).toBeHidden();
});

for (const [client, brand] of [
  ['verdanil', 'Verdanil'],
  ['lotmira', 'Lotmira'],
]) {
  test.describe(`built for ${brand}`, () => {
    test.use({ client });

    test('the page about the app shows the brand, the terms, the store and the support address', async ({
      app,
    }) => {
      const page = await app.open({ as: 'julia@lotmira.test' });
      await expect(page).toHaveTitle(brand);
      await tile(page, 'Sobre').click();
      const logo = page.getByRole('img', { name: brand });
      await expect(logo).toBeVisible();
      // A broken image can still count as visible; its natural width of 0 gives it away.
      await expect(logo).not.toHaveJSProperty('naturalWidth', 0);
      for (const [row, words] of [
        ['Termos de uso e política de privacidade', 'Guardamos seu nome'],
        ['Classifique-nos', 'Baixe o aplicativo'],
      ]) {
        const opened = page.context().waitForEvent('page');
        await page.getByText(row).click();
        await expect((await opened).getByText(words)).toBeVisible();
      }
      await expect(page.getByRole('link', { name: 'suporte@lotmira.test' })).toHaveCount(2);
      await tap(page, 'Manual de uso');
      await expect(page.getByRole('heading', { level: 1, name: 'Manual' })).toBeVisible();
    });
  });
}

test.describe('built for the product itself', () => {
  test.use({ client: 'lotmira' });

  test('residents share the app and see the offers of partners', async ({ app, page }) => {
    // Replaces the opening brace of the JSON in the `build` element. The trailing comma joins the
    // new setting to those that follow, so `{"a":1}` becomes `{ "partnerOffersUrl": …,"a":1}`.
    const settings = '{ "partnerOffersUrl": "https://offers.example/",';
    await page.route(/\/\?/, async route => {
      const reply = await route.fetch();
      const body = (await reply.text()).replace(/(?<=id="build"[^>]*>)\s*{/, settings);
      await route.fulfill({ response: reply, body });
    });
    await page.addInitScript(() => {
      // Puts the shared data in the title, where the test can read it, and resolves as a completed
      // share does.
      const share = (shared: ShareData) => Promise.resolve((document.title = JSON.stringify(shared)));
      Object.assign(navigator, { share });
    });
    // The offers open in a new page, which a route on `page` wouldn't cover, so the route is set
    // on the context.
    await page
      .context()
      .route('https://offers.example/', route => route.fulfill({ body: 'Pizza pela metade' }));
    await app.open({ as: 'julia@lotmira.test' });
    const offers = page.context().waitForEvent('page');
    await tile(page, 'Promoções e Benefícios').click();
    await expect((await offers).getByText('Pizza pela metade')).toBeVisible();
    await tile(page, 'Compartilhar').click();
    await expect(page).toHaveTitle(/tenha as informações do seu condomínio .*\/baixar/);
  });
});
