import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { card, field, personOf, readAlert, tap, tapPush } from './steps';

const NOTICE = 'Manutenção dos elevadores nesta quinta';

/** Marcos lives in the first condominium and, here, runs the second. A push from that one is tapped. */
async function pushFromElsewhere(page: Page, server: MockServer) {
  const condo = server.data.condos[1]!._id;
  await tapPush(page, { condo });
  await expect.poll(() => personOf(server, 'marcos').defaultCondo).toBe(condo);
  await expect(page.getByText('Alterando condomínio...')).toBeHidden();
}

const askedElsewhere = ({ requests, data }: MockServer) =>
  requests.filter(({ path }) => path.startsWith(`condos/${data.condos[1]!._id}`)).map(({ path }) => path);

test.describe('after a push from another condominium', () => {
  test.beforeEach(({ server }) => {
    const elsewhere = server.data.condos[1]!;
    personOf(server, 'marcos').condosAdmin.push(elsewhere._id);
    elsewhere.customLabels = { owner: { singular: 'presidente', plural: 'presidentes' } };
  });

  test('a report is filed, with its picture, and closed where its list was opened', async ({
    app,
    server,
  }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'privates' });
    await expect(page.getByRole('button', { name: 'Criar ocorrência' })).toBeVisible();
    await pushFromElsewhere(page, server);

    await tap(page, 'Criar ocorrência');
    await field(page, 'Título').fill('Portão rangendo');
    await field(page, 'Descrição').fill('A noite toda.');
    const chooser = page.waitForEvent('filechooser');
    await tap(page, 'Adicione um arquivo');
    await tap(page, 'Do arquivo');
    await (await chooser).setFiles('src/assets/img/no-image.png');
    await tap(page, 'Criar');
    const report = card(page, 'Portão rangendo');
    await expect(report).toContainText('Marcos Andrade - 502B');
    await expect(report).not.toContainText('Presidente');
    await tap(report, 'Encerrar');
    await tap(page, 'Salvar');
    await expect(report).toContainText('Encerrada');
    expect(askedElsewhere(server)).toEqual([]);
  });

  test('notices keep their rights and their likers', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'advices' });
    await expect(card(page, NOTICE)).toBeVisible();
    await pushFromElsewhere(page, server);

    await expect(card(page, NOTICE).getByRole('button', { name: 'Opções' })).toBeHidden();
    await card(page, NOTICE)
      .getByRole('button', { name: /Comentários/ })
      .click();
    await page.getByText('14 curtidas', { exact: true }).click();
    await expect.poll(() => server.requests.at(-1)?.path).toMatch(/occurrences\/\w+$/);
    expect(askedElsewhere(server)).toEqual([]);
  });

  test('the people offered for a unit are its neighbours', async ({ app, server }) => {
    server.data.condos[0]!.generalParams = { residences: { voterCanAddResidenceUser: true } };
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await page.getByRole('button', { name: 'Minhas Unidades' }).first().click();
    await expect(page.getByRole('button', { name: 'Alterar' })).toBeVisible();
    await pushFromElsewhere(page, server);

    await tap(page, 'Alterar');
    await page.getByRole('searchbox').last().fill('Júlia Ferraz');
    await expect(page.locator('ion-modal').getByText('Júlia Ferraz')).toBeVisible();
    expect(askedElsewhere(server)).toEqual([]);
  });

  test('a question that was open is still there, and the push was not lost', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await page.getByRole('button', { name: 'Minhas Unidades' }).first().click();
    await page.locator('residence-page').getByText('Marcos Andrade').first().click();
    await tap(page.locator('ion-action-sheet'), 'Sair');
    await expect(page.getByRole('alertdialog')).toBeVisible();
    await pushFromElsewhere(page, server);
    expect(await readAlert(page, 'Não')).toContain('502B');
  });
});

for (const [who, stays, lands] of [
  ['their only condominium is led to choose another', [], /signup\.steptwo$/],
  ['one of two condominiums starts anew in the other', [1], /dashboard$/],
] as const) {
  test(`whoever is removed from ${who}`, async ({ app, server }) => {
    const marcos = personOf(server, 'marcos');
    const { condos } = server.data;
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'advices' });
    await expect(card(page, NOTICE)).toBeVisible();
    // The change of condominium itself is accepted; the fetch after it brings the news.
    server.fail({ method: 'PUT', path: /defaultCondo/, how: 'malformed', body: '{}' });
    marcos.condos = stays.map(place => condos[place]!._id);
    await tapPush(page, { condo: condos[1]!._id });
    await expect(page).toHaveURL(lands);
    await expect(card(page, NOTICE)).toHaveCount(0);
  });
}
