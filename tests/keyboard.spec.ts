import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { field, row, tap, title } from './steps';

const HELENA = 'helena@lotmira.test';

/** The name of the focused element; undefined if it is not in the modal or full-screen view on top. */
const focusedOnTop = (page: Page) =>
  page.evaluate(() => {
    let focused = document.activeElement!;
    if (!focused.closest('ion-modal, .full-screen')) return undefined;
    while (focused.shadowRoot?.activeElement) focused = focused.shadowRoot.activeElement;
    const host = (focused.getRootNode() as ShadowRoot).host as HTMLElement | undefined;
    return focused.ariaLabel || focused.textContent?.trim() || host?.innerText.trim() || focused.localName;
  });

async function enlargeEditor(page: Page) {
  await tap(page, 'Tela cheia');
  await page.getByRole('textbox', { name: 'Descrição' }).click();
}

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
    await expect.poll(() => focusedOnTop(page)).toBeTruthy();
    const visited = new Set<string>();
    // Backwards past the first control, and forwards past the last one.
    for (const key of [...Array<string>(5).fill('Shift+Tab'), ...Array<string>(10).fill('Tab')]) {
      await page.keyboard.press(key);
      const name = await focusedOnTop(page);
      expect(name, `after ${[...visited].at(-1)}`).toBeTruthy();
      visited.add(name!);
    }
    expect([...visited]).toEqual(expect.arrayContaining(names));
  });
}

test('opening a page focuses its heading, and going back focuses the row again', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'residents' });
  const person = row(page, 'Adilson Prado').getByRole('button');
  await person.press('Enter');
  await expect(title(page)).toHaveText('Adilson Prado');
  await expect(title(page)).toBeFocused();
  await tap(page, 'Voltar');
  await expect(person).toBeFocused();
});
