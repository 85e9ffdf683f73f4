/*
 * Follows the description of a notice from the editor to the request, and from the stored HTML
 * back to the list. Some tests type into the form and compare the request body that the mock
 * server received. Others put HTML straight into the server's data, open the list, and save it
 * again through the editor to see what changes in the markup or in the display. The failures that
 * a test arranges must be set up before the tap that sends the request, and the server's rows are
 * live objects that show later changes.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { card, field, readAlert, sent, tap } from './steps';

const photo = 'src/assets/img/no-image.png';

const text = (page: Page) => field(page, 'Descrição');
const sentNotices = (server: MockServer) => sent(server, 'POST', /occurrences/);

/** Uses the paperclip of the editor's toolbar. */
async function attach(page: Page, file: Parameters<typeof page.setInputFiles>[1]) {
  await tap(page, 'Anexar arquivo');
  // Listens from here because "Do arquivo" is what opens the chooser; the tap before it just shows
  // the choices.
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Do arquivo');
  await (await chooser).setFiles(file);
}

/** Stores a notice that was written in another app, and shows it in the list. */
async function showNotice(server: MockServer, open: () => Promise<Page>, descriptionHtml: string) {
  // Borrows the condominium and the author of a stored notice, so that the new row refers to
  // existing ones. It needs at least one notice in the server's data.
  const { condo, createdBy } = server.data.occurrences.find(({ type }) => type === 'ADVICE')!;
  server.add('occurrences', { type: 'ADVICE', condo, createdBy, title: 'De outro editor', descriptionHtml });
  // The page is opened by a callback because the row has to be stored first; then the first load
  // of the list already contains it.
  const page = await open();
  const notice = card(page, 'De outro editor');
  await expect(notice).toBeVisible();
  return notice;
}

async function edit(notice: Locator) {
  await notice.getByRole('button', { name: 'Opções' }).click();
  await tap(notice.page(), 'Editar');
  // Waits until the form holds the stored title. Typing before that could be overwritten when the
  // notice arrives.
  await expect(field(notice.page(), 'Título')).toHaveValue('De outro editor');
}

/** Describes how each text, picture and player is displayed: its colour, size, alignment and so on. */
const describeDisplay = (notice: Locator) =>
  notice.locator('formatted-text').evaluate(root => {
    // Yields one string for each piece of text. An array inside it is joined with commas and a
    // missing value becomes empty, so "tudo" in the right-aligned paragraph below ends in `700 |
    // normal | right | underline,line-through |  |  | `.
    const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    const pieces = [];
    while (walker.nextNode()) {
      const piece = walker.currentNode.textContent!.trim();
      // Skips the white space between tags, so a different indentation of the markup makes no
      // difference to the result.
      if (!piece) continue;
      const element = walker.currentNode.parentElement!;
      const ancestors: CSSStyleDeclaration[] = [];
      // Collects from the nearest element outwards and stops before the root. Text directly under
      // the root gets an empty list.
      for (let parent = element; parent !== root; parent = parent.parentElement!)
        ancestors.push(getComputedStyle(parent));
      const { color, fontSize, fontWeight, fontStyle, textAlign } = getComputedStyle(element);
      // A text decoration is not inherited: the line of an outer element is drawn through its
      // inner text, whose own computed value remains "none". So the ancestors must be searched,
      // while the colour and the font can be read from the element itself.
      const lines = ['underline', 'line-through'].filter(line =>
        ancestors.some(style => style.textDecorationLine.includes(line)),
      );
      // The background is not inherited either. The list runs from the inside out, so this finds
      // the nearest one that is not transparent, or undefined.
      const background = ancestors
        .map(style => style.backgroundColor)
        .find(color => color !== 'rgba(0, 0, 0, 0)');
      const link = element.closest('a')?.href;
      const cell = element.closest('td')?.cellIndex;
      const styles = [color, fontSize, fontWeight, fontStyle, textAlign, lines, background, link, cell];
      pieces.push([piece, ...styles].join(' | '));
    }
    // Pictures and players come after all the text pieces, so their place among the text is not
    // part of the comparison. A `source` has no box of its own, so it gets "true" instead of a
    // width.
    for (const media of root.querySelectorAll<HTMLElement>('img, video, audio, source, hr')) {
      const { tagName, offsetWidth } = media;
      pieces.push([tagName, media.getAttribute('src'), tagName === 'SOURCE' || offsetWidth].join(' | '));
    }
    return pieces;
  });

test('the management writes a notice with formatting and a picture', async ({ app, server }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'advice.occurrence' });
  // Two letters count as a missing title, so the message about the title appears although the
  // field is not empty.
  await field(page, 'Título').fill('Oi');
  await tap(page, 'Criar');
  await expect(page.getByText('* Título é obrigatório')).toBeVisible();
  await expect(page.getByText('* Descrição é obrigatória')).toBeVisible();
  expect(sentNotices(server)).toEqual([]);

  await field(page, 'Título').fill('Festa junina');
  await text(page).click();
  await page.keyboard.type('Sábado, ');
  // Switches bold on at the caret, without a selection, and off again before the full stop. That
  // is why the expected HTML has the stop behind `</b>`.
  await tap(page, 'Negrito');
  await page.keyboard.type('às 18h');
  await expect(page.getByRole('button', { name: 'Negrito' })).toHaveAttribute('aria-pressed', 'true');
  await tap(page, 'Negrito');
  await page.keyboard.type('.');
  await page.keyboard.press('Enter');
  // The angle brackets and the ampersand are typed as text: the plain description must keep them
  // as they are, and the HTML must escape them.
  await page.keyboard.type('Tragam um prato <salgado> & bebidas.');
  // Sent while the picture is still on its way.
  server.fail({ method: 'POST', path: 'condos/:condo/files/upload', how: 'late', after: 700 });
  await attach(page, photo);
  // Refuses the first attempt only. The second tap must send the same draft again, with the
  // formatting and the picture that has been uploaded meanwhile.
  server.fail({ method: 'POST', path: 'condos/:condo/occurrences', how: 'refuse' });
  await tap(page, 'Criar');
  expect(await readAlert(page)).toContain('Não foi possível criar este aviso.\nTente novamente.');
  await tap(page, 'Criar');
  await expect(page.getByText('Aviso criado com sucesso')).toBeVisible();
  const picture = server.data.files.at(-1)!;
  // Paragraphs are separated by an empty line in the plain text. The pattern has no end anchor, so
  // it checks the HTML up to the picture's id, which must be the same one as in `pictures`.
  await expect
    .poll(() => sentNotices(server).at(-1))
    .toEqual({
      type: 'ADVICE',
      title: 'Festa junina',
      description: 'Sábado, às 18h.\n\nTragam um prato <salgado> & bebidas.',
      descriptionHtml: expect.stringMatching(
        `^<p>Sábado, <b>às 18h</b>.</p><p>Tragam um prato &lt;salgado&gt; &amp; bebidas.</p><p><a id="${picture._id}"`,
      ),
      pictures: [picture._id],
    });
});

test('a notice goes to the condominium that it was begun in, even if a tapped push notification changes to another one', async ({
  app,
  server,
}) => {
  // Takes for granted that the first condominium is the one that the user starts in.
  const [here, elsewhere] = server.data.condos.map(({ _id }) => _id);
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'advice.occurrence' });
  await field(page, 'Título').fill('Portão em obras');
  await text(page).fill('Usem a entrada dos fundos.');
  // Imitates the event of a tapped notification. The id is passed as an argument because the
  // function runs in the browser, where the variables of the test do not exist.
  await page.evaluate(condo => {
    const detail = { data: { type: 'OCCURRENCE-NEW', condo }, tapped: true };
    dispatchEvent(new CustomEvent('lotmira:push', { detail }));
  }, elsewhere);
  // The request and the vanished message show that the change is complete. If "Criar" were tapped
  // earlier, the notice could go to the first condominium simply because nothing had changed yet.
  await expect.poll(() => sent(server, 'PUT', new RegExp(`defaultCondo/${elsewhere}`))).toHaveLength(1);
  await expect(page.getByText('Alterando condomínio...')).toBeHidden();
  await tap(page, 'Criar');
  await expect(page.getByText('Aviso criado com sucesso')).toBeVisible();
  // The pattern covers the path from start to end, so a notice sent to the other condominium does
  // not count.
  expect(sent(server, 'POST', new RegExp(`^condos/${here}/occurrences$`))).toHaveLength(1);
});

test('a notice from another editor looks the same after a change', async ({ app, server }) => {
  // The markup mixes old attributes such as `bgcolor` and `align` with inline styles, and nests a
  // list, a linked picture and players, so that each has to survive the editor.
  const notice = await showNotice(
    server,
    () => app.open({ as: 'helena@lotmira.test', at: 'advices' }),
    `<center><font color="red" size="5" face="Arial">Atenção</font> <font color="1a5fb4">moradores</font></center>
     <p style="text-align: right"><span style="color: #b3261e; text-decoration: underline">Prazo</span>
       <span style="background-color: yellow; font-size: 22px">dia 5</span> <strong>sem</strong> <em>falta</em>
       <mark>marcado</mark> <big>maior</big> <strike>riscado</strike>
       <span style="font-weight: bold; text-decoration: underline line-through">tudo</span></p>
     <table border="1" width="200" align="center"><tr><td bgcolor="#eeeeee">Bloco A</td><td align="right">9h</td></tr></table>
     <ul><li>Um</li><li>Dois<ol><li>Três</li></ol></li></ul><hr>
     <p><a href="https://lotmira.test/a?b=1&c=2"><img src="/assets/img/no-image.png" width="150px"></a></p>
     <video width="120" height="90" controls><source src="https://lotmira.test/v.mp4" type="video/mp4"></video>
     <audio controls><source src="https://lotmira.test/a.mp3" type="audio/mp3"></audio><h2>Fim</h2>`,
  );
  const page = notice.page();
  const before = await describeDisplay(notice);
  const stored = server.data.occurrences.at(-1)!;
  // Keeps the string itself, because `stored` is the server's own row and changes with each save.
  const original = stored.descriptionHtml;

  // A text that was not edited is sent unchanged.
  await edit(notice);
  await tap(page, 'Salvar');
  await expect(notice).toBeVisible();
  expect(stored.descriptionHtml).toBe(original);

  await edit(notice);
  // "Fim" is the last text of the notice. A click may put the caret inside the word, so the End
  // key moves it behind before the exclamation mark is typed.
  await text(page).getByText('Fim').click();
  await page.keyboard.press('End');
  await page.keyboard.type('!');
  await tap(page, 'Salvar');
  await expect(notice.getByText('Fim!')).toBeAttached();
  expect(stored.descriptionHtml).not.toBe(original);
  // The saved HTML may be written differently, but each piece must look as before. Only the piece
  // that starts with "Fim" is adapted to the typed character.
  expect(await describeDisplay(notice)).toEqual(before.map(piece => piece.replace(/^Fim/, 'Fim!')));
});

test('scripts, links to scripts and frames in a notice do nothing, neither in the list nor in the editor', async ({
  app,
  server,
}) => {
  // Each way to run a script sets `hit` to a different number, so its value would tell which one
  // ran. The sixth sits inside an attribute and would run only if its value were inserted as
  // markup.
  const notice = await showNotice(
    server,
    () => app.open({ as: 'helena@lotmira.test', at: 'advices' }),
    `<p onclick="top.hit = 1">Texto</p><script>top.hit = 2</script><img src="x" onerror="top.hit = 3">
     <iframe src="https://lotmira.test"></iframe><svg onload="top.hit = 4"></svg><form><input></form>
     <a href="javascript:top.hit = 5">Link</a><img data-player="<img src=x onerror='top.hit = 6'>">`,
  );
  const page = notice.page();
  // These clicks would run the handler of the paragraph and the script in the link, if they were
  // still there.
  await notice.getByText('Texto').click();
  await notice.getByText('Link').click();
  await edit(notice);
  await text(page).getByText('Texto').click();
  // The text has to be edited, because an unedited one is sent back unchanged and its scripts
  // would then still be in the stored HTML.
  await page.keyboard.type('Novo');
  await tap(page, 'Salvar');
  await expect(notice).toContainText('Novo');
  // Asks whether the property exists at all, so an assignment of whatever value is noticed.
  expect(await page.evaluate(() => 'hit' in window)).toBe(false);
  await expect
    .poll(() => server.data.occurrences.at(-1)!.descriptionHtml)
    .not.toMatch(/hit|iframe|script|svg|form/);
});

test('each attached file shows in the text by its type, and disappears from it when it is removed', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'advice.occurrence' });
  await field(page, 'Título').fill('Assembleia');
  const files = [
    ['foto.png', 'image/png'],
    ['vídeo.mp4', 'video/mp4'],
    ['som.mp3', 'audio/mpeg'],
    ['Ata <u>final</u> & "pauta".pdf', 'application/pdf'],
  ];
  // Attaches one file at a time and waits for its remove button, which carries the file's name.
  // The last name contains markup and quotes to test the escaping.
  for (const [name, mimeType] of files) {
    await attach(page, { name, mimeType, buffer: Buffer.from('') });
    await expect(page.getByRole('button', { name: `Remover ${name}` })).toBeVisible();
  }
  await tap(page, 'Remover som.mp3');
  await tap(page, 'Criar');
  await expect.poll(() => sentNotices(server)).toHaveLength(1);
  const [{ descriptionHtml, pictures }] = sentNotices(server) as Record<string, string>[];
  // Captures the tag and the id of each element whose first attribute is an id. Without the sound,
  // the picture, the video and the document remain, so the tags must be a, video, a, with the ids
  // of `pictures[0]` to `pictures[2]` in that order.
  const found = [...descriptionHtml.matchAll(/<(\w+) id="(\w+)"/g)];
  expect(found.map(([, tag, id]) => [tag, id])).toEqual(
    ['a', 'video', 'a'].map((tag, index) => [tag, pictures[index]]),
  );
  expect(descriptionHtml).toContain('Ata &lt;u&gt;final&lt;/u&gt; &amp; "pauta".pdf');
});

test('the tools keep the selection and show its formatting; the back button first ends the full screen', async ({
  app,
}) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'advice.occurrence' });
  // Finds the button only while it is pressed, so a count of 0 means that the tool is off, not
  // that its button is gone.
  const isOn = (name: string) => page.getByRole('button', { name, exact: true, pressed: true });
  await text(page).click();
  await page.keyboard.type('Elevador parado');
  await tap(page, 'Tela cheia');
  await expect(isOn('Tela cheia')).toBeVisible();
  expect((await page.getByRole('toolbar').boundingBox())!.y).toBeLessThan(2);
  // Selects the last word, "parado". It is not selected again below, so each tool has to leave the
  // selection in place for the next one.
  await page.keyboard.press('Control+Shift+ArrowLeft');
  for (const tool of ['Itálico', 'Centralizar']) {
    await tap(page, tool);
    await expect(isOn(tool)).toBeVisible();
  }
  await tap(page, 'Cor do texto');
  await tap(page, 'Vermelho');
  await expect(isOn('Vermelho')).toBeVisible();
  await tap(page, 'Tamanho da fonte');
  await tap(page, 'Grande');
  // Looked up again at each use: it finds the innermost element with this word, whatever elements
  // the tools have put around it or removed since.
  const word = text(page).getByText('parado');
  await expect(word).toHaveCSS('color', 'rgb(179, 38, 30)');
  await expect(word).toHaveCSS('font-size', '26px');
  await expect(word).toHaveCSS('font-style', 'italic');
  await tap(page, 'Link');
  await page.getByRole('alertdialog').getByRole('textbox').fill('lotmira.test/obras');
  await tap(page, 'Ok');
  await expect(text(page).getByRole('link', { name: 'parado' })).toHaveAttribute(
    'href',
    'https://lotmira.test/obras',
  );

  // Collapses the selection to its start, where the plain text ends, so italic goes off. The End
  // key then puts the caret behind the italic word, and it comes on again.
  await page.keyboard.press('ArrowLeft');
  await expect(isOn('Itálico')).toHaveCount(0);
  await page.keyboard.press('End');
  await expect(isOn('Itálico')).toBeVisible();
  await page.keyboard.press('Control+a');
  await tap(page, 'Remover formatação');
  await expect(word).toHaveCSS('font-style', 'normal');
  await expect(word).toHaveCSS('font-size', '16px');
  await tap(page, 'Desfazer');
  await expect(word).toHaveCSS('font-style', 'italic');

  // Going back must leave the full screen but not the page, so the text that was written is still
  // there.
  await page.goBack();
  await expect(isOn('Tela cheia')).toHaveCount(0);
  await expect(text(page)).toHaveText('Elevador parado');
});

test('rows and columns of a table are added and removed, and the backspace key merges no cells', async ({
  app,
}) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'advice.occurrence' });
  await text(page).click();
  await tap(page, 'Tabela');
  // The table starts with 2 by 2 cells. One more column and row make 9, removing one of each
  // leaves 4, and undoing the last removal brings back a row of two, which makes 6.
  await tap(page, 'Inserir tabela');
  await page.keyboard.type('Bloco A');
  await tap(page, 'Inserir coluna');
  await tap(page, 'Inserir linha');
  const cells = text(page).getByRole('cell');
  await expect(cells).toHaveCount(9);
  await cells.nth(1).click();
  await page.keyboard.press('Backspace');
  await expect(cells).toHaveCount(9);
  await tap(page, 'Remover coluna');
  await tap(page, 'Remover linha');
  await expect(cells).toHaveCount(4);
  await tap(page, 'Desfazer');
  await expect(cells).toHaveCount(6);
  // Puts the caret back into a cell, since the table tools act on the table that holds the caret.
  await text(page).getByText('Bloco A').click();
  await tap(page, 'Remover tabela');
  await expect(cells).toHaveCount(0);
});

test('on an iPhone a notice is plain text, and keeps its line breaks', async ({ app, page, server }) => {
  // Must be registered before the app is opened, because it runs ahead of the page's own scripts,
  // and they may read the platform as they start.
  await page.addInitScript(() => Object.defineProperty(navigator, 'platform', { value: 'iPhone' }));
  await app.open({ as: 'helena@lotmira.test' });
  await page.getByRole('button', { name: 'Criar aviso' }).click();
  await field(page, 'Título').fill('Sem água');
  await text(page).fill('Amanhã:\n9h às 11h');
  const chooser = page.waitForEvent('filechooser');
  // Here the button opens the chooser at once, without the choice "Do arquivo" that the toolbar
  // offers.
  await tap(page, 'Adicione um arquivo');
  await (await chooser).setFiles(photo);
  await tap(page, 'Criar');
  await expect
    .poll(() => sentNotices(server))
    .toMatchObject([
      { description: 'Amanhã:\n9h às 11h', descriptionHtml: 'Amanhã:\n9h às 11h', pictures: [{}] },
    ]);
  await page.getByRole('button', { name: 'Avisos' }).first().click();
  const shown = card(page, 'Sem água').locator('formatted-text');
  await expect(shown).toBeVisible();
  // `innerText` follows the layout: a line break that the styles collapse would be read as a
  // space, so this proves that two lines are shown.
  expect(await shown.innerText()).toBe('Amanhã:\n9h às 11h');
});
