import { expect, test } from './app';

/** Everything that plain storage holds, readable by any script of the page. */
const plainStorage = () => JSON.stringify({ ...localStorage });

test('a person logs in, is remembered, signs out and is forgotten', async ({ app, server }) => {
  const page = await app.open({ animated: true });
  await page.getByRole('textbox', { name: 'E-mail' }).fill('julia@lotmira.test');
  await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('lotmira');
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(page).toHaveURL(/#\/dashboard$/);

  await page.reload();
  await expect(page.getByText('Júlia Ferraz')).toBeVisible();
  expect(await page.evaluate(plainStorage)).not.toContain(btoa('julia@lotmira.test:lotmira'));

  await page.getByRole('button', { name: 'Sair' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  const before = server.requests.length;
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(server.requests.slice(before).map(({ path }) => path)).not.toContain('users/me');
});

test('a credential of an earlier version is moved to the safe place', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  await expect(page).toHaveURL(/#\/dashboard$/);
  expect(await page.evaluate(plainStorage)).not.toContain('authorizationHeader');
  await page.reload();
  await expect(page.getByText('Júlia Ferraz')).toBeVisible();
  await expect.poll(() => server.requests.filter(({ path }) => path === 'users/me')).toHaveLength(2);
});
