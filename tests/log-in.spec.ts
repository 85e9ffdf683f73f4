import { expect, test } from './app';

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
  expect(await page.evaluate(localStorageText)).not.toContain(btoa('julia@lotmira.test:lotmira'));

  await page.getByRole('button', { name: 'Sair' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  const before = server.requests.length;
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(server.requests.slice(before).map(({ path }) => path)).not.toContain('users/me');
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
  await expect.poll(() => server.requests.filter(({ path }) => path === 'users/me')).toHaveLength(2);
});
