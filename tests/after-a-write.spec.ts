import type { Locator, Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { type App, expect, type MockServer, test } from './app';
import { ADMIN, seedAccounts, submitForm, tapRowAction } from './finance-steps';
import { card, field, hold, readAlert, row, section, tap, title, unitNamed } from './steps';

interface Changed {
  /** The outdated row, card or button, which must not be visible any more. */
  readonly old: Locator;
  readonly now: Locator;
}

interface Case {
  readonly open: (app: App, page: Page, server: MockServer) => Promise<unknown>;
  readonly change: (page: Page) => Promise<Changed>;
  /** The request that loads the list or record again: its address, and its path at the mock server. */
  readonly address: RegExp;
  readonly path: string;
}

const newcomer = (server: MockServer, more: object) =>
  server.add('users', { firstName: 'Rui', lastName: 'Lima', ...more });

const cases: Record<string, Case> = {
  'a transaction of another value': {
    async open(app, page, server) {
      const { book } = await seedAccounts(page, server, { Obras: 0 });
      book('Pintura', 10);
      await app.open({ as: ADMIN, at: 'finance-transactions' });
      await expect(row(page, 'R$ 10,00')).toBeVisible();
    },
    async change(page) {
      await tapRowAction(page, 'Pintura', 'Editar transação');
      await field(page, 'Valor*').fill('999,00');
      await submitForm(page);
      return { old: row(page, 'R$ 10,00'), now: row(page, 'R$ 999,00') };
    },
    address: /finance-transactions\?/,
    path: 'condos/:condo/finance-transactions',
  },
  'somebody who was let into the condominium': {
    async open(app, page, server) {
      newcomer(server, { condosRequester: [server.data.condos[0]!._id] });
      await app.open({ as: ADMIN, at: 'residents' });
      await tap(row(page, 'Rui Lima'), 'Analisar solicitação');
    },
    async change(page) {
      await tap(page, 'Aceitar');
      await readAlert(page, 'Sim');
      return { old: page.getByRole('button', { name: 'Aceitar' }), now: page.getByText('Perfil') };
    },
    address: /condos\/\w+\/users\/\w+\?/,
    path: 'condos/:condo/users/:user',
  },
};

for (const [name, { open, change, address, path }] of Object.entries(cases))
  test(`the outdated state of ${name} is not shown while it is loaded again, nor when that fails`, async ({
    app,
    page,
    server,
  }) => {
    await open(app, page, server);
    const release = await hold(page, address);
    const { old, now } = await change(page);
    await expect(old).toBeHidden();
    server.fail({ method: 'GET', path, how: 'refuse' });
    release();
    await expect(page.getByRole('button', { name: 'Tentar novamente' })).toBeVisible();
    await expect(old).toBeHidden();
    await tap(page, 'Tentar novamente');
    await expect(now).toBeVisible();
    await expect(old).toBeHidden();
  });

/** Opens a unit that Rui has asked to join, and returns the section with his request. */
async function openRequests(app: App, page: Page, server: MockServer) {
  const rui = newcomer(server, { condos: [server.data.condos[0]!._id] });
  addToUnit(unitNamed(server, '502B'), rui, 'requesters');
  await app.open({ as: ADMIN, at: 'residences' });
  await tap(page, '502B');
  const requests = section(page, 'Solicitações:');
  await expect(requests).toContainText('Rui Lima');
  return requests;
}

test("a unit shows its people as they are after a change, even if they can't be loaded again", async ({
  app,
  page,
  server,
}) => {
  const requests = await openRequests(app, page, server);
  server.fail({ method: 'GET', path: 'condos/:condo/residences/:residence', how: 'refuse' });
  await tap(requests, 'Aceitar');
  await readAlert(page, 'Sim');
  await expect(page.getByText('Não foi possível atualizar os dados da(o) unidade.')).toBeVisible();
  await expect(requests).toBeHidden();
  await expect(section(page, 'Condôminos:')).toContainText('Rui Lima');
});

test('a slow load does not bring back a request that was answered meanwhile', async ({
  app,
  page,
  server,
}) => {
  const requests = await openRequests(app, page, server);
  // Coming back to the page shows its people at once, while its lists are loaded again.
  await tap(section(page, 'Pessoas autorizadas:'), 'Adicionar');
  await expect(title(page)).toHaveText(/visitante/i);
  const release = await hold(page, /residences\/\w+\/pets/);
  await tap(page, 'Voltar');
  await tap(requests, 'Rejeitar');
  await readAlert(page, 'Sim');
  await expect(requests).toBeHidden();
  release();
  await expect(section(page, 'Pets:')).toBeVisible();
  await expect(requests).toBeHidden();
});

test('a card does not offer an action again that the service has completed after the timeout', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'severino@lotmira.test', at: 'lost-and-founds' });
  const keys = card(page, 'Molho de chaves');
  server.fail({ method: 'PUT', path: /withdraw$/, how: 'late', after: 60_000 });
  await tap(keys, 'Encerrar');
  await field(page, 'Nome da pessoa que retirou...').fill('José Dias');
  await page.clock.install();
  await tap(page, 'Confirmar');
  await expect.poll(() => server.requests.some(({ path }) => path.endsWith('withdraw'))).toBe(true);
  await page.clock.fastForward(10_000);
  expect(await readAlert(page, 'OK')).toContain('Não foi possível retirar o objeto');
  await expect(keys).toHaveCount(0);
  await expect(card(page, 'Óculos de grau')).toBeVisible();
});
