/*
 * Checks what happens to open pages when a notification moves the user to another condominium. The
 * tests prepare the mock server's data, open the app in the first condominium, and then tap a push
 * or an entry in the bell that belongs to the second. Pages that were already open must keep
 * working with the first one, which is proved by the list of requests sent to the second staying
 * empty. The last tests cover a user who has lost a condominium by the time the change is made.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { card, field, personOf, readAlert, receivePush, tap, tapPush } from './steps';

const NOTICE = 'Manutenção dos elevadores nesta quinta';

/** Marcos lives in the first condominium, and manages the second. He taps a push notification from the second one. */
async function tapPushFromOtherCondo(page: Page, server: MockServer) {
  const condo = server.data.condos[1]!._id;
  await tapPush(page, { condo });
  // The order of the two waits matters. The message is also hidden before the change begins, so
  // its absence says something only once the server has stored the new condominium.
  await expect.poll(() => personOf(server, 'marcos').defaultCondo).toBe(condo);
  await expect(page.getByText('Alterando condomínio...')).toBeHidden();
}

/** The paths of the requests to the second condominium. */
const requestsToOtherCondo = ({ requests, data }: MockServer) =>
  requests.filter(({ path }) => path.startsWith(`condos/${data.condos[1]!._id}`)).map(({ path }) => path);

test.describe('after a push from another condominium', () => {
  test.beforeEach(({ server }) => {
    const otherCondo = server.data.condos[1]!;
    personOf(server, 'marcos').condosAdmin.push(otherCondo._id);
    // A label that differs between the condominiums gives away a page that takes its words from
    // the wrong one.
    otherCondo.customLabels = { owner: { singular: 'presidente', plural: 'presidentes' } };
  });

  test('a report with a picture is created and closed in the condominium where its list was opened', async ({
    app,
    server,
  }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'privates' });
    // The list has to be on show before the push is tapped, or it would not belong to the first
    // condominium.
    await expect(page.getByRole('button', { name: 'Criar ocorrência' })).toBeVisible();
    await tapPushFromOtherCondo(page, server);

    await tap(page, 'Criar ocorrência');
    await field(page, 'Título').fill('Portão rangendo');
    await field(page, 'Descrição').fill('A noite toda.');
    // The wait starts before the taps and is awaited after them. Started later, it could miss the
    // event; awaited here, it would block the taps that cause it.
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
    expect(requestsToOtherCondo(server)).toEqual([]);
  });

  test('notices keep the rights and likes of their condominium', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'advices' });
    await expect(card(page, NOTICE)).toBeVisible();
    await tapPushFromOtherCondo(page, server);

    // The user manages only the second condominium, so the options would appear here if the rights
    // were taken from the current condominium instead of the notice's own.
    await expect(card(page, NOTICE).getByRole('button', { name: 'Opções' })).toBeHidden();
    await card(page, NOTICE)
      .getByRole('button', { name: /Comentários/ })
      .click();
    await page.getByText('14 curtidas', { exact: true }).click();
    // The request follows the click with a delay. Without this wait, the list below could be empty
    // just because nothing had been sent yet.
    await expect.poll(() => server.requests.at(-1)?.path).toMatch(/occurrences\/\w+$/);
    expect(requestsToOtherCondo(server)).toEqual([]);
  });

  test('the people offered for a unit are those of its condominium', async ({ app, server }) => {
    // Set for the first condominium only, and before the app loads it. The button to change the
    // people of the unit must still work after the push.
    server.data.condos[0]!.generalParams = { residences: { voterCanAddResidenceUser: true } };
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await page.getByRole('button', { name: 'Minhas Unidades' }).first().click();
    await expect(page.getByRole('button', { name: 'Alterar' })).toBeVisible();
    await tapPushFromOtherCondo(page, server);

    await tap(page, 'Alterar');
    await page.getByRole('searchbox').last().fill('Júlia Ferraz');
    await expect(page.locator('ion-modal').getByText('Júlia Ferraz')).toBeVisible();
    expect(requestsToOtherCondo(server)).toEqual([]);
  });

  test('an open confirmation stays open, and the condominium is changed all the same', async ({
    app,
    server,
  }) => {
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await page.getByRole('button', { name: 'Minhas Unidades' }).first().click();
    await page.locator('residence-page').getByText('Marcos Andrade').first().click();
    await tap(page.locator('ion-action-sheet'), 'Sair');
    await expect(page.getByRole('alertdialog')).toBeVisible();
    // This helper returns only when the condominium has changed, so the dialog is answered after
    // the change and must still speak of the old unit.
    await tapPushFromOtherCondo(page, server);
    expect(await readAlert(page, 'Não')).toContain('502B');
  });
});

test.describe('a notification in the bell', () => {
  const condoTile = (page: Page, name: string) => page.getByRole('button', { name }).first();

  /** Marcos lives in both condominiums. This notification is about the second one. */
  async function tapNotification(page: Page) {
    await page.getByRole('button', { name: /^Notificações/ }).click();
    await page.getByText('Obra na piscina').click();
  }

  test.beforeEach(({ server }) => {
    const { _id: user } = personOf(server, 'marcos');
    const condo = server.data.condos[1]!._id;
    server.add('notifications', { type: 'FUTURE', heading: 'Obra na piscina', user, condo });
  });

  test('shows its condominium, which stays when the user is fetched again', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await tapNotification(page);
    await expect(condoTile(page, 'Condomínio Vila Solar')).toBeVisible();

    // Counts from the start of the test, so the total of two below includes the fetch that came
    // before the push.
    const fetches = () => server.requests.filter(({ path }) => path === 'users/me').length;
    await receivePush(page, {
      _id: 'n',
      type: 'USER-NEW-RESIDENCE-USER',
      condo: server.data.condos[1]!._id,
    });
    await expect.poll(fetches).toBe(2);
    // Changed after the second fetch, so the field can show it only if the data was loaded once
    // more. The tile is checked after that.
    personOf(server, 'marcos').occupation = 'Arquiteto';
    await page.getByRole('button', { name: 'Meus dados' }).last().click();
    await expect(field(page, 'Profissão:')).toHaveValue('Arquiteto');
    await tap(page, 'Fechar');
    await expect(condoTile(page, 'Condomínio Vila Solar')).toBeVisible();
  });

  test('says so if the user has left its condominium, and the one on show stays', async ({ app, server }) => {
    const [home] = server.data.condos;
    const third = server.add('condos', { name: 'Edifício Aurora' });
    // The user's own condominium comes second in the list, so falling back to the first entry
    // would show the wrong tile. The notification's condominium is not in the list at all.
    personOf(server, 'marcos').condos = [third._id, home!._id];
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await tapNotification(page);
    expect(await readAlert(page)).toContain('Você não pertence ao condomínio desta notificação.');
    await expect(condoTile(page, home!.name!)).toBeVisible();
  });
});

// The second value holds the indexes of the condominiums the user keeps: an empty list leaves
// none, and [1] leaves the second. The third is the address where the user must end up.
for (const [who, stays, lands] of [
  ['their only condominium is asked to find another', [], /signup\.steptwo$/],
  ['one of two condominiums is taken to the dashboard of the other', [1], /dashboard$/],
] as const) {
  test(`a user who is removed from ${who}`, async ({ app, server }) => {
    const marcos = personOf(server, 'marcos');
    const { condos } = server.data;
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'advices' });
    await expect(card(page, NOTICE)).toBeVisible();
    // The change of condominium succeeds. The user that is loaded after it has lost the first condominium.
    server.fail({ method: 'PUT', path: /defaultCondo/, how: 'malformed', body: '{}' });
    // Changed after the app has loaded the user, so the app still believes in the old list when
    // the push is tapped.
    marcos.condos = stays.map(index => condos[index]!._id);
    await tapPush(page, { condo: condos[1]!._id });
    await expect(page).toHaveURL(lands);
    await expect(card(page, NOTICE)).toHaveCount(0);
  });
}
