/*
 * Plays one story in two browser sessions at once, so that what one person does reaches the other
 * through the server. The administrator publishes a notice, the resident likes and comments on it,
 * and the administrator blocks its comments; then the resident files a report that the
 * administrator answers and closes. Control passes from one session to the other through the
 * notifications, so each side has to be back on its dashboard before its next notification is
 * opened. Later steps rely on the titles and counts that earlier ones left behind.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { card, field, tap } from './steps';

/**
 * The name matches as a substring, so more than one button can fit; the first one is taken.
 */
const tile = (page: Page, name: string) => page.getByRole('button', { name }).first();

/** Reloads the dashboard, and opens a notification from the list under the bell. */
async function openNotification(page: Page, heading: string, title: string) {
  // This check retries, so a tap on "Voltar" just before has time to finish. Without it the reload
  // could hit the page that is being left.
  await expect(page).toHaveURL(/#\/dashboard$/);
  await page.reload();
  await page.getByRole('button', { name: /^Notificações, \d+ não lidas/ }).click();
  await page.locator('notifications-popover item-row', { hasText: heading }).getByText(title).click();
}

async function comment(page: Page, text: string) {
  await field(page, 'Escreva uma mensagem...').fill(text);
  await tap(page, 'Enviar');
  // The relative time fits only a comment that was made just now, so an older bubble with the same
  // text would not pass.
  await expect(page.locator('comment-bubble', { hasText: text })).toContainText('há poucos segundos');
  await tap(page, 'Fechar');
}

test('a notice and a report become conversations between a resident and the administration', async ({
  app,
  browser,
}) => {
  test.slow();
  const administrator = await app.open({ as: 'rogerio@lotmira.test' });
  await tile(administrator, 'Criar aviso').click();
  await field(administrator, 'Título').fill('Horta comunitária');
  await field(administrator, 'Descrição').click();
  await administrator.keyboard.type('Quem quer plantar com a gente?');
  // Starts listening before the taps that open the chooser, and is awaited after them; otherwise
  // the event could be missed.
  const chooser = administrator.waitForEvent('filechooser');
  await tap(administrator, 'Anexar arquivo');
  await tap(administrator, 'Do arquivo');
  await (await chooser).setFiles('src/assets/img/no-image.png');
  await tap(administrator, 'Criar');
  await expect(administrator.getByText('Aviso criado com sucesso')).toBeVisible();

  // A context of its own has separate storage, so this log-in leaves the administrator's session
  // as it is.
  const context = await browser.newContext();
  const resident = await app.open({ as: 'julia@lotmira.test', on: await context.newPage() });
  await expect(tile(resident, 'Avisos')).toContainText('3');
  await tile(resident, 'Avisos').click();
  const notice = card(resident, 'Horta comunitária');
  await expect(notice).toContainText('NOVO');
  await expect(notice.locator('formatted-text img')).toBeVisible();
  await tap(notice, '0 Curtidas');
  await expect(notice.getByRole('button', { name: '1 Curtidas' })).toBeVisible();
  await expect(notice).not.toContainText('NOVO');
  await tap(notice, '0 Comentários');
  await comment(resident, 'Eu! Tenho mudas de manjericão.');
  await expect(notice.getByRole('button', { name: '1 Comentários' })).toBeVisible();

  await openNotification(administrator, 'Júlia Ferraz comentou', 'Horta comunitária');
  await expect(administrator).toHaveURL(/#\/advices$/);
  const ownNotice = card(administrator, 'Horta comunitária');
  await expect(ownNotice).toContainText('1 Curtidas');
  await tap(ownNotice, 'Opções');
  await tap(administrator, 'Bloquear comentários');
  await tap(administrator, 'Bloquear');
  await expect(administrator.getByText('Comentários bloqueados')).toBeVisible();

  await tap(resident, 'Voltar');
  // The count was 3 before the visit. The like took the "NOVO" label off one notice, which leaves
  // 2.
  await expect(tile(resident, 'Avisos')).toContainText('2');
  await tile(resident, 'Avisos').click();
  // A locator is looked up again at each use, so `notice` also finds the card that was drawn after
  // the return.
  await expect(notice).toBeVisible();
  await expect(notice.getByRole('button', { name: /Comentários/ })).toBeHidden();
  await tap(resident, 'Voltar');

  await tile(resident, 'Ocorrências').click();
  await tap(resident, 'Criar ocorrência');
  await field(resident, 'Título').fill('Torneira da horta pingando');
  await field(resident, 'Descrição').fill('Desde ontem.');
  await tap(resident, 'Criar');
  await expect(card(resident, 'Torneira da horta pingando')).toBeVisible();

  // The administrator is still on the list of notices, and `openNotification` expects the
  // dashboard.
  await tap(administrator, 'Voltar');
  await openNotification(administrator, 'Nova ocorrência', 'Torneira da horta pingando');
  await expect(administrator).toHaveURL(/#\/privates$/);
  const report = card(administrator, 'Torneira da horta pingando');
  await tap(report, '0 Mensagens');
  await comment(administrator, 'O encanador já está a caminho.');
  await tap(report, 'Encerrar');
  await field(administrator, 'Insira os detalhes do fechamento').fill('Torneira trocada.');
  await tap(administrator, 'Salvar');
  await expect(report).toContainText('Encerrada');

  await tap(resident, 'Voltar');
  await openNotification(resident, 'Rogério Tavares comentou', 'Torneira da horta pingando');
  await expect(resident).toHaveURL(/#\/privates$/);
  await expect(card(resident, 'Torneira da horta pingando')).toContainText('Torneira trocada.');
  await context.close();
});
