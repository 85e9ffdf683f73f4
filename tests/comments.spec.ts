/*
 * Drives the comment threads of notices and reports in a browser against a mock server, and checks
 * both what the page shows and which requests arrived. A test signs somebody in with app.open,
 * enters a thread through openThread and finds its bubbles by their text. Failures and delays have
 * to be arranged before the action that they should hit: server.fail shapes an answer, and hold
 * keeps requests waiting until the function it returns is called. Tests about timeouts install a
 * fake clock and run it forward, so ten seconds pass without real waiting.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { attach, card, field, hold, personOf, readAlert, receivePush, sent, takeOption, tap } from './steps';

const COMMENTS = 'condos/:condo/occurrences/:occurrence/comments';
const NOTICE = 'Manutenção dos elevadores nesta quinta';
const REPORT = 'Infiltração no teto do banheiro';
const photo = 'src/assets/img/no-image.png';

/**
 * The assertion hides a missing title from the type checker: find would give undefined, and the
 * caller would fail on reading its fields.
 */
const occurrence = ({ data }: MockServer, title: string) =>
  data.occurrences.find(one => one.title === title)!;
/**
 * Matches part of the text, ignoring case. A text that occurs in two bubbles makes a
 * single-element action or check fail, hence the full stop in searches such as "Comentário 17.".
 */
const comment = (page: Page, text: string) => page.locator('comment-bubble', { hasText: text });
const box = (page: Page) => field(page, 'Escreva uma mensagem...');

/** Stores a comment that somebody has written on another phone. */
function addComment(server: MockServer, title: string, author: string, fields: object) {
  const { _id, condo } = occurrence(server, title);
  const createdBy = personOf(server, author)._id;
  // The fields come last, so a caller can replace the values set here as well as add a createdAt.
  return server.add('comments', { occurrence: _id, condo, createdBy, ...fields });
}

/** Opens a thread from its card. */
async function openThread(page: Page, title: string) {
  // The button's name starts with a count that changes during the tests, so the pattern accepts a
  // number of any length, followed by either word.
  await page
    .locator('occurrence-card', { hasText: title })
    .getByRole('button', { name: /\d+ (Comentários|Mensagens)/ })
    .click();
  // Waiting for the focus makes sure that the thread is ready before a caller types or looks for
  // bubbles.
  await expect(box(page)).toBeFocused();
}

async function longPressComment(page: Page, text: string) {
  // The delay is the time between pressing and releasing the mouse button, which turns the click
  // into a long press.
  await comment(page, text).locator('.text').click({ delay: 600 });
}

test('a resident comments on a notice, edits the comment and deletes it', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await openThread(page, NOTICE);
  await expect(page.getByText('14 curtidas', { exact: true })).toBeVisible();
  await expect(comment(page, 'Na semana que vem')).toContainText('há 2 horas');
  await expect(page.getByRole('button', { name: 'Adicionar arquivo' })).toBeHidden();

  // The line break and the tags must survive as typed. The bubble is then looked up by its literal
  // tags, which would not be found if the page rendered them as markup.
  await box(page).fill('Obrigada!\n<b>E o bloco C?</b>');
  await tap(page, 'Enviar');
  const own = comment(page, '<b>E o bloco C?</b>');
  await expect(own).toContainText('Júlia Ferraz - 204C');
  await expect(own).toContainText('há poucos segundos');
  // Comparing the whole list proves that one request was sent and that it carried just the
  // description.
  await expect
    .poll(() => sent(server, 'POST', /comments/))
    .toEqual([{ description: 'Obrigada!\n<b>E o bloco C?</b>' }]);

  await expect(box(page)).toHaveValue('');
  // This draft is left unsent on purpose. It has to outlast the editing below and the closing of
  // the thread, and is checked after the thread is reopened.
  await box(page).fill('Outra coisa');

  // Somebody else's comment must not offer deletion, even after a long press. The single options
  // button in the thread belongs to the resident's own comment.
  await longPressComment(page, 'Na semana que vem');
  await expect(page.getByRole('button', { name: 'Apagar' })).toBeHidden();
  await expect(page.locator('comment-bubble').getByRole('button', { name: 'Opções' })).toHaveCount(1);
  await longPressComment(page, 'E o bloco C');
  await tap(page, 'Editar');
  await field(page, 'Comentário').fill('');
  // The editor lies over the thread, so it is the last modal. Scoping the taps to it matters
  // because the thread has its own "Atualizar" button, which reloads the comments.
  const editor = page.locator('ion-modal').last();
  await tap(editor, 'Atualizar');
  await expect(page.getByText('* Comentário é obrigatório')).toBeVisible();
  await field(page, 'Comentário').fill('E o bloco C, quando?');
  // The refusal is used up by one request. The second tap sends the same text without retyping, so
  // the editor must stay open and keep its content after the alert.
  server.fail({ method: 'PUT', path: `${COMMENTS}/:comment`, how: 'refuse' });
  await tap(editor, 'Atualizar');
  expect(await readAlert(page)).toContain('Não foi possível editar este comentário');
  await tap(editor, 'Atualizar');
  await expect(comment(page, 'E o bloco C, quando?')).toBeVisible();
  // Looks at the latest PUT because the refused attempt came before it. A comment without files
  // sends null for its pictures, not an empty list.
  await expect
    .poll(() => sent(server, 'PUT', /comments/).at(-1))
    .toEqual({
      description: 'E o bloco C, quando?',
      pictures: null,
    });

  await tap(page, 'Fechar');
  // Within this test the name hides the imported card helper. The locator is evaluated afresh at
  // each use, so it can check the count before and after the deletion.
  const card = page.locator('occurrence-card', { hasText: NOTICE });
  await expect(card).toContainText('4 Comentários');
  await openThread(page, NOTICE);
  await expect(box(page)).toHaveValue('Outra coisa');
  // The first pass is refused and must leave the comment in place, since the second pass looks it
  // up again to delete it. The card then goes from four comments back to three.
  for (const works of [false, true]) {
    if (!works) server.fail({ method: 'DELETE', path: `${COMMENTS}/:comment`, how: 'refuse' });
    await takeOption(comment(page, 'E o bloco C, quando?'), 'Apagar');
    await tap(page.getByRole('alertdialog'), 'Apagar');
    if (!works) await expect(page.getByText(/Não foi possível apagar seu comentário/)).toBeVisible();
  }
  await expect(comment(page, 'E o bloco C, quando?')).toBeHidden();
  await tap(page, 'Fechar');
  await expect(card).toContainText('3 Comentários');
});

test('a comment that cannot be sent goes back to the text field', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await openThread(page, NOTICE);
  const release = await hold(page, /comments\/?$/);
  server.fail({ method: 'POST', path: COMMENTS, how: 'refuse' });
  await box(page).fill('Que horas volta?');
  await tap(page, 'Enviar');
  // Closing and reopening while the request is held shows that the pending comment outlives the
  // closed thread.
  await tap(page, 'Fechar');
  await openThread(page, NOTICE);
  await expect(comment(page, 'Que horas volta?')).toContainText('Enviando...');
  // A new text can be typed while the first is on its way, but it cannot be sent until that one is
  // settled.
  await box(page).fill('Preciso sair cedo.');
  await expect(page.getByRole('button', { name: 'Enviar', exact: true })).toBeDisabled();
  release();
  await expect(page.getByText(/Não foi possível/)).toBeVisible();
  await expect(comment(page, 'Que horas volta?')).toBeHidden();
  // The refused text is put in front of the newer one, joined by a line break, so neither is lost.
  // The next tap sends both as one comment.
  await expect(box(page)).toHaveValue('Que horas volta?\nPreciso sair cedo.');
  await tap(page, 'Enviar');
  await expect(comment(page, 'Que horas volta?')).toContainText('há poucos segundos');
});

test('a comment and a like that are stored after the timeout are shown, and the text is not offered again', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  const notice = page.locator('occurrence-card', { hasText: NOTICE });
  const releaseLike = await hold(page, /\/like$/);
  // Installed after the page has loaded and before the tap, so that the timeout of the like is
  // started on the fake clock.
  await page.clock.install();
  await tap(notice, '14 Curtidas');
  await page.clock.runFor(10_000);
  await expect(page.getByText('Não foi possível curtir a ocorrência, tente novamente')).toBeVisible();
  await expect(notice).toContainText('14 Curtidas');
  // The like reaches the server after the page has given up on it. The count therefore stays at 14
  // with the error message and rises to 15 once the late answer is in.
  releaseLike();
  await expect(notice).toContainText('15 Curtidas');

  await openThread(page, NOTICE);
  const release = await hold(page, /comments\/?$/);
  await box(page).fill('Que horas volta?');
  await tap(page, 'Enviar');
  await page.clock.runFor(10_000);
  await expect(page.getByText(/Não foi possível enviar seu comentário/)).toBeVisible();
  await expect(box(page)).toHaveValue('Que horas volta?');
  // Extends the text that was handed back. When the first comment turns out to be stored, that
  // part has to leave the field and the added line has to stay.
  await box(page).fill('Que horas volta?\nPreciso sair cedo.');
  await tap(page, 'Fechar');
  await openThread(page, NOTICE);
  // Three bubbles are the stored comments: after the timeout the unsent one is no longer shown as
  // pending. The release below brings the fourth.
  await expect(page.locator('comment-bubble')).toHaveCount(3);
  release();
  await expect(comment(page, 'Que horas volta?')).toBeVisible();
  await expect(box(page)).toHaveValue('Preciso sair cedo.');
  await tap(page, 'Fechar');
  await expect(notice).toContainText('4 Comentários');
  // Checks the server's data too, because a comment stored twice could look right on the page.
  expect(server.data.comments.filter(({ description }) => description === 'Que horas volta?')).toHaveLength(
    1,
  );
});

test('the comments stop loading when no answer comes, and what was typed stays', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await openThread(page, NOTICE);
  await box(page).fill('Que horas volta?');
  // Set after the thread has opened, so the first load works and the reload is the one left
  // without an answer.
  server.fail({ method: 'GET', path: COMMENTS, how: 'silent' });
  await page.clock.install();
  await tap(page, 'Atualizar');
  await expect(page.getByText('Atualizando...')).toBeVisible();
  await page.clock.runFor(10_000);
  await expect(page.getByText('Atualizando...')).toHaveCount(0);
  await expect(box(page)).toHaveValue('Que horas volta?');
});

test('a comment that is sent while its thread is opened again stays there', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await openThread(page, NOTICE);
  const release = await hold(page, /comments\/?$/);
  await box(page).fill('Que horas volta?');
  await tap(page, 'Enviar');
  await tap(page, 'Fechar');
  await openThread(page, NOTICE);
  const own = comment(page, 'Que horas volta?');
  await expect(own).toContainText('Enviando...');
  await expect(page.locator('comment-bubble')).toHaveCount(4);
  // Refuses a reload that might follow the sending, so the finished bubble cannot owe its place to
  // a fresh list. The count of four, three stored and one new, also rules out a duplicate.
  server.fail({ method: 'GET', path: COMMENTS, how: 'refuse' });
  release();
  await expect(own).not.toContainText('Enviando...');
  await expect(own).toContainText('há poucos segundos');
  await expect(page.locator('comment-bubble')).toHaveCount(4);
});

test('a log-out tells nobody of a like and a comment that were still being sent', async ({ app }) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  await page.getByRole('button', { name: 'Avisos' }).first().click();
  // The release function is dropped here and for the comment below, so both requests are still
  // open when the resident logs out.
  await hold(page, /\/like$/);
  await card(page, NOTICE)
    .getByRole('button', { name: /Curtidas/ })
    .click();
  await openThread(page, NOTICE);
  await hold(page, /comments\/?$/);
  await box(page).fill('Que horas volta?');
  await tap(page, 'Enviar');
  await tap(page, 'Fechar');
  await tap(page, 'Voltar');
  await tap(page, 'Sair');
  await tap(page, 'Sim');
  await page.getByRole('textbox', { name: 'E-mail' }).fill('rogerio@lotmira.test');
  await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('lotmira');
  await tap(page, 'Entrar');
  // Waits until the next person's page is there. Counting messages earlier could pass simply
  // because nothing had been drawn yet.
  await expect(page.getByRole('button', { name: 'Criar aviso' })).toBeVisible();
  // Not `toHaveCount`, which would wait until the message has gone.
  expect(await page.getByText(/Não foi possível/).count()).toBe(0);
});

test('a comment can be deleted while another is still being deleted', async ({ app, server }) => {
  const texts = ['Primeiro engano', 'Segundo engano'];
  for (const description of texts) addComment(server, NOTICE, 'julia', { description });
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await openThread(page, NOTICE);
  // The pattern asks for something after the slash, so it catches requests for a single comment
  // and not those for the list.
  const release = await hold(page, /comments\/\w+$/);
  for (const text of texts) {
    await takeOption(comment(page, text), 'Apagar');
    await tap(page.getByRole('alertdialog'), 'Apagar');
  }
  // The second deletion finishes first while the first is still held, so the two must not share
  // one pending state.
  await expect(comment(page, 'Segundo engano')).toBeHidden();
  await expect(comment(page, 'Primeiro engano')).toContainText('Apagando...');
  release();
  await expect(comment(page, 'Primeiro engano')).toBeHidden();
});

test('a long thread opens at its end, and does not move when older or new comments are added', async ({
  app,
  server,
}) => {
  // Eight extra lines make the bubbles tall enough for the thread to scroll.
  const lines = '\nlinha'.repeat(8);
  for (let number = 1; number <= 25; number++) {
    // Spaces the comments a minute apart in rising order: number 1 is 59 minutes old and number 25
    // is 35 minutes old.
    const createdAt = new Date(Date.now() - (60 - number) * 60_000).toISOString();
    addComment(server, NOTICE, 'marcos', { description: `Comentário ${number}.${lines}`, createdAt });
  }
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await openThread(page, NOTICE);
  await expect(comment(page, 'Comentário 25.')).toBeInViewport();
  await expect(page.locator('comment-bubble')).toHaveCount(10);

  server.fail({ path: COMMENTS, how: 'refuse' });
  // Ten comments are loaded at a time, so 16 to 25 are there first. Scrolling up to 17 asks for 6
  // to 15, which is why number 6 marks the end of that load.
  await comment(page, 'Comentário 17.').scrollIntoViewIfNeeded();
  await expect(page.getByText('Erro', { exact: true })).toBeVisible();
  // The half second leaves time to measure the bubble's position before the older comments are
  // inserted above it.
  server.fail({ path: COMMENTS, how: 'late', after: 500 });
  await tap(page, 'Tentar novamente');
  const visible = comment(page, 'Comentário 17.');
  const { y } = (await visible.boundingBox())!;
  await expect(comment(page, 'Comentário 6.')).toBeAttached();
  // With zero decimals the position may differ by less than half a pixel.
  expect((await visible.boundingBox())!.y).toBeCloseTo(y, 0);

  const { _id, type, condo } = occurrence(server, NOTICE);
  addComment(server, NOTICE, 'marcos', { description: 'Acabei de chegar.' });
  // The comment was put straight into the server's data, so the page learns of it through this
  // push. It must be added below without scrolling, and without dropping the older comments
  // already loaded.
  await receivePush(page, { _id: 'news', type: 'COMMENT-NEW', condo, occurrence: { _id, type } });
  await expect(comment(page, 'Acabei de chegar.')).toBeAttached();
  await expect(comment(page, 'Comentário 6.')).toBeAttached();
  expect((await visible.boundingBox())!.y).toBeCloseTo(y, 0);

  await tap(page, 'Atualizar');
  await expect(comment(page, 'Acabei de chegar.')).toBeInViewport();
});

test('messages on a report can have files, and the management opens their authors from them', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'privates' });
  server.fail({ path: COMMENTS, how: 'refuse' });
  await openThread(page, REPORT);
  await expect(page.getByText(/Não foi possível recuperar as mensagens/)).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(comment(page, 'Tudo certo, estarei em casa.')).toBeVisible();

  // Makes the upload outlast the tap on send, so the message has to wait for its file and still
  // carry the file's id.
  server.fail({ method: 'POST', path: 'condos/:condo/files/upload', how: 'late', after: 700 });
  await attach(page, photo);
  await box(page).fill('O laudo do encanador.');
  await tap(page, 'Enviar');
  const message = comment(page, 'O laudo do encanador.');
  await expect(message.getByRole('button', { name: 'Abrir no-image.png' })).toBeVisible();
  await expect(message).toContainText('há poucos segundos');
  await expect
    .poll(() => sent(server, 'POST', /comments/))
    .toMatchObject([{ pictures: [{ _id: expect.any(String) }] }]);

  await takeOption(comment(page, 'O laudo do encanador.'), 'Editar');
  await tap(page, 'Remover no-image.png');
  // Closing the editor must discard the removal, so the file is still on the message.
  await tap(page.locator('ion-modal').last(), 'Fechar');
  await expect(message.getByRole('button', { name: 'Abrir no-image.png' })).toBeVisible();
  await takeOption(comment(page, 'O laudo do encanador.'), 'Editar');
  await tap(page, 'Remover no-image.png');
  await tap(page.locator('ion-modal').last(), 'Atualizar');
  await expect(message.getByRole('button', { name: 'Abrir no-image.png' })).toBeHidden();
  // One PUT in the list shows that the cancelled edit sent nothing. Removing the last file sends
  // an empty list.
  await expect.poll(() => sent(server, 'PUT', /comments/)).toMatchObject([{ pictures: [] }]);

  await comment(page, 'Tudo certo, estarei em casa.').getByRole('button', { name: 'Júlia Ferraz' }).click();
  await expect(page.getByRole('heading', { level: 1 }).last()).toHaveText('Júlia Ferraz');
  await tap(page.locator('ion-modal').last(), 'Fechar');
  // The one modal left is the thread, so closing the author's details returns to it.
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(message).toBeVisible();
});
