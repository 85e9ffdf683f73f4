/*
 * Checks that unfinished work survives impatient users: repeated Enter, back presses at awkward
 * moments, and other actions started while a request is pending. A table of forms, opened in
 * different ways, goes through the same two tests; the remaining tests each set up one situation.
 * The mock server answers late or not at all to hold the page in that situation, and its recorded
 * requests show what was really sent. Animations are turned on where the time during a transition
 * matters.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { card, field, hold, personOf, readAlert, receivePush, row, sent, tap, unitNamed } from './steps';

const NOTICE = 'Manutenção dos elevadores nesta quinta';

interface Form {
  readonly form: string;
  readonly at: string;
  /** The button on that page which opens the form. */
  readonly opener?: string;
  /**
   * The button that sends the form; the test with Enter does without it.
   */
  readonly action: string;
  /** The page that is shown after the form has closed; by default the one at `at`. */
  readonly lands?: string;
}

/**
 * The form opened by its address has no list below it to return to, so it ends on the dashboard.
 */
const FORMS: Form[] = [
  { form: 'opened by its address', at: 'create-maintenance-plan', action: 'Criar', lands: 'dashboard' },
  {
    form: 'pushed over its list',
    at: 'maintenance-plan',
    opener: 'Criar plano de manutenção',
    action: 'Criar',
  },
  { form: 'in a modal', at: 'condo-rating-local', opener: 'Adicionar local', action: 'Adicionar' },
];

/**
 * Matches exactly three segments: "condos/5/plans" fits, "condos/5/plans/7" does not. `as const`
 * keeps the method a literal type.
 */
const SAVE = { method: 'POST', path: /^condos\/\w+\/[^/]+$/ } as const;
const saves = (server: MockServer) => sent(server, SAVE.method, SAVE.path);
const BUSY = 'Aguarde, a ação anterior ainda está em andamento.';

async function fillIn(page: Page, opener?: string) {
  if (opener) await tap(page, opener);
  // Anchored only at the start, so a label with an asterisk after the name fits too.
  await field(page, /^Nome/).fill('Bombas');
  await field(page, /^Descrição/).fill('Recalque e drenagem');
  // Enter is later dispatched to the focused element, so the focus must end in the name field and
  // not in the description.
  await field(page, /^Nome/).focus();
}

for (const { form, at, opener, action, lands = at } of FORMS) {
  test(`a form ${form} is saved only once, however often Enter is pressed`, async ({ app, server }) => {
    const page = await app.open({ as: 'rogerio@lotmira.test', at, animated: true });
    await fillIn(page, opener);
    // From here on `form` is the locator and hides the label from the table.
    const form = page.locator('form-frame');
    // Until the closing animation has ended. A real key could come after it, and open the form again by its focused button.
    while (await form.isVisible()) {
      // An event made by script has no default action, so it reaches the form's handlers but can't
      // click a focused button.
      await page.evaluate(() => {
        const enter = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true });
        document.activeElement?.dispatchEvent(enter);
        // Resolves at the next frame, which makes about one press per frame and lets the page draw
        // before visibility is checked again.
        return new Promise(requestAnimationFrame);
      });
    }
    await expect(page).toHaveURL(new RegExp(`#/${lands}$`));
    expect(saves(server)).toHaveLength(1);
  });

  test(`a form ${form} can't be changed or left while it sends`, async ({ app, server }) => {
    const page = await app.open({ as: 'rogerio@lotmira.test', at, animated: true });
    await fillIn(page, opener);
    // The answer must stay away until the busy message has been checked; a shorter delay could let
    // the form close in between.
    server.fail({ ...SAVE, how: 'late', after: 3000 });
    await tap(page, action);
    await expect(page.locator('ion-loading')).toBeVisible();
    // The first back press closes just the loading overlay; the request goes on and the form
    // stays.
    await page.goBack();
    await expect(page.locator('ion-loading')).toHaveCount(0);
    const { x, y } = (await field(page, /^Nome/).boundingBox())!;
    // Raw coordinates, eight pixels inside the field's corner, because a locator's tap would wait
    // until the field can receive it.
    await page.touchscreen.tap(x + 8, y + 8);
    // If the field took the key, its value would no longer be "Bombas" in the check below.
    await page.keyboard.type('2');
    // With the overlay gone, this press is aimed at the form itself and must be answered with the
    // busy message.
    await page.goBack();
    await expect(page.getByText(BUSY)).toBeVisible();
    await page
      .getByRole('button', { name: /^(Voltar|Fechar)$/ })
      .last()
      .click();
    await expect(field(page, /^Nome/)).toHaveValue('Bombas');
    // The page that opened the form receives the saved record.
    await expect(page).toHaveURL(new RegExp(`#/${lands}$`));
    if (opener) await expect(page.getByText('Bombas', { exact: true })).toBeVisible();
    expect(saves(server)).toHaveLength(1);
  });
}

test('a user who is removed from the condominium is taken to the start page, even while a form is sending', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'condo-rating-local' });
  await fillIn(page, 'Adicionar local');
  // No answer ever comes, so the form can't close by being saved.
  server.fail({ ...SAVE, how: 'silent' });
  await tap(page, 'Adicionar');
  await expect.poll(() => saves(server)).toHaveLength(1);
  // Changed before the push, since the reload has to find the user without the condominium.
  personOf(server, 'rogerio').condosAdmin = [];
  // This push reloads the user.
  await receivePush(page, { type: 'USER-NEW-RESIDENCE-USER', condo: server.data.condos[0]!._id });
  await expect(page).toHaveURL(/#\/dashboard$/);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('pressing back during the closing animation of a saved form does not also close its list', async ({
  app,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'maintenance-plan', animated: true });
  await fillIn(page, 'Criar plano de manutenção');
  // Not awaited yet: the promise resolves only during the closing animation, which starts with the
  // tap below, and waiting here would block for good.
  const pressed = page.evaluate(
    () =>
      new Promise<void>(resolve => {
        const pressBack = () => {
          // Other changes of `inert` are ignored until a page directly inside the navigation has
          // it, which marks the moment to press.
          if (!document.querySelector('ion-nav > [inert]')) return;
          // Stops after one press; further changes of the attribute would otherwise press back
          // again.
          observer.disconnect();
          // Sent from within the observer, because a back press from the test process could arrive
          // after the animation.
          dispatchEvent(new PopStateEvent('popstate'));
          resolve();
        };
        const observer = new MutationObserver(pressBack);
        // `attributeFilter` turns on the watching of attributes by itself.
        observer.observe(document, { subtree: true, attributeFilter: ['inert'] });
      }),
  );
  await tap(page, 'Criar');
  await pressed;
  await expect(page.locator('page-create-maintenance-plan')).toHaveCount(0);
  // If the list were closed too, its animation would end within this time.
  await page.waitForTimeout(1000);
  await expect(page.getByText('Bombas', { exact: true })).toBeVisible();
  await expect(page).toHaveURL(/#\/maintenance-plan$/);
});

test('pressing back while the date picker of a form is loaded does not close the form', async ({
  app,
  server,
}) => {
  const { _id: residence, condo } = unitNamed(server, '101A');
  server.add('pets', { condo, name: 'Alf', specie: 'DOG', residence });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'pets' });
  await row(page, 'Alf').getByRole('button', { name: /^Cão/ }).click();
  await tap(page, 'Editar Cão');
  await field(page, 'Nome:').fill('Alfredo');
  // Starts only now, when the form is on screen, so that just the scripts loaded for the picker
  // are held back.
  const release = await hold(page, /\.js$/);
  await field(page, 'Data de nascimento').click();
  await page.goBack();
  // The picker still opens after the back press, and is then closed by its own button. The typed
  // name shows that the form below was neither closed nor reset.
  release();
  await tap(page.locator('date-picker'), 'Fechar');
  await expect(field(page, 'Nome:')).toHaveValue('Alfredo');
});

test('after back has closed the loading overlay, another action must wait, but other pages can be used', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'advices' });
  const choose = async (option: string) => {
    await tap(card(page, NOTICE), 'Opções');
    await tap(page, option);
  };
  // The deletion stays pending to the end of the test, so the app counts as busy throughout.
  server.fail({ method: 'DELETE', path: 'condos/:condo/occurrences/:occurrence', how: 'silent' });
  await choose('Apagar');
  await readAlert(page, 'Apagar');
  // Going back before the request is out would test a different case.
  await expect.poll(() => server.requests.some(({ method }) => method === 'DELETE')).toBe(true);
  await page.goBack();
  await expect(page.getByText('Apagando...')).toBeHidden();

  await choose('Bloquear comentários');
  await expect(page.getByText(BUSY)).toBeVisible();
  // Editing happens on another page, and its save must go out although the deletion is still
  // unanswered.
  await choose('Editar');
  await field(page, 'Título').fill('Piscina');
  await tap(page, 'Salvar');
  await expect
    .poll(() =>
      server.requests.some(({ method, path }) => method === 'PUT' && /occurrences\/\w+$/.test(path)),
    )
    .toBe(true);
});

test('two quick presses of the back button stop at the first page', async ({ app, page }) => {
  const errors: string[] = [];
  // Registered before the app opens, so that errors during loading count as well.
  page.on('pageerror', error => errors.push(error.message));
  page.on('console', message => message.type() === 'error' && errors.push(message.text()));
  await app.open({ as: 'julia@lotmira.test', at: 'advices', animated: true });
  await expect(card(page, NOTICE)).toBeVisible();
  // Both events are sent in one go, so the second arrives while the first is still being handled
  // or animated. One leads from the notices to the dashboard, the other only brings the question
  // about leaving.
  await page.evaluate(() => [1, 2].forEach(() => dispatchEvent(new PopStateEvent('popstate'))));
  await expect(page.getByText('Pressione novamente para sair')).toBeVisible();
  await expect(page).toHaveURL(/dashboard$/);
  expect(errors).toEqual([]);
});
