import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { expect, test } from './app';
import { expectAccessible } from './steps';

/** The addresses of all pages. The page table is read as text, because importing it would start Angular. */
const addresses = readFileSync('src/app/pages.ts', 'utf8')
  .split(/^ {2}\w+: \{/m)
  .flatMap(row => {
    const [, segment] = /segment: '(.+?)'/.exec(row) ?? [];
    return segment && !row.includes('listedBy') ? [segment] : [];
  });

test('the addresses were found in the page table', () => {
  expect(addresses).toEqual(expect.arrayContaining(['dashboard', 'about', 'residents', 'faq']));
});

for (const at of addresses) {
  test(`the page at ${at} is accessible`, async ({ app }) => {
    const page = await app.open({ as: 'helena@lotmira.test', at });
    await expect(page.locator('#splash')).toBeHidden();
    await expect(page).toHaveURL(new RegExp(`#/${at}$`));
    await expectAccessible(page);
  });
}

/** Who opens which address, and the buttons to tap there one after the other. Each page and dialog on the way is checked. */
const WALKS: [string | undefined, string, (string | RegExp)[]][] = [
  [undefined, '', ['Recuperar senha', 'Cancelar', 'Cadastrar', 'termos de uso']],
  ['julia', '', [/^Notificações/, 'Preferências de notificação']],
  ['julia', 'settings', ['Meus dados', 'Excluir conta', 'Não', 'Alterar senha', 'Alterar']],
  ['marcos', '', ['Minhas Unidades', 'Alterar', 'Fechar', 'Opções', 'Adicionar unidade']],
  ['helena', 'advices', ['Filtros', /Comentários$/, /curtidas$/]],
  ['helena', 'privates', ['Encerrar', 'Fechar', 'Opções', 'Visualizações']],
  ['helena', 'residents', ['Adicionar usuário', 'Fechar', 'Analisar solicitação', 'Rejeitar']],
];

/** The page or dialog on top, which `expectAccessible` has marked. */
const onTop = (page: Page) => page.locator('[data-on-top]');

for (const mode of ['md', 'ios'] as const) {
  for (const [who, at, buttons] of WALKS) {
    test(`${buttons.join(', ')} lead to accessible screens (${mode})`, async ({ app }) => {
      test.slow();
      const page = await app.open({ as: who && `${who}@lotmira.test`, at, mode });
      await expect(page.locator('#splash')).toBeHidden();
      await expectAccessible(page);
      for (const name of buttons) {
        const before = await page.locator('ion-app').ariaSnapshot();
        await onTop(page).getByRole('button', { name, exact: true }).first().click();
        await expect.poll(() => page.locator('ion-app').ariaSnapshot()).not.toBe(before);
        await expectAccessible(page);
      }
    });
  }
}

test('the welcome pages are accessible', async ({ app }) => {
  const page = await app.open({ fresh: true });
  await expect(page.locator('#splash')).toBeHidden();
  await expectAccessible(page);
});

for (const [who, heading] of [
  ['novo', 'Dados pessoais'],
  ['bruno', 'Encontrar condomínio'],
  ['camila', /realizados? com sucesso/],
] as const) {
  test(`the sign-up page that ${who} has got to is accessible`, async ({ app }) => {
    const page = await app.open({ as: `${who}@lotmira.test` });
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
    await expectAccessible(page);
  });
}
