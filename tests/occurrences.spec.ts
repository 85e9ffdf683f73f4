/*
 * Takes the cards of notices and reports through their life: creating, reading, liking, filtering,
 * closing, editing and deleting, as seen by residents, staff and management. Each test acts in the
 * browser and then compares what the page shows with the mock server's data or its record of
 * requests. Data that a test needs is put into the server before the page that loads it is opened.
 * A failure that a test arranges hits one matching request, so the usual pattern is a refused
 * attempt, a message, and a second attempt that succeeds.
 */
import type { Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { expect, type MockServer, test } from './app';
import {
  card,
  changes,
  field,
  personOf,
  pullDown,
  readAlert,
  select,
  sent,
  swapPages,
  takeOption,
  tap,
  unitNamed,
} from './steps';

const picture = {
  name: 'teto.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

/**
 * The exact name matters where one name is part of another, and for upper and lower case: "14
 * curtidas" is a different button from "14 Curtidas".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Returns the server's own row, not a copy, so a row fetched early shows later changes. The title
 * must match in full and exist; a wrong one gives undefined in spite of the type.
 */
const occurrence = ({ data }: MockServer, title: string) =>
  data.occurrences.find(one => one.title === title)!;

/** How many requests have marked notifications as read. */
const readRequests = (server: MockServer) => sent(server, 'PUT', /notifications$/).length;

/** Logs out, and logs in as another person. */
async function logInAs(page: Page, firstName: string) {
  // Starts with one step back, so the caller must be on a page that was opened from the dashboard.
  // It does not wait for the log-in to finish; the caller's next step does that.
  await tap(page, 'Voltar');
  await tap(page, 'Sair');
  await tap(page, 'Sim');
  await page.getByRole('textbox', { name: 'E-mail' }).fill(`${firstName}@lotmira.test`);
  await page.getByRole('textbox', { name: 'Insira sua senha' }).fill('lotmira');
  await tap(page, 'Entrar');
}

test('a resident reads a notice and likes it; the management closes its comments', async ({
  app,
  server,
}) => {
  const title = 'Manutenção dos elevadores nesta quinta';
  const page = await app.open({ as: 'julia@lotmira.test' });
  await page.getByRole('button', { name: /^\d+ Avisos/ }).click();
  const notice = card(page, title);
  await expect(notice).toContainText('Rogério Tavares - Administração');
  await expect(notice).toContainText('NOVO');
  await expect(notice.getByRole('button', { name: 'Opções' })).toBeHidden();

  // Hits the first tap only. The count must then be back at 14, because the second tap looks for
  // the button by that name.
  server.fail({ method: 'PUT', path: 'condos/:condo/occurrences/:occurrence/like', how: 'refuse' });
  const { height } = (await notice.boundingBox())!;
  await notice.getByRole('button', { name: '14 Curtidas' }).click();
  await expect(page.getByText('Não foi possível curtir a ocorrência, tente novamente')).toBeVisible();
  await notice.getByRole('button', { name: '14 Curtidas' }).click();
  await expect(notice.getByRole('button', { name: '15 Curtidas' })).toBeEnabled();
  await expect(notice).not.toContainText('NOVO');
  // The card must not change its height, or the button would move away from the finger.
  expect((await notice.boundingBox())!.height).toBeCloseTo(height, 0);
  // The 14 earlier likes and this one, now stored on the server as well.
  await expect.poll(() => occurrence(server, title).likers).toHaveLength(15);

  // The same for taking a like back: the refused attempt leaves 15, the next one gives 14, and a
  // last tap returns to 15. The test has to end liked, because 15 is expected again after the next
  // log-ins.
  server.fail({ method: 'DELETE', path: 'condos/:condo/occurrences/:occurrence/like', how: 'refuse' });
  await notice.getByRole('button', { name: '15 Curtidas' }).click();
  await expect(page.getByText('Não foi possível descurtir a ocorrência, tente novamente')).toBeVisible();
  await notice.getByRole('button', { name: '15 Curtidas' }).click();
  await notice.getByRole('button', { name: '14 Curtidas' }).click();
  await expect(notice.getByRole('button', { name: '15 Curtidas' })).toBeEnabled();
  // Shows that there are comments to hide, which gives meaning to the check at the end that their
  // button is gone.
  await expect(notice.getByRole('button', { name: '3 Comentários' })).toBeVisible();

  await logInAs(page, 'rogerio');
  await page.getByRole('button', { name: 'Avisos' }).first().click();
  await takeOption(notice, 'Bloquear comentários');
  await tap(page, 'Bloquear');
  await expect(page.getByText('Comentários bloqueados')).toBeVisible();
  // The menu now offers the opposite action, which proves that the card knows its new state. It is
  // cancelled so that the comments stay blocked and nothing covers the page for the log-out.
  await notice.getByRole('button', { name: 'Opções' }).click();
  await expect(button(page, 'Liberar comentários')).toBeVisible();
  await tap(page, 'Cancelar');

  await logInAs(page, 'julia');
  await page.getByRole('button', { name: 'Avisos' }).first().click();
  await expect(notice.getByRole('button', { name: '15 Curtidas' })).toBeVisible();
  await expect(notice.getByRole('button', { name: /Comentários/ })).toBeHidden();
});

test('a resident reports something with a picture, and staff close it', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'privates' });
  await tap(page, 'Criar ocorrência');
  await tap(page, 'Criar');
  await expect(page.getByText('* Título é obrigatório')).toBeVisible();
  await field(page, 'Título').fill('Goteira na garagem');
  await field(page, 'Descrição').fill('Bem em cima da vaga 12.\nPinga sem parar.');

  // Sent while the picture is still on its way.
  server.fail({ method: 'POST', path: 'condos/:condo/files/upload', how: 'late', after: 700 });
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Adicione um arquivo');
  await tap(page, 'Do arquivo');
  await (await chooser).setFiles(picture);
  await tap(page, 'Criar');
  await expect(page.getByText('Ocorrência criada com sucesso')).toBeVisible();
  const made = occurrence(server, 'Goteira na garagem');
  // No readers were chosen, so both lists of viewers are empty. The picture must be there although
  // the form was sent before its upload had ended.
  expect(made).toMatchObject({
    type: 'PRIVATE',
    pictures: [expect.any(String)],
    viewers: { residences: [], users: [] },
    params: { commentsModeration: 'NONE' },
  });
  const report = card(page, 'Goteira na garagem');
  await expect(report.getByRole('button', { name: 'Abrir teto.png' })).toBeVisible();

  await logInAs(page, 'helena');
  await page.getByRole('button', { name: /^\d+ Ocorrências/ }).click();
  // Staff see the author with her unit, where a notice shows the role "Administração" instead.
  await expect(report).toContainText('Júlia Ferraz - 204C');
  await expect(report).toContainText('NOVA');
  await report.getByRole('button', { name: 'Encerrar' }).click();
  await field(page, 'Insira os detalhes do fechamento').fill('Laje impermeabilizada.');
  // Refuses the first attempt to close. The form must stay open with the details, because they are
  // not typed again before the second "Salvar".
  server.fail({ method: 'PUT', path: 'condos/:condo/occurrences/:occurrence', how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain(
    'Não foi possível encerrar, verifique sua conexão e tente novmente',
  );
  await tap(page, 'Salvar');
  await expect(report).toContainText('Encerrada');
  await expect(report).toContainText('Detalhes do fechamento: Laje impermeabilizada.');
  await expect(report).toContainText('Encerrado por: Helena Duarte');
  await expect(report.getByRole('button', { name: 'Encerrar' })).toBeHidden();
  // `made` is the row on the server, fetched before it was closed, so it shows the new status
  // without another search.
  expect(made).toMatchObject({ status: 'CLOSED', closingDetails: 'Laje impermeabilizada.' });
});

test('a public report comes from the unit that was chosen', async ({ app, page, server }) => {
  const second = unitNamed(server, '101A');
  // Gives Júlia another unit beside 204C, so that there is a choice to make. This is done before
  // the app is opened and loads her data.
  addToUnit(second, personOf(server, 'julia'), 'users');
  // Lets the button "Sobre" lead to the form for public reports in place of its usual page. It has
  // to happen before the app is opened.
  await swapPages(page, 'PublicOccurrencePage', 'AboutPage');
  await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Sobre');
  // Two letters are too few for a title, so the form answers as if it were empty.
  await field(page, 'Título').fill('Oi');
  await tap(page, 'Criar');
  await expect(page.getByText('* Título é obrigatório')).toBeVisible();
  await expect(page.getByText('* Descrição é obrigatória')).toBeVisible();

  await select(page, 'Residência', '101A');
  const typed = { title: 'Portão aberto', description: 'Ficou assim a noite toda.' };
  await field(page, 'Título').fill(typed.title);
  await field(page, 'Descrição').fill(typed.description);
  // At first, only the management may create public reports in this condominium.
  await tap(page, 'Criar');
  expect(await readAlert(page)).toContain('Não foi possível criar esta ocorrência.');
  // Changes the rule on the server only. The open page is not reloaded, so the second attempt
  // shows that the server decides and that the form has kept its content.
  server.data.condos[0]!.params['publicOccurrencesCreation'] = 'ANYONE';
  await tap(page, 'Criar');
  await expect(page.locator('public-occurrence-page')).toHaveCount(0);
  const body = { ...typed, pictures: [], type: 'PUBLIC', residence: second._id };
  // The refused request is on record too. Two equal bodies prove that nothing was lost or changed
  // between the attempts, and that the invalid form before them sent nothing.
  expect(sent(server, 'POST', /occurrences$/)).toEqual([body, body]);
});

test('a filter takes special characters literally, and the reports that it hides stay unread', async ({
  app,
  server,
}) => {
  // The filter starts with this year's, also in its first days.
  const { condo, createdBy } = Object.assign(occurrence(server, 'Interfone mudo'), {
    createdAt: new Date().toISOString(),
  });
  // The brackets, "&" and "%" have a meaning in patterns or in addresses. Unless they are escaped
  // on the way, the search would find something else or nothing.
  server.add('occurrences', { type: 'PRIVATE', condo, createdBy, title: 'Conta (água & luz) 50%' });
  const page = await app.open({ as: 'helena@lotmira.test' });
  await page.getByRole('button', { name: /^\d+ Ocorrências/ }).click();
  await expect(card(page, 'Infiltração')).toContainText('NOVA');
  const before = readRequests(server);

  await tap(page, 'Filtros');
  await field(page, 'Título ou descrição').fill('(água & luz) 50%');
  await tap(page, 'Buscar');
  await expect(page.locator('occurrence-card')).toHaveCount(1);
  await expect(card(page, 'Conta (água & luz) 50%')).toBeVisible();
  // The new request for the list must not mark the hidden unread report as read. A late request
  // would still be noticed at the end, where the count may have risen by one only.
  await expect.poll(() => readRequests(server)).toBe(before);

  await tap(page, 'Filtros');
  // The filter keeps its last values, so the text is cleared first. Otherwise it would be combined
  // with the unit and the status, and no card would be left.
  await field(page, 'Título ou descrição').fill('');
  await field(page, 'Selecionar unidade...').click();
  await page.getByRole('radio', { name: /^204C/ }).click();
  await tap(page, 'Selecionar');
  await select(page, 'Status', 'Fechadas');
  await tap(page, 'Buscar');
  await expect(page.locator('occurrence-card')).toHaveCount(1);
  await expect(card(page, 'Interfone mudo')).toBeVisible();

  await tap(page, 'Filtros');
  await tap(page, 'Resetar');
  // The report is back and still new, so being filtered out did not count as reading it.
  await expect(card(page, 'Infiltração')).toContainText('NOVA');
  // Touching the card is what marks it as read, with exactly one request.
  await card(page, 'Infiltração').getByRole('heading').click();
  await expect(card(page, 'Infiltração')).not.toContainText('NOVA');
  await expect.poll(() => readRequests(server)).toBe(before + 1);
});

test('when the next page fails, the cards stay, and it can be loaded again', async ({ app, server }) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await expect(page.locator('occurrence-card')).toHaveCount(5);
  // Set up after the first five cards have arrived, so it hits the request for the next page that
  // the scrolling sets off.
  server.fail({ path: 'condos/:condo/occurrences', how: 'refuse' });
  await page.locator('occurrence-card').last().scrollIntoViewIfNeeded();
  const retry = button(page, 'Tentar novamente');
  await expect(retry).toBeVisible();
  await expect(page.locator('occurrence-card')).toHaveCount(5);
  await retry.click();
  // Waits until more cards have come. The loop below does not wait by itself, since `isHidden`
  // answers at once; it scrolls again and again until the closing message appears, or the test
  // runs out of time.
  await expect(page.locator('occurrence-card')).not.toHaveCount(5);
  while (await page.getByText('Não existem mais avisos.').isHidden()) {
    await page.locator('occurrence-card').last().scrollIntoViewIfNeeded();
  }
  await expect(page.locator('occurrence-card')).toHaveCount(12);
});

test('scripts, frames and unsafe links in a notice do nothing', async ({ app, server }) => {
  const { condo, createdBy, pictures } = occurrence(server, 'Piscina fechada para tratamento da água');
  // The address of a stored picture, so that the image really loads. With a broken one its
  // `onload` would not run in any case, and the check would prove nothing.
  const picture = server.data.files.find(({ _id }) => _id === pictures[0])!.url;
  // The title is plain text: its tags must be readable on the card and create no elements.
  const title = '<b>Obra</b> <img src=x onerror="window.hacked=1">';
  server.add('occurrences', {
    type: 'ADVICE',
    condo,
    createdBy,
    title,
    descriptionHtml: `<p onclick="window.hacked=2">Veja a <em>foto</em></p><script>window.hacked=3</script>
      <img alt="Fachada" src="${server.url}${picture}" onload="window.hacked=4">
      <iframe src="https://example.com"></iframe><a href="javascript:window.hacked=5">aqui</a>
      <a href="${server.url}/settings">app</a><audio autoplay loop src="${server.url}${picture}"></audio>`,
  });
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  const notice = card(page, title);
  await expect(notice.getByRole('heading')).toHaveText(title);
  await expect(notice.getByRole('img', { name: 'Fachada' })).toBeVisible();
  // Clicks both places that would run a script if their handler or address had been kept.
  await notice.getByText('Veja a foto').click();
  await notice.getByText('aqui').click();
  // Even the link to a page of the app itself loses its address, and the sound no longer starts by
  // itself. The player gets controls that the HTML did not ask for, so that it can still be used.
  await expect(notice.locator('iframe, script, [href], [autoplay]')).toHaveCount(0);
  await expect(notice.locator('audio[controls]')).toBeVisible();
  expect(await page.evaluate(() => 'hacked' in window)).toBe(false);
});

test('a report counts as seen once its card has come into view', async ({ app, server }) => {
  // Empties the array in place, so the server goes on with the same one, and the rows found below
  // come from this test.
  server.data.views.length = 0;
  const page = await app.open({ as: 'helena@lotmira.test', at: 'privates' });
  const [first, hidden] = ['Infiltração no teto do banheiro', 'Luz do corredor queimada'].map(
    title => occurrence(server, title)._id,
  );
  const seen = () => server.data.views.map(({ documentId }) => documentId);
  await expect.poll(seen).toContain(first);
  // Not polled, on purpose: once the first card has been logged, the one further down must still
  // be missing.
  expect(seen()).not.toContain(hidden);
  await card(page, 'Interfone mudo').scrollIntoViewIfNeeded();
  await card(page, 'Luz do corredor queimada').scrollIntoViewIfNeeded();
  await expect.poll(seen).toContain(hidden);
  // Compares the requests with the stored rows. They are equal only if no card was reported again,
  // for instance when it came into view a second time.
  const times = server.requests.filter(({ path }) => path.endsWith('log-viewed-data')).length;
  expect(times).toBe(seen().length);
});

test('the view log starts at its end, and does not move when older rows are added above', async ({
  app,
  server,
}) => {
  const { _id: documentId, condo } = occurrence(server, 'Infiltração no teto do banheiro');
  server.data.views.length = 0;
  // One view each by 45 different people, which is more than the list loads at once. The server's
  // data must hold at least that many users.
  for (const { _id: user } of server.data.users.slice(0, 45)) {
    server.add('views', { condo, model: 'occurrence', documentId, user });
  }
  const page = await app.open({ as: 'helena@lotmira.test', at: 'privates' });
  await takeOption(card(page, 'Infiltração'), 'Visualizações');
  const rows = page.locator('show-data-views item-row');
  const newest = rows.last();
  // The list opens at its lower end, with the latest view on screen and the older ones above it.
  await expect(newest).toBeInViewport();
  await expect(rows).toHaveCount(20);
  // Remembers a row by its text, because its position changes as soon as older rows are put above
  // it. Scrolling to this row is what loads them, and it must then still be on screen.
  const seen = await rows.nth(5).textContent();
  const row = rows.filter({ hasText: seen! }).last();
  await row.scrollIntoViewIfNeeded();
  await expect(rows).not.toHaveCount(20);
  await expect(row).toBeInViewport();

  const title = page.getByText('Ocorrência: Infiltração no teto do banheiro');
  // The title stands above the rows, so scrolling to it loads older ones. That has to be repeated
  // as the list grows from 20 to 45 rows, and the short timeout keeps each round quick.
  await expect(async () => {
    await title.scrollIntoViewIfNeeded();
    await expect(rows).toHaveCount(45, { timeout: 100 });
  }).toPass();
  // Pulling down works from the top of the list, so this goes there first. After the reload the
  // list must be at its end again.
  await title.scrollIntoViewIfNeeded();
  await pullDown(page);
  await expect(newest).toBeInViewport();
});

/** The buttons and menu options that each person sees on a card. Only the management may comment in this condominium. */
const expectedActions = [
  [
    'julia',
    'privates',
    {
      'Infiltração no teto do banheiro': 'Encerrar,Editar,Apagar',
      'Documento do seguro para assinar': '',
      'Interfone mudo': '',
    },
  ],
  ['julia', 'advices', { 'Achei um gato': 'Editar,Apagar', 'Festa dos vizinhos': '' }],
  ['severino', 'advices', { 'Achei um gato': '' }],
  [
    'helena',
    'privates',
    {
      'Infiltração no teto do banheiro': 'Encerrar,Visualizações,Apagar',
      'Documento do seguro para assinar': 'Encerrar,Visualizações,Editar,Apagar',
      'Interfone mudo': '',
    },
  ],
  ['helena', 'advices', { 'Achei um gato': 'Comentários,Editar,Apagar,Liberar comentários' }],
] as const;

// Makes one test for each entry. The pair of person and page must be unique, because test titles
// may not repeat.
for (const [reader, at, cards] of expectedActions) {
  test(`the cards of ${at} show ${reader} only the permitted actions`, async ({ app, server }) => {
    // Júlia is the author, so the same notice is her own in her test and somebody else's for
    // Severino and Helena.
    const createdBy = personOf(server, 'julia')._id;
    const { condo } = occurrence(server, 'Interfone mudo');
    server.add('occurrences', { type: 'ADVICE', condo, createdBy, title: 'Achei um gato' });
    server.data.condos.find(({ _id }) => _id === condo)!.params['commentsModeration'] = 'REQUIRED';
    const page = await app.open({ as: `${reader}@lotmira.test`, at });
    for (const [title, actions] of Object.entries(cards)) {
      const shown = card(page, title);
      await shown.scrollIntoViewIfNeeded();
      const found: string[] = [];
      // The buttons on the card come first, in this order, then the options of its menu as
      // displayed. The expected strings follow the same order, and an empty one means that the
      // card has neither.
      for (const name of ['Encerrar', 'Comentários']) {
        if (await shown.getByRole('button', { name }).isVisible()) found.push(name);
      }
      const menu = shown.getByRole('button', { name: 'Opções' });
      if (await menu.isVisible()) {
        await menu.click();
        const sheet = page.locator('ion-action-sheet');
        const cancel = sheet.getByRole('button', { name: 'Cancelar' });
        await expect(cancel).toBeVisible();
        // Drops "Cancelar", the last button: "Editar", "Apagar", "Cancelar" become
        // "Editar,Apagar". The texts are read after that button is visible, when the sheet has
        // been filled.
        found.push(...(await sheet.getByRole('button').allInnerTexts()).slice(0, -1));
        await cancel.click();
        // The sheet has to be gone before the next round, or it would cover the next card.
        await expect(sheet).toBeHidden();
      }
      expect(found.join(), title).toBe(actions);
    }
  });
}

test('the author changes who can read a report, and deletes it', async ({ app, server }) => {
  const title = 'Documento do seguro para assinar';
  // Kept because the title changes during the test; the final check needs something that stays the
  // same.
  const { _id } = occurrence(server, title);
  const page = await app.open({ as: 'helena@lotmira.test', at: 'privates' });
  const report = card(page, title);
  const edit = async () => {
    await takeOption(report, 'Editar');
  };
  await edit();
  // Changes the title and the readers, and leaves without saving. The card must still show the old
  // unit, so the form may not write into the data of the list.
  await field(page, 'Título').fill('Nunca salvo');
  await tap(page, 'Remover 204C');
  // With the last unit removed there are no chosen readers left, and the form says that just the
  // management can read the report.
  await expect(page.getByText('Apenas Síndico e Administradores')).toBeVisible();
  await tap(page, 'Voltar');
  await expect(report).toContainText('Residência(s): 204C');

  await edit();
  await tap(page, 'Unidade');
  await page.getByPlaceholder('Unidade').fill('302A');
  await expect(page.getByText('foi encontrada(o) por esta busca')).toBeVisible();
  await page.getByPlaceholder('Unidade').fill('101A');
  await page.getByRole('checkbox', { name: '101A' }).click();
  await tap(page, 'Selecionar');
  await tap(page, 'Condômino');
  await page.getByPlaceholder('Busque o condômino').fill('Marcos And');
  await page.getByRole('radio', { name: 'Marcos Andrade' }).click();
  await tap(page, 'Selecionar');
  await field(page, 'Título').fill('Seguro: falta assinar');
  await tap(page, 'Salvar');
  // The card has a new title, so the earlier locator no longer finds it.
  const changed = card(page, 'Seguro: falta assinar');
  await expect(changed).toContainText('Residência(s): 204C, 101A');
  await expect(changed).toContainText('Condômino: Marcos Andrade');
  // Takes the first PUT on record. If the abandoned edit had sent one, it would be found here with
  // the wrong title.
  const [, , body] = changes(server).find(([method]) => method === 'PUT')!;
  // Only what was changed is sent, without the description. The new unit is added behind the one
  // that was there.
  expect(body).toEqual({
    title: 'Seguro: falta assinar',
    viewers: {
      residences: [unitNamed(server, '204C')._id, unitNamed(server, '101A')._id],
      users: [personOf(server, 'marcos')._id],
    },
  });

  const remove = async () => {
    await takeOption(changed, 'Apagar');
    // Looks inside the dialog, because the menu option has the same name as its button.
    await page.getByRole('alertdialog').getByRole('button', { name: 'Apagar' }).click();
  };
  // The first deletion fails and must leave the card in place, since the second one is started
  // from its menu.
  server.fail({ method: 'DELETE', path: 'condos/:condo/occurrences/:occurrence', how: 'refuse' });
  await remove();
  await expect(page.getByText('Não foi possível apagar a ocorrência, tente novamente')).toBeVisible();
  await tap(page, 'Ok');
  await remove();
  await expect(changed).toBeHidden();
  expect(server.data.occurrences.some(one => one._id === _id)).toBe(false);
});

test('a user without a unit is offered to choose one', async ({ app }) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'privates' });
  await tap(page, 'Criar ocorrência');
  // This alert is left by its button "Selecionar", which leads away from the reports to the choice
  // of a unit.
  expect(await readAlert(page, 'Selecionar')).toContain(
    'Somente usuários com unidade podem criar ocorrências.',
  );
  await expect(page.locator('page-privates')).toHaveCount(0);
  // One step back must reach the dashboard, not the page of reports that the alert has replaced.
  await tap(page, 'Voltar');
  await expect(page.getByRole('button', { name: 'Avisos' }).first()).toBeVisible();
});

test('a report without a unit is not sent, and the user is told why', async ({ app, server }) => {
  // Opens the form directly, past the button that shows the alert in the test above, so the form
  // has to make the same check itself before it sends anything.
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'private.occurrence' });
  await field(page, 'Título').fill('Vazamento na garagem');
  await field(page, 'Descrição').fill('Há água perto da vaga doze.');
  await tap(page, 'Criar');
  expect(await readAlert(page)).toContain('Somente usuários com unidade podem criar ocorrências.');
  expect(sent(server, 'POST', /occurrences$/)).toEqual([]);
});

test('the people who liked a notice are listed, after a failed load too', async ({ app, server }) => {
  const { likers } = occurrence(server, 'Manutenção dos elevadores nesta quinta');
  const page = await app.open({ as: 'julia@lotmira.test', at: 'advices' });
  await card(page, 'Manutenção dos elevadores').getByRole('button', { name: 'Comentários' }).click();
  // Set up after the comments are open, so that it hits the request for the people who liked the
  // notice.
  server.fail({ path: 'condos/:condo/occurrences/:occurrence', how: 'refuse' });
  await tap(page, '14 curtidas');
  await tap(page, 'Tentar novamente');
  const rows = page.locator('likers-modal item-row');
  await expect(rows).toHaveCount(14);
  // The list must keep the order in which the server stores the likes, so the first row belongs to
  // the first id.
  const [first] = likers.map(id => server.data.users.find(({ _id }) => _id === id)!);
  await expect(rows.first()).toHaveText(`${first.firstName} ${first.lastName}`);
  await page.locator('likers-modal').getByRole('button', { name: 'Fechar' }).click();
  // Closing the list must uncover the comments from which it was opened, not close them too.
  await expect(button(page, '14 curtidas')).toBeVisible();
});

test('pulling down reloads the notices and marks their notifications as read', async ({ app, server }) => {
  const title = 'Manutenção dos elevadores nesta quinta';
  const page = await app.open({ as: 'julia@lotmira.test' });
  await page.getByRole('button', { name: /^\d+ Avisos/ }).click();
  await expect(card(page, title)).toContainText('NOVO');
  const before = readRequests(server);
  server.fail({ path: 'condos/:condo/occurrences', how: 'refuse' });
  await pullDown(page);
  await expect(page.getByText('Erro ao sincronizar com o servidor')).toBeVisible();
  await expect(card(page, title)).toBeVisible();
  // The cards stay when the reload fails, and the notifications are still marked as read, with one
  // request.
  await expect.poll(() => readRequests(server)).toBe(before + 1);

  const { condo, createdBy } = occurrence(server, title);
  server.add('occurrences', { type: 'ADVICE', condo, createdBy, title: 'Água de volta' });
  await pullDown(page);
  await expect(card(page, 'Água de volta')).toBeVisible();
  // The reload takes nothing away from the label: a notice that has not been touched is still
  // shown as new, although its notification has been read.
  await expect(card(page, title)).toContainText('NOVO');
});

test('a long report is shown whole, and the floating button hides while the user scrolls down', async ({
  app,
  server,
}) => {
  const report = occurrence(server, 'Infiltração no teto do banheiro');
  // Forty lines and a last word push the button below the text out of view. The last word proves
  // that the text is not cut off.
  report['description'] = `${'Continua pingando.\n'.repeat(40)}Obrigada!`;
  const page = await app.open({ as: 'julia@lotmira.test', at: 'privates' });
  const shown = card(page, report.title);
  await expect(shown).toContainText('Obrigada!');
  const belowText = shown.getByRole('button', { name: /Mensagens/ });
  await expect(belowText).not.toBeInViewport();
  await expect(button(page, 'Criar ocorrência')).toBeVisible();
  // The wheel scrolls whatever is under the mouse, so the mouse must be over the card first.
  await shown.hover();
  // Scrolls in small steps until the button below the text appears. The short timeouts make the
  // steps follow each other quickly.
  await expect(async () => {
    await page.mouse.wheel(0, 50);
    await expect(belowText).toBeInViewport({ timeout: 50 });
  }).toPass({ intervals: [50] });
  await expect(button(page, 'Criar ocorrência')).toBeHidden();
  await expect(async () => {
    // A little scrolling upwards is enough to bring the button back; the user need not return to
    // the top.
    await page.mouse.wheel(0, -50);
    await expect(button(page, 'Criar ocorrência')).toBeVisible({ timeout: 50 });
  }).toPass({ intervals: [50] });
});
