/*
 * Drives the app in a browser against a mock server and checks how long a session lasts: across a
 * reload, past a token that is no longer accepted, and up to the log-out. The tests act on the
 * visible labels, then read the requests which the server has recorded. There a call to `users/me`
 * stands for a log-in with the stored password.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { card, field, readAlert, tap } from './steps';

/** All of the local storage, which any script of the page can read. */
const localStorageText = () => JSON.stringify({ ...localStorage });

test('a user stays logged in after a reload, until the log-out', async ({ app, server }) => {
  const page = await app.open({ animated: true });
  await page.getByRole('textbox', { name: 'E-mail' }).fill('julia@lotmira.test');
  await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('lotmira');
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(page).toHaveURL(/#\/dashboard$/);

  await page.reload();
  await expect(page.getByText('Júlia Ferraz')).toBeVisible();
  // The searched text is what a Basic authorization header carries, `e-mail:password` in Base64,
  // so a stored header would be found too.
  expect(await page.evaluate(localStorageText)).not.toContain(btoa('julia@lotmira.test:lotmira'));

  await page.getByRole('button', { name: 'Sair' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  // Counted only now, so that the calls of the session just ended are left out below.
  const before = server.requests.length;
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(server.requests.slice(before).map(({ path }) => path)).not.toContain('users/me');
});

test.describe('when the service no longer accepts the token', () => {
  /** Opens a page with several requests, and returns how often the stored password was tried. */
  async function openNotices(page: Page, { requests }: MockServer) {
    const before = requests.length;
    await page.getByRole('button', { name: 'Avisos' }).first().click();
    // Counts when it is called, not when the page is opened, so call it after the awaited result
    // is visible.
    return () => requests.slice(before).filter(({ path }) => path === 'users/me').length;
  }

  test('the stored password gives a new one', async ({ app, server }) => {
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect(page.getByRole('button', { name: 'Sair' })).toBeVisible();
    const { authorization } = server.requests.at(-1)!.headers;
    // The token is ended from outside the page, so the app still holds it and learns of it only
    // from a refused request.
    await fetch(`${server.url}/api/v1/auth/logout`, { headers: { authorization: authorization! } });
    const tries = await openNotices(page, server);
    await expect(card(page, 'Manutenção dos elevadores nesta quinta')).toBeVisible();
    expect(tries()).toBe(1);
  });

  test('the stored password also starts the app', async ({ app, page }) => {
    // An init script runs before the page's own scripts, so the app already finds this token when
    // it starts.
    await page.addInitScript(() => (localStorage['token'] = 'ended'));
    await app.open({ as: 'julia@lotmira.test' });
    await expect(page).toHaveURL(/#\/dashboard$/);
  });

  test('and the password was changed on another phone, the log-in page says so', async ({ app, server }) => {
    const page = await app.open({ as: 'julia@lotmira.test' });
    await expect(page.getByRole('button', { name: 'Sair' })).toBeVisible();
    await fetch(`${server.url}/api/v1/users/me/password`, {
      method: 'PUT',
      headers: {
        authorization: `Basic ${btoa('julia@lotmira.test:lotmira')}`,
        'Content-Type': 'application/json',
      },
      body: JSON.stringify({ oldPassword: 'lotmira', newPassword: 'nova', confirmPassword: 'nova' }),
    });
    const tries = await openNotices(page, server);
    expect(await readAlert(page)).toContain('Falha na recuperação de seus dados');
    expect(tries()).toBe(1);
    // Several requests are refused together, but they must lead to one attempt and one alert.
    await expect(page.getByRole('alertdialog')).toHaveCount(0);

    await field(page, 'E-mail').fill('julia@lotmira.test');
    await field(page, 'Insira sua senha').fill('nova');
    await tap(page, 'Entrar');
    await expect(page).toHaveURL(/#\/dashboard$/);
  });
});

test('credentials that an earlier version left in the local storage are moved to the secure one', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  await expect(page).toHaveURL(/#\/dashboard$/);
  expect(await page.evaluate(localStorageText)).not.toContain('authorizationHeader');
  await page.reload();
  await expect(page.getByText('Júlia Ferraz')).toBeVisible();
  // One call for each of the two page loads: the second must log in with the moved credentials.
  await expect.poll(() => server.requests.filter(({ path }) => path === 'users/me')).toHaveLength(2);
});
