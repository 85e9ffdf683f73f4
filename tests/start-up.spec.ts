import type { Page } from '@playwright/test';
import { expect, type OpenOptions, type MockServer, test } from './app';
import { tap, tapPush } from './steps';

type Fault = Parameters<MockServer['fail']>[0];

const shows = (page: Page, segment: string) => expect(page).toHaveURL(new RegExp(`#/${segment}$`));

const asked = ({ requests }: MockServer, path: RegExp) => requests.some(request => path.test(request.path));

for (const [who, options, segment] of [
  ['nobody', {}, 'login'],
  ['a resident', { as: 'julia@lotmira.test' }, 'dashboard'],
  ['who has not given personal data', { as: 'novo@lotmira.test' }, 'signup.stepone'],
  ['who has asked for no condominium', { as: 'bruno@lotmira.test' }, 'signup.steptwo'],
] satisfies [string, OpenOptions, string][]) {
  test(`start-up finds ${who}`, async ({ app }) => {
    const page = await app.open(options);
    await shows(page, segment);
    if (segment.startsWith('signup')) {
      await page.goBack();
      await shows(page, 'login');
    }
  });
}

test('start-up leads to the condominium that was asked for last', async ({ app, server }) => {
  const { _id, name } = server.data.condos[1]!;
  server.data.users.find(({ email }) => email === 'camila@lotmira.test')!.condosRequester.push(_id);
  const page = await app.open({ as: 'camila@lotmira.test' });
  await expect(page.getByText('Cadastro realizado com sucesso!')).toBeVisible();
  await expect(page.getByText(name, { exact: true })).toBeVisible();
});

test('the first start shows the slides, and forgets whoever used an earlier installation', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', fresh: true });
  await shows(page, 'welcome');
  expect(server.requests).toEqual([]);
  await tap(page, 'Pular');
  await tap(page, 'Já sou usuário e quero fazer login');
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(server.requests.map(({ path }) => path)).not.toContain('users/me');
});

for (const [how, fault] of [
  ['refuses', { how: 'refuse', status: 500 }],
  ['answers nonsense', { how: 'malformed', body: '<html>' }],
  ['is silent', { how: 'silent' }],
] satisfies [string, Omit<Fault, 'path'>][]) {
  test(`when the service ${how}, the login page says so and the next start tries again`, async ({
    app,
    page,
    server,
  }) => {
    server.fail({ path: 'users/me', ...fault });
    await page.clock.install();
    await app.open({ as: 'julia@lotmira.test' });
    await expect.poll(() => asked(server, /^users\/me$/)).toBe(true);
    await page.clock.fastForward(10_000);
    await expect(page.getByRole('alertdialog', { name: 'Falha na recuperação de seus dados' })).toBeVisible();
    await page.getByRole('button', { name: 'Ok' }).click();
    await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();

    await page.reload();
    await shows(page, 'dashboard');
  });
}

test('a device that cannot be read from is named, and the app can be used', async ({ app, page }) => {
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
  const condoNamed = ({ data }: MockServer, name: string) =>
    data.condos.find(condo => condo.name.includes(name))!._id;

  test('that starts the app opens in its own condominium', async ({ app, server }) => {
    const condo = condoNamed(server, 'Vila');
    server.fail({ path: 'users/me', how: 'late', after: 1000 });
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await expect.poll(() => asked(server, /^users\/me$/)).toBe(true);
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo, chatRoom: '1' });

    await shows(page, 'gate-chat-room');
    await expect.poll(() => asked(server, new RegExp(`^users/.+/defaultCondo/${condo}$`))).toBe(true);
    await page.goBack();
    await shows(page, 'dashboard');
  });

  test('that starts the app is forgotten where the person has no place', async ({ app, server }) => {
    server.fail({ path: 'users/me', how: 'late', after: 1000 });
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect.poll(() => asked(server, /^users\/me$/)).toBe(true);
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo: condoNamed(server, 'Vila'), chatRoom: '1' });
    await shows(page, 'dashboard');
    // By now a push that was not forgotten would have had its say.
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo: condoNamed(server, 'Acácias'), chatRoom: '1' });
    await shows(page, 'gate-chat-room');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
    expect(asked(server, /defaultCondo/)).toBe(false);
  });

  test('changes the condominium first, and stays away when that fails', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await shows(page, 'dashboard');
    const chat = { type: 'CHAT-NEW-MESSAGE', condo: condoNamed(server, 'Vila'), chatRoom: '1' };

    server.fail({ path: 'users/:user/defaultCondo/:condo', how: 'refuse' });
    await tapPush(page, chat);
    const failure = page.getByRole('alertdialog', { name: 'Ops' });
    await expect(failure).toContainText('Não foi possível alterar de condomínio, tente novamente.');
    await failure.getByRole('button', { name: 'Ok' }).click();
    await shows(page, 'dashboard');

    await tapPush(page, { ...chat, condo: 'elsewhere' });
    await expect(page.getByText('Você não pertence ao condomínio desta notificação.')).toBeVisible();
    await page.getByRole('button', { name: 'Ok' }).click();

    await tapPush(page, chat);
    await shows(page, 'gate-chat-room');
  });
});

test.describe("in the product's own brand", () => {
  test.use({ client: 'lotmira' });

  test('the link of a reset e-mail leads to a new password, whoever was logged in', async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as: 'julia@lotmira.test' });
    await shows(page, 'dashboard');
    await page.request.get(`${server.url}/api/v1/users/marcos%40lotmira.test/reset/`);
    const { activationKey } = server.mails[0]!;

    await page.goto(`${server.url}/passwordReset/activationKey/${activationKey}`);
    await page.getByRole('button', { name: 'Alterar' }).click();
    await expect(page.getByText('* Senha é obrigatória')).toBeVisible();
    await expect(page.getByText('* Confirmação é obrigatória')).toBeVisible();
    await page.getByRole('textbox', { name: 'Nova senha', exact: true }).fill('nova');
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
    await page.getByRole('button', { name: 'Alterar' }).click();
    await page.getByRole('alertdialog', { name: 'Senha alterada' }).getByRole('button').click();

    await page.reload();
    await page.getByRole('textbox', { name: 'E-mail' }).fill('marcos@lotmira.test');
    await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('nova');
    await page.getByRole('button', { name: 'Entrar' }).click();
    await shows(page, 'dashboard');
  });

  for (const [key, words, back] of [
    ['', 'Não foi possível recuperar o seu token', 'Voltar'],
    ['k', 'Alterar senha', 'Cancelar'],
  ] as const) {
    test(`"${back}" on the page of a reset link signs out whoever was logged in`, async ({
      app,
      page,
      server,
    }) => {
      await app.open({ as: 'julia@lotmira.test' });
      await shows(page, 'dashboard');
      await page.goto(`${server.url}/passwordReset/activationKey/${key}`);
      await expect(page.getByText(words)).toBeVisible();
      await page.getByRole('button', { name: back }).click();
      await shows(page, 'login');
      await page.goto(server.url);
      await shows(page, 'login');
    });
  }

  test('a push with an address opens it, whoever is logged in', async ({ app, page, server }) => {
    await app.open();
    await shows(page, 'login');
    const opened = page.context().waitForEvent('page');
    const news = `${server.url.replace('localhost', '127.0.0.1')}/news`;
    for (const openUrl of ['javascript:alert()', `${server.url}/own`, news]) {
      await tapPush(page, { type: 'OPEN_URL', openUrl });
    }
    await expect(await opened).toHaveURL(news);
  });

  test('the link of a confirmation e-mail activates the account and leaves the page', async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as: 'julia@lotmira.test' });
    await shows(page, 'dashboard');
    await page.request.get(`${server.url}/api/v1/users/novo%40lotmira.test/reactivate/`);
    const { activationKey } = server.mails[0]!;
    for (const [color, message] of [
      ['success', 'Sua conta foi ativada com sucesso.'],
      // The same key again.
      ['danger', 'Não foi possível ativar sua conta, tente novamente.'],
    ]) {
      await page.goto(`${server.url}/emailCheck/activationKey/${activationKey}`);
      await expect(page.locator(`ion-toast.${color}`).getByText(message!)).toBeVisible();
      await shows(page, 'dashboard');
    }
  });
});

test.describe('a client that the settings do not have', () => {
  test.use({ client: 'verdanyl' });

  test('is told at once, before anything is asked of the service', async ({ app, server }) => {
    const page = await app.open();
    await expect(page.getByText('index.html names the client "verdanyl"')).toBeVisible();
    expect(server.requests).toEqual([]);
  });
});

test.describe('an address', () => {
  for (const [at, beneath] of [
    ['gate.new.delivery', ['gate.delivery', 'dashboard']],
    ['advices', ['dashboard']],
    ['about', ['dashboard']],
    // Needs a record from its opener, so the page that lists them opens.
    ['camera-detail', ['dashboard']],
  ] as const) {
    test(`${at} opens its page over its history`, async ({ app }) => {
      const page = await app.open({ as: 'severino@lotmira.test', at });
      await expect(page.locator('#splash')).toBeHidden();
      await expect(page).toHaveURL(new RegExp(`#/${at === 'camera-detail' ? 'cameras' : at}$`));
      for (const segment of beneath) {
        await page.goBack();
        await expect(page).toHaveURL(new RegExp(`#/${segment}$`));
      }
      await page.goBack();
      await expect(page.getByText('Pressione novamente para sair')).toBeVisible();
    });
  }
});
