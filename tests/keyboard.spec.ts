/*
 * Checks where focus goes and whether touches get through. Four kinds of overlay share one Tab
 * test, which reads the name of the focused element after every key press. Another test follows
 * focus into a page and back, and the rest tap buttons while a simulated on-screen keyboard is
 * open. That keyboard is a tapped field, a smaller viewport and an event, so each tap that follows
 * meets a focused field and a changed layout. The chat and comment tests run twice, the second
 * time with a listener that moves focus as an iPhone does.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './app';
import { field, personOf, row, sent, tap, title } from './steps';

const HELENA = 'helena@lotmira.test';

/** The name of the focused element; undefined if it is not in the modal or full-screen view on top. */
const focusedOnTop = (page: Page) =>
  page.evaluate(() => {
    // With nothing focused this is the body, which has no matching ancestor and so gives undefined
    // as well.
    let focused = document.activeElement!;
    // `closest` does not look out of a shadow root, so this check has to come before the loop
    // descends into one.
    if (!focused.closest('ion-modal, .full-screen')) return undefined;
    while (focused.shadowRoot?.activeElement) focused = focused.shadowRoot.activeElement;
    // Outside a shadow root, `getRootNode` returns the document, which has no `host`; hence the
    // undefined.
    const host = (focused.getRootNode() as ShadowRoot).host as HTMLElement | undefined;
    // Empty strings fall through to the next source. A button inside a component may hold only a
    // slot, so its text is read from the host. The tag name comes last and keeps the result truthy
    // for a control without a name.
    return focused.ariaLabel || focused.textContent?.trim() || host?.innerText.trim() || focused.localName;
  });

async function enlargeEditor(page: Page) {
  await tap(page, 'Tela cheia');
  await page.getByRole('textbox', { name: 'Descrição' }).click();
}

// Each row gives a title part, the start page, the way to open the view, and names that Tab must
// reach. `satisfies` types the rows as tuples, so that `page` needs no annotation and the columns
// keep their own types.
for (const [what, at, open, names] of [
  ['a form', 'residents', page => tap(page, 'Adicionar usuário'), ['Fechar', 'Salvar']],
  [
    'a date picker',
    'create-lost-and-found',
    page => field(page, 'Data de identificação').click(),
    ['Dia', 'Mês', 'Ano'],
  ],
  [
    'pictures',
    'reserve.local',
    page => tap(page.locator('item-card').first(), 'Ver foto 1 de 1'),
    ['Ampliar', 'Fechar'],
  ],
  ['an editor', 'advice.occurrence', enlargeEditor, ['Desfazer', 'Descrição']],
] satisfies [string, string, (page: Page) => Promise<void>, string[]][]) {
  test(`Tab stays inside ${what} over the page`, async ({ app }) => {
    const page = await app.open({ as: HELENA, at });
    await open(page);
    // Focus may move only once the view has opened; a Tab pressed earlier would start from the
    // page below.
    await expect.poll(() => focusedOnTop(page)).toBeTruthy();
    // A set, because fifteen presses can go round a short ring of controls more than once.
    const visited = new Set<string>();
    // Backwards past the first control, and forwards past the last one.
    for (const key of [...Array<string>(5).fill('Shift+Tab'), ...Array<string>(10).fill('Tab')]) {
      await page.keyboard.press(key);
      const name = await focusedOnTop(page);
      expect(name, `after ${[...visited].at(-1)}`).toBeTruthy();
      visited.add(name!);
    }
    // Order and further names don't matter: the date picker passes with other buttons visited too,
    // as long as Dia, Mês and Ano are among them.
    expect([...visited]).toEqual(expect.arrayContaining(names));
  });
}

test('opening a page focuses its heading, and going back focuses the row again', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'residents' });
  const person = row(page, 'Adilson Prado').getByRole('button');
  // `press` focuses the button first, which makes it the element that must have the focus again
  // after Voltar.
  await person.press('Enter');
  await expect(title(page)).toHaveText('Adilson Prado');
  await expect(title(page)).toBeFocused();
  await tap(page, 'Voltar');
  await expect(person).toBeFocused();
});

/** Opens the phone's keyboard for a field: what the phone does and tells then. */
async function openKeyboard(page: Page, input: Locator) {
  await input.tap();
  await page.setViewportSize({ width: 390, height: 500 });
  await page.evaluate(() => dispatchEvent(new Event('keyboardWillShow')));
}

/** On an iPhone, a tapped button gets no focus, but the field loses it between the finger and the click. */
const moveFocusAsOnIPhone = (page: Page) =>
  page.evaluate(() =>
    addEventListener('mousedown', event => {
      // The listener is on the window, so handlers further down have already run and
      // `defaultPrevented` shows whether one of them kept the focus in place.
      if (event.defaultPrevented || (event.target as Element).matches('input, textarea')) return;
      // Cancelling mousedown stops the browser from focusing the button, and the blur then takes
      // the focus from the field before the click arrives.
      event.preventDefault();
      (document.activeElement as HTMLElement).blur();
    }),
  );

for (const phone of ['an Android phone', 'an iPhone']) {
  test(`with the keyboard of ${phone} open, the chat takes every tap`, async ({ app, server }) => {
    const page = await app.open({ as: 'julia@lotmira.test', at: 'gate-chat-list' });
    // The listener belongs to the loaded document, so it can be added only after the page is open.
    if (phone === 'an iPhone') await moveFocusAsOnIPhone(page);
    const box = field(page, 'Digite uma mensagem...');
    const message = page.locator('sliding-row').last();
    await expect(message).toBeVisible();
    await openKeyboard(page, box);
    // A single tap must send the message; if it only closed the keyboard, no POST would follow.
    await page.getByRole('button', { name: 'Tá certo!' }).tap();
    await expect.poll(() => sent(server, 'POST', /new-message$/)).toHaveLength(1);
    // Puts the focus back in the field, so that the next tap is again made from there.
    await box.tap();
    await message.locator('.text').last().tap();
    await page.getByRole('button', { name: 'Fechar' }).last().tap();
    await box.tap();
    await message.getByRole('button', { name: 'Responder' }).tap();
    await expect(page.getByRole('button', { name: 'Cancelar resposta' })).toBeVisible();
  });

  test(`with the keyboard of ${phone} open, comments take every tap`, async ({ app, server }) => {
    const { _id, condo } = server.data.occurrences.find(({ title }) => title?.startsWith('Manutenção dos'))!;
    const createdBy = personOf(server, 'julia')._id;
    // Added before the page opens, and written by the user who signs in, for whom the menu is
    // expected to offer Editar.
    server.add('comments', { occurrence: _id, condo, createdBy, description: 'Obrigada!' });
    const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
    if (phone === 'an iPhone') await moveFocusAsOnIPhone(page);
    await page
      .locator('occurrence-card', { hasText: 'Manutenção dos' })
      .getByRole('button', { name: /\d+ Comentários/ })
      .tap();
    await openKeyboard(page, field(page, 'Escreva uma mensagem...'));
    await page.locator('comment-bubble').getByRole('button', { name: 'Opções' }).tap();
    await expect(page.getByRole('button', { name: 'Editar' })).toBeVisible();
  });
}

test('with the keyboard open, a new visitor can be added to a list that finds nobody', async ({ app }) => {
  const page = await app.open({ as: 'marcos@lotmira.test', at: 'create-access-liberation' });
  await tap(page, 'Adicionar');
  await openKeyboard(page, page.getByRole('searchbox'));
  // Types into whatever has the focus, so it relies on the tap in `openKeyboard`.
  await page.keyboard.type('Ninguém');
  await expect(page.getByText('Utilize o botão abaixo para cadastrar um novo.')).toBeVisible();
  await page.getByRole('button', { name: 'Novo visitante' }).tap();
  await expect(page.getByRole('button', { name: 'Cadastrar' })).toBeVisible();
});
