/*
 * Taps and presses keys faster than pages, dialogs and menus can open or close, and checks that an
 * action happens once and with the right data. The tests run in both Ionic styles, "md" and "ios",
 * with animations switched on, because the transitions are what the taps compete with. Several
 * helpers dispatch clicks inside the page at fixed coordinates, on whatever element is in front at
 * that moment. The outcome is then read from the interface or from the requests recorded by the
 * mock server.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { changes, field, personOf, row, sent, takeOption, tap, unitNamed } from './steps';

/**
 * Taps a button like a slow double tap, and meanwhile the form's `own` button until the form has closed. As with a finger, a tap
 * reaches what is in front by then. The page itself taps, so that a busy machine doesn't change the order of taps and animations.
 */
async function tapQuickly(button: Locator, own = button) {
  // The dispatched events skip Playwright's checks, so a trial click first waits until the button
  // is visible, still and not covered.
  await button.click({ trial: true });
  await button.evaluate(
    async (button, own) => {
      const [tapButton, tapOwn] = [button, own!].map(target => {
        const { x, y, width, height } = target.getBoundingClientRect();
        const place = { clientX: x + width / 2, clientY: y + height / 2 };
        const tap = { ...place, detail: 1, bubbles: true, cancelable: true, composed: true };
        return () =>
          document
            .elementFromPoint(place.clientX, place.clientY)!
            .dispatchEvent(new MouseEvent('click', tap));
      });
      // These timers start first, so that those of the app can't overtake them.
      for (const time of [65, 130, 195, 260]) setTimeout(tapButton!, time);
      tapButton!();
      // With the direct call above, the button's place is tapped at about 0, 65, 130, 195 and 260
      // milliseconds, while this loop taps the form's place every 65. It ends when the form's
      // button leaves the document; a form that stays open makes the test time out.
      while (own!.isConnected) {
        await new Promise(resolve => setTimeout(resolve, 65));
        tapOwn!();
      }
    },
    await own.elementHandle(),
  );
}

/**
 * Taps a button, and then its place again and again until a tap reaches the menu that has opened there. Tells how long that took,
 * and whether the menu was still opening.
 */
const tapUntilMenuTakesIt = (button: Locator) =>
  button.evaluate(async button => {
    const { x, y, width, height } = button.getBoundingClientRect();
    const place = { clientX: x + width / 2, clientY: y + height / 2 };
    const tap = { ...place, detail: 1, bubbles: true, cancelable: true, composed: true };
    // `isOpen` turns true when the opening animation has finished, so a final `false` means the
    // menu took the tap while still moving.
    let [isOpen, isTaken] = [false, false];
    document.addEventListener('ionActionSheetDidPresent', () => (isOpen = true));
    const start = performance.now();
    while (!isTaken) {
      const target = document.elementFromPoint(place.clientX, place.clientY)!;
      isTaken = !!target.closest('ion-action-sheet');
      target.dispatchEvent(new MouseEvent('click', tap));
      if (!isTaken) await new Promise(resolve => setTimeout(resolve, 10));
    }
    return { milliseconds: performance.now() - start, isOpen };
  });

/**
 * Keys go to the focused element, so the focus has to be set before the call. One animation frame
 * passes between presses, which lets the page react and the check see a closed form.
 */
async function pressWhileVisible(page: Page, key: string, form: Locator) {
  while (await form.isVisible()) {
    await page.keyboard.press(key);
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
}

/**
 * `choose` opens something over the pet's form, makes the choice and returns the confirming button
 * untapped, so that the test can tap it quickly. `sent` gives the part of the request that must
 * carry the choice; it is a function because the id of a unit has to be read from the running
 * test's server.
 */
const CHOICES = [
  {
    kind: 'a dialog',
    async choose(page: Page) {
      await page.locator('ion-select').filter({ hasText: 'Espécie' }).click();
      await page.getByRole('radio', { name: 'Gato' }).click();
      return page.getByRole('alertdialog').getByRole('button', { name: 'Ok' });
    },
    sent: () => ({ specie: 'CAT' }),
  },
  {
    kind: 'the date picker',
    async choose(page: Page) {
      await field(page, 'Data de nascimento').click();
      return page.locator('.datetime-ready').getByRole('button', { name: 'Selecionar' });
    },
    sent: () => ({ birthDate: expect.any(String) }),
  },
  {
    kind: 'another page',
    async choose(page: Page) {
      await field(page, 'Residência:').click();
      await page.locator('residence-picker-modal').getByText('204C').click();
      // At the same place as the form's own button.
      return page.locator('residence-picker-modal').getByRole('button', { name: 'Selecionar' });
    },
    sent: (server: MockServer) => ({ residence: unitNamed(server, '204C')._id }),
  },
];

for (const mode of ['md', 'ios'] as const) {
  test.describe(`in the style "${mode}"`, () => {
    for (const { kind, choose, sent: expected } of CHOICES) {
      test(`what was chosen in ${kind} is saved, and not before the form's own button is tapped`, async ({
        app,
        server,
      }) => {
        // The pet starts as a dog in 101A, and the choices include a cat and 204C, so a save
        // without the choice can be told from a correct one.
        const { _id: residence, condo } = unitNamed(server, '101A');
        server.add('pets', { condo, name: 'Alf', specie: 'DOG', residence });
        const page = await app.open({ as: 'rogerio@lotmira.test', at: 'pets', animated: true, mode });
        await row(page, 'Alf').getByRole('button', { name: /^Cão/ }).click();
        await tap(page, 'Editar Cão');
        await tapQuickly(await choose(page), page.locator('ion-button', { hasText: 'Atualizar' }));
        await expect(page.getByText('Pet atualizado com sucesso')).toBeVisible();
        const body = expect.objectContaining(expected(server));
        // Exactly one change is allowed. A tap that reached "Atualizar" too early would have saved
        // the old values, and a repeated one would add a second entry.
        expect(changes(server)).toEqual([['PUT', expect.stringMatching(/^pets/), body]]);
      });
    }

    test('a quick tap at another place counts as soon as a dialog has closed', async ({ app, server }) => {
      const { _id: residence, condo } = unitNamed(server, '101A');
      server.add('pets', { condo, name: 'Alf', specie: 'DOG', residence });
      const page = await app.open({ as: 'rogerio@lotmira.test', at: 'pets', animated: true, mode });
      await row(page, 'Alf').getByRole('button', { name: /^Cão/ }).click();
      await tap(page, 'Editar Cão');
      const ok = await CHOICES[0]!.choose(page);
      const own = (await page.locator('ion-button', { hasText: 'Atualizar' }).boundingBox())!;
      // Started before the tap on "Ok", so that the event can't be missed; it resolves 20
      // milliseconds after the dialog has gone.
      const closed = page.evaluate(
        () => new Promise(resolve => addEventListener('ionAlertDidDismiss', () => setTimeout(resolve, 20))),
      );
      await ok.click();
      await closed;
      // A click at coordinates doesn't wait for the button to be uncovered. A locator's click
      // would wait, and so hide a layer that still blocks taps.
      await page.mouse.click(own.x + own.width / 2, own.y + own.height / 2);
      await expect(page.getByText('Pet atualizado com sucesso')).toBeVisible();
    });

    test('an entry of a menu takes a tap as soon as it is seen', async ({ app, server }) => {
      const { _id: residence, condo } = unitNamed(server, '101A');
      server.add('pets', { condo, name: 'Alf', specie: 'DOG', residence });
      const page = await app.open({ as: 'rogerio@lotmira.test', at: 'pets', animated: true, mode });
      const pet = row(page, 'Alf').getByRole('button', { name: /^Cão/ });
      await expect(pet).toBeVisible();
      const tapped = page.evaluate(
        () =>
          new Promise<void>(resolve => {
            document.addEventListener('ionActionSheetWillPresent', async ({ target }) => {
              const entry = (target as Element).querySelector('button')!;
              let inFront: Element | null = null;
              // At least three frames pass, and more while nothing is found at the point, as
              // `elementFromPoint` gives null outside the window. The tap goes to what is in
              // front, so a layer covering the entry would swallow it and fail the test.
              for (let frame = 0; frame < 3 || !inFront; frame++) {
                await new Promise(requestAnimationFrame);
                const { x, y } = entry.getBoundingClientRect();
                inFront = document.elementFromPoint(x + 20, y + 10);
              }
              inFront.dispatchEvent(new MouseEvent('click', { detail: 1, bubbles: true }));
              resolve();
            });
          }),
      );
      await pet.click();
      await tapped;
      await expect(page.getByRole('button', { name: 'Atualizar' })).toBeVisible();
    });

    test('an entry that opens under the finger takes no double tap, but the next tap', async ({
      app,
      server,
    }) => {
      const { _id: residence, condo } = unitNamed(server, '101A');
      // The menu has to open over the tapped place, or the loop in `tapUntilMenuTakesIt` would not
      // end. Twelve pets and the scrolling bring the last row to where it does.
      for (let number = 1; number <= 12; number++)
        server.add('pets', { condo, name: `Alf ${number}`, specie: 'DOG', residence });
      const page = await app.open({ as: 'rogerio@lotmira.test', at: 'pets', animated: true, mode });
      const last = page.locator('item-row').last();
      await last.scrollIntoViewIfNeeded();
      const { milliseconds, isOpen } = await tapUntilMenuTakesIt(last.getByRole('button', { name: /^Cão/ }));
      // The menu must ignore taps for about 300 milliseconds, the span of a double tap, yet accept
      // one before its opening has finished.
      expect(Math.round(milliseconds)).toBeGreaterThanOrEqual(299);
      expect(isOpen).toBe(false);
    });

    test('pressing Enter several times opens a menu once', async ({ app }) => {
      const page = await app.open({ as: 'marcos@lotmira.test', animated: true, mode });
      await page.getByRole('button', { name: 'Minhas Unidades' }).click();
      await page.getByRole('button', { name: 'Opções' }).first().focus();
      const menu = page.locator('ion-popover');
      // `evaluateAll` doesn't wait and the check gives false while no popover exists, so Enter is
      // pressed until the focus has moved into the menu.
      while (!(await menu.evaluateAll(all => all.some(one => one.contains(document.activeElement)))))
        await page.keyboard.press('Enter');
      await expect(menu).toHaveCount(1);
    });

    test('a second tap on "Voltar" after a third of a second closes the next page', async ({ app }) => {
      const page = await app.open({ as: 'severino@lotmira.test', animated: true, mode });
      await tap(page, 'Acessos');
      await tap(page, 'Novo acesso');
      const back = page.getByRole('button', { name: 'Voltar' }).last();
      await back.click({ trial: true });
      await back.evaluate(async button => {
        const { x, y } = button.getBoundingClientRect();
        const place = { clientX: x + 20, clientY: y + 20 };
        const tap = () =>
          document
            .elementFromPoint(place.clientX, place.clientY)!
            .dispatchEvent(new MouseEvent('click', { ...place, detail: 1, bubbles: true, composed: true }));
        const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));
        let isClosed = false;
        document.querySelector('ion-nav')!.addEventListener('ionNavDidChange', () => (isClosed = true));
        // The 330 milliseconds count from the first tap, so this timer starts before it.
        const third = wait(330);
        tap();
        // The first page closes at once, also on a busy machine.
        while (!isClosed) {
          // Playing animations 50 times faster lets the first page close well within that time.
          for (const animation of document.getAnimations()) animation.playbackRate = 50;
          await wait(5);
        }
        // The second tap waits for both: 330 milliseconds since the first one, and 100 since the
        // page closed. If closing took 400, the tap would come at 500.
        await Promise.all([third, wait(100)]);
        tap();
      });
      await expect(page.locator('gate-access-list-page')).toHaveCount(0);
    });

    test('a text that was asked for is in the form before it can be saved', async ({ app, server }) => {
      const page = await app.open({ as: 'helena@lotmira.test', at: 'locals.list', animated: true, mode });
      await takeOption(page.locator('item-card').first(), 'Editar');
      await tap(page.getByRole('group', { name: 'Itens para checklist' }), 'Adicionar');
      await page.getByPlaceholder('Digite aqui...').fill('Chave na portaria');
      await tapQuickly(
        page.getByRole('alertdialog').getByRole('button', { name: 'Adicionar' }),
        page.locator('ion-button', { hasText: 'Salvar' }),
      );
      await expect(page.locator('create-local-page')).toHaveCount(0);
      expect(JSON.stringify(changes(server))).toContain('Chave na portaria');
      expect(changes(server)).toHaveLength(1);
    });

    test('a form that leads to the next page is sent once', async ({ app, server }) => {
      const page = await app.open({ as: 'bruno@lotmira.test', animated: true, mode });
      await page.getByRole('searchbox').fill('solar');
      await page.getByRole('radio').click();
      // Without a second argument the button stands for both, and its place is tapped until it has
      // left the document.
      await tapQuickly(page.getByRole('button', { name: 'Finalizar' }));
      await expect(page.locator('signup-step-one-two')).toHaveCount(0);
      await expect(page.getByRole('alertdialog')).toHaveCount(0);
      expect(sent(server, 'PUT', /^condos\/\w+\/users/)).toHaveLength(1);
    });

    test('pressing the space bar on a button several times sends once', async ({ app, server }) => {
      const page = await app.open({ as: 'bruno@lotmira.test', animated: true, mode });
      await page.getByRole('searchbox').fill('solar');
      await page.getByRole('radio').click();
      await page.getByRole('button', { name: 'Finalizar' }).focus();
      await pressWhileVisible(page, 'Space', page.locator('signup-step-one-two'));
      expect(sent(server, 'PUT', /^condos\/\w+\/users/)).toHaveLength(1);
    });

    test('pressing Enter several times saves once and opens one page', async ({ app, server }) => {
      Object.assign(personOf(server, 'bruno'), { phones: [], picture: personOf(server, 'julia').picture });
      const page = await app.open({ as: 'bruno@lotmira.test', animated: true, mode });
      await field(page, 'Celular:').fill('11987654321');
      // Until the first save the count is 0, and `0 && 3500` gives a delay of 0. From then on
      // scripts wait 3,500 milliseconds, which leaves the saved form exposed to more presses.
      const saves = () => sent(server, 'PUT', /^users\/\w+$/);
      // The code of the next page comes late.
      await page.route(/\.js$/, route => setTimeout(() => void route.continue(), saves().length && 3500));
      const form = page.getByRole('heading', { name: 'Dados pessoais' });
      await pressWhileVisible(page, 'Enter', form);
      await expect(page.getByText('Quase lá')).toBeVisible();
      await expect(page.locator('signup-step-one-two')).toHaveCount(1);
      expect(saves()).toHaveLength(1);
    });
  });
}
