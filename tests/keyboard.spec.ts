import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { field, row, tap, title } from './steps';

const HELENA = 'helena@lotmira.test';

/** The name of what has the focus, while that is in what lies over the page. */
const focusedOnTop = (page: Page) =>
  page.evaluate(() => {
    let at = document.activeElement!;
    if (!at.closest('ion-modal, .full-screen')) return undefined;
    while (at.shadowRoot?.activeElement) at = at.shadowRoot.activeElement;
    const host = (at.getRootNode() as ShadowRoot).host as HTMLElement | undefined;
    return at.ariaLabel || at.textContent?.trim() || host?.innerText.trim() || at.localName;
  });

async function enlargeEditor(page: Page) {
  await tap(page, 'Tela cheia');
  await page.getByRole('textbox', { name: 'Descrição' }).click();
}

for (const [what, at, open, names] of [
  ['a form', 'residents', page => tap(page, 'Adicionar usuário'), ['Fechar', 'Salvar']],
  [
    'wheels',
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
  test(`Tab goes round in what lies over a page: ${what}`, async ({ app }) => {
    const page = await app.open({ as: HELENA, at });
    await open(page);
    await expect.poll(() => focusedOnTop(page)).toBeTruthy();
    const met = new Set<string>();
    // Back past its first control, and on past its last one.
    for (const key of [...Array<string>(5).fill('Shift+Tab'), ...Array<string>(10).fill('Tab')]) {
      await page.keyboard.press(key);
      const name = await focusedOnTop(page);
      expect(name, `after ${[...met].at(-1)}`).toBeTruthy();
      met.add(name!);
    }
    expect([...met]).toEqual(expect.arrayContaining(names));
  });
}

test('an opened page is read out from its heading, and going back returns to the row', async ({ app }) => {
  const page = await app.open({ as: HELENA, at: 'residents' });
  const person = row(page, 'Adilson Prado').getByRole('button');
  await person.press('Enter');
  await expect(title(page)).toHaveText('Adilson Prado');
  await expect(title(page)).toBeFocused();
  await tap(page, 'Voltar');
  await expect(person).toBeFocused();
});
