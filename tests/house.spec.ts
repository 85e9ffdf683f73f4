/*
 * Checks how the app remembers and forgets a person across reloads, and how it builds a history
 * beneath a page that is opened by its address. What matters for the session is read from plain
 * storage and from the requests that the service recorded.
 */
import { expect, test } from './app';

/** Everything that plain storage holds, readable by any script of the page. */
const plainStorage = () => JSON.stringify({ ...localStorage });

test('a person logs in, is remembered, signs out and is forgotten', async ({ app, service }) => {
  const page = await app.open({ animated: true });
  await page.getByRole('textbox', { name: 'E-mail' }).fill('julia@lotmira.test');
  await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('lotmira');
  await page.getByRole('button', { name: 'Entrar' }).click();
  await expect(page).toHaveURL(/#\/dashboard$/);

  await page.reload();
  await expect(page.getByText('Júlia Ferraz')).toBeVisible();
  // The password must not be readable in the base64 form that Basic authentication uses either.
  expect(await page.evaluate(plainStorage)).not.toContain(btoa('julia@lotmira.test:lotmira'));

  await page.getByRole('button', { name: 'Sair' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Sim' }).click();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  // Marks where the reload starts in the recorded requests, so that those of the earlier session
  // aren't searched.
  const before = service.requests.length;
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(service.requests.slice(before).map(({ path }) => path)).not.toContain('users/me');
});

test('a credential of an earlier version is moved to the safe place', async ({ app, service }) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  await expect(page).toHaveURL(/#\/dashboard$/);
  expect(await page.evaluate(plainStorage)).not.toContain('authorizationHeader');
  await page.reload();
  await expect(page.getByText('Júlia Ferraz')).toBeVisible();
  // One request for the opening and one for the reload: the moved credential still works the
  // second time.
  await expect.poll(() => service.requests.filter(({ path }) => path === 'users/me')).toHaveLength(2);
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
      // Nearest page first. Below the dashboard there is nothing left, so one more step back asks
      // for confirmation.
      for (const segment of beneath) {
        await page.goBack();
        await expect(page).toHaveURL(new RegExp(`#/${segment}$`));
      }
      await page.goBack();
      await expect(page.getByText('Pressione novamente para sair')).toBeVisible();
    });
  }
});
