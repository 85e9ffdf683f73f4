import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { expect, test } from './app';
import { expectAccessible } from './steps';

/** The page table is read as text: importing it would start the framework. */
const addresses = readFileSync('src/app/pages.ts', 'utf8')
  .split(/^ {2}\w+: \{/m)
  .flatMap(row => {
    const [, segment] = /segment: '(.+?)'/.exec(row) ?? [];
    return segment && !row.includes('listedBy') ? [segment] : [];
  });

test('the page table has been understood', () => {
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

/** Who opens which address, and the buttons that lead from there to further screens, each of which is checked. */
const WALKS: [string | undefined, string, (string | RegExp)[]][] = [
  [undefined, '', ['Recuperar senha', 'Cancelar', 'Cadastrar', 'termos de uso']],
  ['julia', '', [/^Notificações/, 'Preferências de notificação']],
  ['julia', 'settings', ['Meus dados', 'Excluir conta', 'Não', 'Alterar senha', 'Alterar']],
  ['marcos', '', ['Minhas Unidades', 'Alterar', 'Fechar', 'Opções', 'Adicionar unidade']],
  ['helena', 'advices', ['Filtros', /Comentários$/, /curtidas$/]],
  ['helena', 'privates', ['Encerrar', 'Fechar', 'Opções', 'Visualizações']],
  ['helena', 'residents', ['Adicionar usuário', 'Fechar', 'Analisar solicitação', 'Rejeitar']],
];

const onTop = (page: Page) => page.locator('[data-on-show]');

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

test('the first steps of a newcomer are accessible', async ({ app }) => {
  const page = await app.open({ fresh: true });
  await expect(page.locator('#splash')).toBeHidden();
  await expectAccessible(page);
});

for (const [who, heading] of [
  ['novo', 'Dados pessoais'],
  ['bruno', 'Encontrar condomínio'],
  ['camila', /realizados? com sucesso/],
] as const) {
  test(`where ${who} stands in signing up is accessible`, async ({ app }) => {
    const page = await app.open({ as: `${who}@lotmira.test` });
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
    await expectAccessible(page);
  });
}
