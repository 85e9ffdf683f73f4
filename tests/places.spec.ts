/*
 * Checks that a page keeps working for the condominium it was opened in while the app switches to
 * another one, and what happens when a membership is lost or a reply is missing. In the first
 * group a page is opened, a push then changes the default condominium, and the page is used
 * further; `askedElsewhere` shows whether its requests went to the new condominium. The later
 * tests cover removal from a condominium, an unanswered deletion and the back button.
 */
import type { Page } from '@playwright/test';
import { expect, type Service, test } from './app';
import { card, field, personOf, readAlert, tap, tapPush } from './steps';

const NOTICE = 'Manutenção dos elevadores nesta quinta';

/** Marcos lives in the first condominium and, here, runs the second. A push from that one is tapped. */
async function pushFromElsewhere(page: Page, service: Service) {
  const condo = service.data.condos[1]!._id;
  await tapPush(page, { condo });
  // Two waits are needed: the server has stored the new condominium, and then the covering message
  // has gone, so that taps reach the page.
  await expect.poll(() => personOf(service, 'marcos').defaultCondo).toBe(condo);
  await expect(page.getByText('Alterando condomínio...')).toBeHidden();
}

/**
 * Returning the paths instead of a yes or no makes a failed comparison with `[]` show which
 * requests went astray.
 */
const askedElsewhere = ({ requests, data }: Service) =>
  requests.filter(({ path }) => path.startsWith(`condos/${data.condos[1]!._id}`)).map(({ path }) => path);

test.describe('after a push from another condominium', () => {
  test.beforeEach(({ service }) => {
    const elsewhere = service.data.condos[1]!;
    // As an administrator there, Marcos would gain rights, and the label for owners would change,
    // if a page took its context from the new condominium. Both differences make a mix-up visible.
    personOf(service, 'marcos').condosAdmin.push(elsewhere._id);
    elsewhere.customLabels = { owner: { singular: 'presidente', plural: 'presidentes' } };
  });

  test('a report is filed, with its picture, and closed where its list was opened', async ({
    app,
    service,
  }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'privates' });
    await expect(page.getByRole('button', { name: 'Criar ocorrência' })).toBeVisible();
    await pushFromElsewhere(page, service);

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
    expect(askedElsewhere(service)).toEqual([]);
  });

  test('notices keep their rights and their likers', async ({ app, service }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'advices' });
    await expect(card(page, NOTICE)).toBeVisible();
    await pushFromElsewhere(page, service);

    // Marcos runs the second condominium, so options on this notice would mean that the page had
    // adopted his rights from there.
    await expect(card(page, NOTICE).getByRole('button', { name: 'Opções' })).toBeHidden();
    await card(page, NOTICE)
      .getByRole('button', { name: /Comentários/ })
      .click();
    await page.getByText('14 curtidas', { exact: true }).click();
    // The tap on the likes causes a request; checking for stray paths before it is sent would
    // prove nothing.
    await expect.poll(() => service.requests.at(-1)?.path).toMatch(/occurrences\/\w+$/);
    expect(askedElsewhere(service)).toEqual([]);
  });

  test('the people offered for a unit are its neighbours', async ({ app, service }) => {
    service.data.condos[0]!.generalParams = { residences: { voterCanAddResidenceUser: true } };
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await page.getByRole('button', { name: 'Minhas Unidades' }).first().click();
    await expect(page.getByRole('button', { name: 'Alterar' })).toBeVisible();
    await pushFromElsewhere(page, service);

    await tap(page, 'Alterar');
    await page.getByRole('searchbox').last().fill('Júlia Ferraz');
    await expect(page.locator('ion-modal').getByText('Júlia Ferraz')).toBeVisible();
    expect(askedElsewhere(service)).toEqual([]);
  });

  test('a question that was open is still there, and the push was not lost', async ({ app, service }) => {
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await page.getByRole('button', { name: 'Minhas Unidades' }).first().click();
    await page.locator('residence-page').getByText('Marcos Andrade').first().click();
    await tap(page.locator('ion-action-sheet'), 'Sair');
    await expect(page.getByRole('alertdialog')).toBeVisible();
    // The alert stays open during the change. `pushFromElsewhere` returns once the new default is
    // stored, which shows that the push was handled behind it.
    await pushFromElsewhere(page, service);
    expect(await readAlert(page, 'Não')).toContain('502B');
  });
});

for (const [who, stays, lands] of [
  ['their only condominium is led to choose another', [], /signup\.steptwo$/],
  ['one of two condominiums starts anew in the other', [1], /dashboard$/],
] as const) {
  test(`whoever is removed from ${who}`, async ({ app, service }) => {
    const [marcos, { condos }] = [personOf(service, 'marcos'), service.data];
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'advices' });
    await expect(card(page, NOTICE)).toBeVisible();
    // The change of condominium itself is accepted; the fetch after it brings the news.
    service.fail({ method: 'PUT', path: /defaultCondo/, how: 'malformed', body: '{}' });
    // `stays` holds positions in the list of condominiums: `[1]` leaves the second one and leads
    // to the dashboard, `[]` leaves none and leads to `signup.steptwo`. The change follows the
    // opening, so the app still holds the old membership when the push arrives.
    marcos.condos = stays.map(place => condos[place]!._id);
    await tapPush(page, { condo: condos[1]!._id });
    await expect(page).toHaveURL(lands);
    await expect(card(page, NOTICE)).toHaveCount(0);
  });
}

test('with the cover taken away, other pages work and the busy one says why it waits', async ({
  app,
  service,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'advices' });
  const choose = async (option: string) => {
    await tap(card(page, NOTICE), 'Opções');
    await tap(page, option);
  };
  service.fail({ method: 'DELETE', path: 'condos/:condo/occurrences/:occurrence', how: 'silent' });
  await choose('Apagar');
  await readAlert(page, 'Apagar');
  // The deletion must be under way before going back, as its missing reply is what keeps the page
  // busy.
  await expect.poll(() => service.requests.some(({ method }) => method === 'DELETE')).toBe(true);
  await page.goBack();
  await expect(page.getByText('Apagando...')).toBeHidden();

  await choose('Bloquear comentários');
  await expect(page.getByText('Aguarde, a ação anterior ainda está em andamento.')).toBeVisible();
  await choose('Editar');
  await tap(page, 'Salvar');
  await expect
    .poll(() =>
      service.requests.some(({ method, path }) => method === 'PUT' && /occurrences\/\w+$/.test(path)),
    )
    .toBe(true);
});

test('two quick presses of the back button stop at the first page', async ({ app, page }) => {
  const errors: string[] = [];
  page.on('pageerror', error => errors.push(error.message));
  page.on('console', message => message.type() === 'error' && errors.push(message.text()));
  await app.open({ as: 'julia@lotmira.test', at: 'advices', animated: true });
  await expect(card(page, NOTICE)).toBeVisible();
  // Both events are fired in one go, before the app can finish a transition. The first leads from
  // the notices to the dashboard, the second asks for confirmation instead of leaving.
  await page.evaluate(() => [1, 2].forEach(() => dispatchEvent(new PopStateEvent('popstate'))));
  await expect(page.getByText('Pressione novamente para sair')).toBeVisible();
  await expect(page).toHaveURL(/dashboard$/);
  expect(errors).toEqual([]);
});
