/*
 * Checks how pages behave around their content: loading and error messages, waiting for slow
 * replies, long input, and the room that toasts and the keyboard leave for buttons. The tests
 * steer the server's replies with server.fail or hold, and set this up before the action that
 * sends the request. Where a time limit matters they install a fake clock and advance it, so no
 * real seconds pass. Waits for a request are likewise created before the action that causes it, or
 * the request could be missed.
 */
import { expect, test } from './app';
import { card, field, hold, sent, takeOption, tap } from './steps';

test('a loading list says so, and the error of a failed reload stays visible while the old rows are scrolled', async ({
  app,
  server,
}) => {
  const path = 'condos/:condo/occurrences';
  // The delay keeps the list loading long enough for the waiting text to be seen.
  server.fail({ method: 'GET', path, how: 'late', after: 1500 });
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await expect(page.getByText('Por favor aguarde')).toBeVisible();
  const cards = page.locator('occurrence-card');
  await expect(cards).toHaveCount(5);

  // Set after the first load has filled the list, so the refusal meets the reload that "Buscar"
  // starts and the five old cards are still there to scroll.
  server.fail({ method: 'GET', path, how: 'refuse' });
  await tap(page, 'Filtros');
  await tap(page, 'Buscar');
  const failure = page.getByText('Não foi possível obter os dados, puxe');
  await expect(failure).toBeInViewport();
  await cards.last().scrollIntoViewIfNeeded();
  await expect(failure).toBeInViewport();
  await tap(page, 'Tentar novamente');
  await expect(failure).toBeHidden();
});

// These lists have no timeout: large condominiums have thousands of units, and years of requests.
for (const [at, request, text] of [
  ['residences', /residences\?.*exists(%5D|\])=false/, '101A'],
  ['locals.list', /reservation-locals\?/, 'Churrasqueira'],
  ['request.devices', /device-requests\/\?/, 'Usuario:'],
  ['gate.notebook', /gate-notebook\?/, 'Ronda feita'],
] as const) {
  test(`"${at}" waits for the service however long it takes`, async ({ app, page }) => {
    // Installed before the app opens, so that timers it starts while loading follow the fake clock
    // as well.
    await page.clock.install();
    const release = await hold(page, request);
    const asked = page.waitForRequest(request);
    await app.open({ as: 'helena@lotmira.test', at });
    await asked;
    // Fires the timers due within 31 seconds. A time limit of, say, 30 seconds would end the
    // request here, and the text expected after the release would not appear.
    await page.clock.runFor(31_000);
    release();
    await expect(page.getByText(text).first()).toBeVisible();
  });
}

test('a further page of the units, and the log of who has seen a report, end without a reply', async ({
  app,
  page,
  server,
}) => {
  await app.open({ as: 'helena@lotmira.test', at: 'residences' });
  const rows = page.locator('item-row');
  await expect(rows.first()).toBeVisible();
  // The first page has arrived by now, so the silence meets the next one, which the scrolling
  // below requests as page=1.
  server.fail({ path: 'condos/:condo/residences', how: 'silent' });
  await page.clock.install();
  let request = page.waitForRequest(/residences\?.*page=1/);
  await rows.last().scrollIntoViewIfNeeded();
  await request;
  // Unlike the first load of a list, a further page gives up: within ten seconds the button to try
  // again has to appear.
  await page.clock.runFor(10_000);
  await expect(page.getByRole('button', { name: 'Tentar novamente' })).toBeVisible();

  await tap(page, 'Voltar');
  await page.getByRole('button', { name: 'Ocorrências' }).first().click();
  server.fail({ method: 'GET', path: 'condos/:condo/log-viewed-data', how: 'silent' });
  // The method is compared too, because an address alone doesn't tell a GET from other requests to
  // it. The parameter hides the imported helper of the same name within this arrow function.
  request = page.waitForRequest(sent => sent.method() === 'GET' && sent.url().includes('log-viewed-data'));
  await takeOption(card(page, 'Infiltração'), 'Visualizações');
  await request;
  await page.clock.runFor(10_000);
  await expect(page.getByText(/^Não foi possível recuperar os logs/)).toBeVisible();
});

test('a long search text without spaces does not widen the page', async ({ app }) => {
  const page = await app.open({ as: 'bruno@lotmira.test' });
  await page.getByRole('searchbox').fill('m'.repeat(120));
  await expect(page.getByText('Nenhum condomínio encontrado')).toBeInViewport({ ratio: 1 });
});

test('submitting an invalid form scrolls to the field with the error', async ({ app, server }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residents' });
  // A low screen, so that the form has to scroll and the phone field can be out of view.
  await page.setViewportSize({ width: 390, height: 500 });
  await tap(page, 'Adicionar usuário');
  await field(page, 'Nome completo *').fill('Ana Quaresma');
  await field(page, 'E-mail *').fill('ana@lotmira.test');
  await field(page, 'Telefone 3').fill('119');
  // Leaves the phone field with its incomplete number and brings the top of the form back into
  // view. The next check confirms that the error is off screen, so that its later appearance is
  // due to the submission.
  await field(page, 'Nome completo *').click();
  await expect(page.getByText('* Telefone inválido.')).not.toBeInViewport();
  await tap(page, 'Salvar');
  await expect(page.getByText('* Telefone inválido.')).toBeInViewport();
  expect(sent(server, 'POST', /users/)).toEqual([]);
});

test('a toast does not cover the buttons in the footer', async ({ app }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'create-access-liberation' });
  await tap(page, 'Adicionar');
  // Nothing has been chosen in the dialog, which is what brings up the toast.
  await tap(page, 'Selecionar');
  const toast = page.locator('ion-toast .toast-wrapper');
  await expect(toast).toBeInViewport();
  const { y, height } = (await toast.boundingBox())!;
  const footer = (await page.locator('ion-modal page-frame > .footer').boundingBox())!;
  // The toast's lower edge may touch the footer but not pass it: from y 700 with a height of 48,
  // the footer must start at 748 or below.
  expect(y + height).toBeLessThanOrEqual(footer.y);
});

test('the buttons at the foot of a form make room for the keyboard', async ({ app }) => {
  const page = await app.open({ as: 'severino@lotmira.test' });
  await tap(page, 'Acessos');
  await tap(page, 'Novo acesso');
  await field(page, 'Observação').focus();
  // What the phone does and tells when its keyboard opens.
  await page.setViewportSize({ width: 390, height: 420 });
  await page.evaluate(() => dispatchEvent(new Event('keyboardWillShow')));
  await expect(page.getByRole('button', { name: 'Entrada' })).toBeHidden();
  // The height stays at 420 here, so the buttons return because of the event and not because the
  // screen has grown.
  await page.evaluate(() => dispatchEvent(new Event('keyboardDidHide')));
  await expect(page.getByRole('button', { name: 'Entrada' })).toBeVisible();
});
