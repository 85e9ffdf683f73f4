/*
 * Follows the app through its start and through whatever can bring a user into it: the stored
 * log-in, the welcome slides, tapped pushes, links from e-mails and direct addresses. The tests
 * steer a mock server by changing `server.data` or by registering a fault with `server.fail`, and
 * read in `server.requests` what the app has asked for. A fault has to be registered before the
 * action that it should hit. Requests arrive at their own pace, so a test that depends on one
 * polls for it before it goes on.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, type OpenOptions, test } from './app';
import { tap, tapPush } from './steps';

/**
 * Taken from the parameter of `fail`, so that the compiler checks the table of faults below
 * against what the mock server accepts.
 */
type Fault = Parameters<MockServer['fail']>[0];

/**
 * The assertion retries, so it also waits for a navigation to finish. The `$` rejects longer
 * addresses: 'login' doesn't match '#/login/x'.
 */
const expectPage = (page: Page, segment: string) => expect(page).toHaveURL(new RegExp(`#/${segment}$`));

/**
 * Looks at the requests received up to now and doesn't wait, which is why callers that expect one
 * wrap it in `expect.poll`. A pattern must not have the `g` flag, because `test` would then
 * continue from its last position in the next path.
 */
const hasRequest = ({ requests }: MockServer, path: RegExp) =>
  requests.some(request => path.test(request.path));

// `satisfies` checks the rows as tuples, so that `options` and `segment` keep their separate types
// in the loop.
for (const [who, options, segment] of [
  ['nobody logged in', {}, 'login'],
  ['a resident', { as: 'julia@lotmira.test' }, 'dashboard'],
  ['a user without personal data', { as: 'novo@lotmira.test' }, 'signup.stepone'],
  ['a user without a condominium', { as: 'bruno@lotmira.test' }, 'signup.steptwo'],
] satisfies [string, OpenOptions, string][]) {
  test(`with ${who}, the app starts on the page "${segment}"`, async ({ app }) => {
    const page = await app.open(options);
    await expectPage(page, segment);
    // Both sign-up pages must have the login page below them, so that a user who was sent there
    // can still go back and use another account.
    if (segment.startsWith('signup')) {
      await page.goBack();
      await expectPage(page, 'login');
    }
  });
}

test('a user who waits for several condominiums sees the one requested last', async ({ app, server }) => {
  // Pushed to the end of the list, the second condominium counts as the latest request. This has
  // to happen before the app opens and loads the user.
  const { _id, name } = server.data.condos[1]!;
  server.data.users.find(({ email }) => email === 'camila@lotmira.test')!.condosRequester.push(_id);
  const page = await app.open({ as: 'camila@lotmira.test' });
  await expect(page.getByText('Cadastro realizado com sucesso!')).toBeVisible();
  await expect(page.getByText(name, { exact: true })).toBeVisible();
});

test('the first start shows the welcome slides, and deletes the credentials of an earlier installation', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', fresh: true });
  await expectPage(page, 'welcome');
  // No request may leave while the slides are shown. One for the user's data would mean that the
  // old credentials were still in use.
  expect(server.requests).toEqual([]);
  await tap(page, 'Pular');
  await tap(page, 'Já sou usuário e quero fazer login');
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  // The login page alone doesn't prove that the credentials are gone. If they were still stored,
  // this second start would use them and request 'users/me'.
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(server.requests.map(({ path }) => path)).not.toContain('users/me');
});

// The rows leave out the path, which the test adds, because the same request fails in three
// different ways.
for (const [how, fault] of [
  ['fails', { how: 'refuse', status: 500 }],
  ['sends no valid JSON', { how: 'malformed', body: '<html>' }],
  ['does not answer', { how: 'silent' }],
] satisfies [string, Omit<Fault, 'path'>][]) {
  test(`when the service ${how}, the login page says so and the next start tries again`, async ({
    app,
    page,
    server,
  }) => {
    // One fault is meant for one start: the reload at the end expects the same request to succeed.
    server.fail({ path: 'users/me', ...fault });
    // The clock must be replaced before the app opens, so that the app's timers run on it and the
    // test can skip the waiting time.
    await page.clock.install();
    await app.open({ as: 'julia@lotmira.test' });
    // Time may be advanced only after the request has arrived. Otherwise the jump could come
    // before the app has begun to wait for the reply, and the silent service would keep the test
    // waiting.
    await expect.poll(() => hasRequest(server, /^users\/me$/)).toBe(true);
    await page.clock.fastForward(10_000);
    await expect(page.getByRole('alertdialog', { name: 'Falha na recuperação de seus dados' })).toBeVisible();
    await page.getByRole('button', { name: 'Ok' }).click();
    await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();

    await page.reload();
    await expectPage(page, 'dashboard');
  });
}

test('if the device storage cannot be read, an alert says so and the app can be used', async ({
  app,
  page,
}) => {
  // An init script runs before the scripts of the page, so the very first read already throws.
  // Writing to the storage is left as it is.
  await page.addInitScript(() => {
    Storage.prototype.getItem = () => {
      throw new DOMException('blocked', 'SecurityError');
    };
  });
  await app.open();
  const alert = page.getByRole('alertdialog', { name: 'Falha na leitura de seus dados no dispositivo' });
  await alert.getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
});

test.describe('a tapped push', () => {
  // Part of the name is enough. If no condominium contains it, reading `_id` throws, and the test
  // stops here instead of sending a push without a condominium.
  const condoNamed = ({ data }: MockServer, name: string) =>
    data.condos.find(condo => condo.name.includes(name))!._id;

  test('that starts the app opens its page in its own condominium', async ({ app, server }) => {
    const condo = condoNamed(server, 'Vila');
    // The late reply keeps the app in its start for a second. The push is tapped within that time,
    // after the request has arrived and before the user is known.
    server.fail({ path: 'users/me', how: 'late', after: 1000 });
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await expect.poll(() => hasRequest(server, /^users\/me$/)).toBe(true);
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo, chatRoom: '1' });

    await expectPage(page, 'gate-chat-room');
    // Marcos's current condominium is another one, so opening the chat must also make the push's
    // condominium his default on the server.
    await expect.poll(() => hasRequest(server, new RegExp(`^users/.+/defaultCondo/${condo}$`))).toBe(true);
    await page.goBack();
    await expectPage(page, 'dashboard');
  });

  test('that starts the app is ignored if the user is not in its condominium', async ({ app, server }) => {
    server.fail({ path: 'users/me', how: 'late', after: 1000 });
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect.poll(() => hasRequest(server, /^users\/me$/)).toBe(true);
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo: condoNamed(server, 'Vila'), chatRoom: '1' });
    await expectPage(page, 'dashboard');
    // The first push would have shown its alert by the time the page of this one is open.
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo: condoNamed(server, 'Acácias'), chatRoom: '1' });
    await expectPage(page, 'gate-chat-room');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
    // The second push belongs to the condominium that is already current, and the first was
    // ignored, so neither may have asked for a change.
    expect(hasRequest(server, /defaultCondo/)).toBe(false);
  });

  test('changes the condominium first, and opens no page if that fails', async ({ app, server }) => {
    // Unlike in the tests above, the app has finished starting before the push is tapped.
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await expectPage(page, 'dashboard');
    const chat = { type: 'CHAT-NEW-MESSAGE', condo: condoNamed(server, 'Vila'), chatRoom: '1' };

    server.fail({ path: 'users/:user/defaultCondo/:condo', how: 'refuse' });
    await tapPush(page, chat);
    const failure = page.getByRole('alertdialog', { name: 'Ops' });
    await expect(failure).toContainText('Não foi possível alterar de condomínio, tente novamente.');
    await failure.getByRole('button', { name: 'Ok' }).click();
    await expectPage(page, 'dashboard');

    // A condominium that the user doesn't belong to is answered with a message of its own, not
    // with the one for a failed change.
    await tapPush(page, { ...chat, condo: 'elsewhere' });
    await expect(page.getByText('Você não pertence ao condomínio desta notificação.')).toBeVisible();
    await page.getByRole('button', { name: 'Ok' }).click();

    // The same push that failed before now succeeds, so the failed attempt must not leave the app
    // stuck or remember the push as done.
    await tapPush(page, chat);
    await expectPage(page, 'gate-chat-room');
  });
});

test.describe("in the product's own brand", () => {
  test.use({ client: 'lotmira' });

  test('the link of a reset e-mail sets a new password, also while another user is logged in', async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as: 'julia@lotmira.test' });
    await expectPage(page, 'dashboard');
    // Goes to the mock server directly, past the app's pages, to make it write the mail that holds
    // the key. `%40` is the encoded @ of the address.
    await page.request.get(`${server.url}/api/v1/users/marcos%40lotmira.test/reset/`);
    const { activationKey } = server.mails[0]!;

    await page.goto(`${server.url}/passwordReset/activationKey/${activationKey}`);
    await page.getByRole('button', { name: 'Alterar' }).click();
    await expect(page.getByText('* Senha é obrigatória')).toBeVisible();
    await expect(page.getByText('* Confirmação é obrigatória')).toBeVisible();
    await page.getByRole('textbox', { name: 'Nova senha', exact: true }).fill('nova');
    // The blank at the end is the whole difference, so the two passwords must be compared as
    // typed, without trimming. The message then appears twice.
    await page.getByRole('textbox', { name: 'Confirmação da nova senha' }).fill('nova ');
    await page.getByRole('button', { name: 'Alterar' }).click();
    await expect(page.getByText('* As senhas devem ser iguais!')).toHaveCount(2);
    await page.getByRole('textbox', { name: 'Confirmação da nova senha' }).fill('nova');
    server.fail({ method: 'PUT', path: 'users/activate', how: 'refuse' });
    await page.getByRole('button', { name: 'Alterar' }).click();
    await page
      .getByRole('alertdialog')
      .filter({ hasText: 'Não foi possível alterar sua senha, tente novamente.' })
      .getByRole('button', { name: 'OK' })
      .click();
    // After the refusal the form still holds both passwords and the key, so a second tap is
    // enough.
    await page.getByRole('button', { name: 'Alterar' }).click();
    await page.getByRole('alertdialog', { name: 'Senha alterada' }).getByRole('button').click();

    // Logging in as Marcos with the new password proves that the link changed his password,
    // although Julia was logged in when it was opened.
    await page.reload();
    await page.getByRole('textbox', { name: 'E-mail' }).fill('marcos@lotmira.test');
    await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('nova');
    await page.getByRole('button', { name: 'Entrar' }).click();
    await expectPage(page, 'dashboard');
  });

  for (const [key, text, back] of [
    ['', 'Não foi possível recuperar o seu token', 'Voltar'],
    ['k', 'Alterar senha', 'Cancelar'],
  ] as const) {
    test(`"${back}" on the page of a reset link logs out`, async ({ app, page, server }) => {
      await app.open({ as: 'julia@lotmira.test' });
      await expectPage(page, 'dashboard');
      await page.goto(`${server.url}/passwordReset/activationKey/${key}`);
      await expect(page.getByText(text)).toBeVisible();
      await page.getByRole('button', { name: back }).click();
      await expectPage(page, 'login');
      // Loading the app anew shows that the credentials were really removed, and that the button
      // did more than change the page.
      await page.goto(server.url);
      await expectPage(page, 'login');
    });
  }

  test('a push with a web address opens it, also without a log-in, if it is safe', async ({
    app,
    page,
    server,
  }) => {
    await app.open();
    await expectPage(page, 'login');
    // The wait has to begin before the pushes, or a page that opens quickly would be missed.
    const opened = page.context().waitForEvent('page');
    // With the other host name the same server becomes a different origin for the browser.
    const news = `${server.url.replace('localhost', '127.0.0.1')}/news`;
    // The address that should open comes last. `opened` takes the first new page, so if one of the
    // other two opened a page, the comparison below would fail.
    for (const openUrl of ['javascript:alert()', `${server.url}/own`, news]) {
      await tapPush(page, { type: 'OPEN_URL', openUrl });
    }
    await expect(await opened).toHaveURL(news);
  });

  test('the link of a confirmation e-mail activates the account and keeps the current page', async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as: 'julia@lotmira.test' });
    await expectPage(page, 'dashboard');
    await page.request.get(`${server.url}/api/v1/users/novo%40lotmira.test/reactivate/`);
    const { activationKey } = server.mails[0]!;
    // Both rounds use one key, and the app must stay on the dashboard after the success as well as
    // after the failure.
    for (const [color, message] of [
      ['success', 'Sua conta foi ativada com sucesso.'],
      // The same key can't be used twice.
      ['danger', 'Não foi possível ativar sua conta, tente novamente.'],
    ]) {
      await page.goto(`${server.url}/emailCheck/activationKey/${activationKey}`);
      await expect(page.locator(`ion-toast.${color}`).getByText(message!)).toBeVisible();
      await expectPage(page, 'dashboard');
    }
  });
});

test.describe('a client without settings', () => {
  test.use({ client: 'verdanyl' });

  test('is reported at the start, before any request', async ({ app, server }) => {
    const page = await app.open();
    await expect(page.getByText('index.html names the client "verdanyl"')).toBeVisible();
    expect(server.requests).toEqual([]);
  });
});

test.describe('the address', () => {
  // The pages below are listed in the order in which going back reaches them: from
  // 'gate.new.delivery' first 'gate.delivery', then 'dashboard'.
  for (const [at, pagesBelow] of [
    ['gate.new.delivery', ['gate.delivery', 'dashboard']],
    ['advices', ['dashboard']],
    ['about', ['dashboard']],
    // This page needs a camera from its opener, so the list of cameras opens instead.
    ['camera-detail', ['dashboard']],
  ] as const) {
    test(`"${at}" opens its page with the pages below it`, async ({ app }) => {
      const page = await app.open({ as: 'severino@lotmira.test', at });
      await expect(page.locator('#splash')).toBeHidden();
      await expect(page).toHaveURL(new RegExp(`#/${at === 'camera-detail' ? 'cameras' : at}$`));
      for (const segment of pagesBelow) {
        await page.goBack();
        await expect(page).toHaveURL(new RegExp(`#/${segment}$`));
      }
      // On the dashboard nothing is left below, so one more step back asks for confirmation before
      // leaving the app.
      await page.goBack();
      await expect(page.getByText('Pressione novamente para sair')).toBeVisible();
    });
  }
});
