/*
 * Attaches files to forms and checks which of them are uploaded, shown, opened and finally sent.
 * Uploading is separate from sending: a file goes to the upload path as soon as it is attached,
 * and the form later sends the list of its files as pictures. The tests therefore hold, fail or
 * cancel uploads at chosen moments and then look at the occurrences that were posted. The last
 * test does the same with the documents of a unit, where the page changes before the upload ends.
 */
import { type App, expect, test } from './app';
import { attach, expectAccessible, field, hold, readAlert, section, sent, tap, title } from './steps';

const UPLOAD = 'condos/:condo/files/upload';
const photo = 'src/assets/img/no-image.png';
const document = { name: 'Ata.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };

/** Opens a form with attachments, and fills in all its other fields. */
async function openForm(app: App) {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'private.occurrence' });
  await field(page, 'Título').fill('Lâmpada queimada');
  await field(page, 'Descrição').fill('No corredor do terceiro andar.');
  return page;
}

// With "refuse" the server answers with an error, with "lost" the request gets no usable answer.
// Both must end in the same message and the same state of the form.
for (const how of ['refuse', 'lost'] as const) {
  test(`a form is not sent when one of its uploads fails (${how}), and keeps the other files`, async ({
    app,
    server,
  }) => {
    const page = await openForm(app);
    await attach(page, photo);
    await expect(page.getByRole('button', { name: 'Remover no-image.png' })).toBeVisible();

    // The browser repeats a lost request by itself.
    const repair = server.fail({ method: 'POST', path: UPLOAD, how, times: 20 });
    // Holding the upload makes sure that the form is submitted while the file is still on its way.
    // Without it the failure could be shown before the tap on the button.
    const release = await hold(page, /files\/upload/);
    await attach(page, photo);
    await tap(page, 'Criar');
    release();
    expect(await readAlert(page)).toContain('Falha ao enviar arquivo, tente novamente.');
    expect(sent(server, 'POST', /occurrences/)).toEqual([]);
    // One button is left: the file that failed is gone, and the one uploaded earlier stays.
    await expect(page.getByRole('button', { name: 'Remover no-image.png' })).toHaveCount(1);

    // Ends the failure explicitly, since the 20 allowed failures need not be used up by now.
    repair();
    await attach(page, photo);
    await expect(page.getByRole('button', { name: 'Remover no-image.png' })).toHaveCount(2);
    await tap(page, 'Criar');
    await expect.poll(() => sent(server, 'POST', /occurrences/)).toMatchObject([{ pictures: [{}, {}] }]);
  });
}

test('a form that waits for its only upload is sent when that is cancelled', async ({ app, server }) => {
  const page = await openForm(app);
  // The upload is never answered, so the form stays waiting. Cancelling must then send it without
  // a second tap on the button, and with an empty list of pictures.
  server.fail({ method: 'POST', path: UPLOAD, how: 'silent' });
  await attach(page, photo);
  await tap(page, 'Criar');
  await expect(page.getByRole('progressbar', { name: 'Enviando no-image.png' })).toBeVisible();
  expect(sent(server, 'POST', /occurrences/)).toEqual([]);
  await tap(page, 'Cancelar envio de no-image.png');
  await expect.poll(() => sent(server, 'POST', /occurrences/)).toMatchObject([{ pictures: [] }]);
});

test('only pictures from the gallery are made smaller, and the viewer shows the pictures only', async ({
  app,
}) => {
  const page = await openForm(app);
  // The picture is drawn in the browser, 3000 by 4000 pixels, and handed to the test as a plain
  // list of numbers, from which the file's buffer is built.
  const large = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(3000, 4000);
    canvas.getContext('2d')!.fillRect(0, 0, 3000, 2000);
    return [...new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer())];
  });
  const picture = { name: 'x.png', mimeType: 'image/png', buffer: Buffer.from(large) };
  await attach(page, picture, 'Foto da câmera');
  // Files are listed in the order in which they were uploaded.
  const taken = page.getByRole('button', { name: /^Abrir 20.*\.jpeg$/ });
  await expect(taken).toBeVisible();
  // The document is attached between the two pictures. The viewer must skip it and count "1 / 2"
  // and "2 / 2", not three files.
  await attach(page, document);
  await attach(page, picture);
  await expect(page.getByRole('button', { name: 'Abrir x.jpg' })).toBeVisible();

  await taken.click();
  await expect(page.getByRole('dialog', { name: 'Imagens' })).toBeVisible();
  const viewer = page.locator('photo-viewer-page');
  await expect(viewer).toContainText('1 / 2');
  await expect(viewer.getByRole('img', { name: 'Imagem 1' })).toHaveJSProperty('naturalWidth', 3000);
  await expectAccessible(page);
  await page.keyboard.press('ArrowRight');
  await expect(viewer).toContainText('2 / 2');
  // Both pictures came from the same bytes. The camera's keeps its width of 3000, and the one from
  // the gallery is reduced to 900 and renamed from x.png to x.jpg.
  await expect(viewer.getByRole('img', { name: 'Imagem 2' })).toHaveJSProperty('naturalWidth', 900);
});

test('videos and audio open in the player, documents are links, and removed files are not sent', async ({
  app,
  server,
}) => {
  const page = await openForm(app);
  const player = page.locator('page-media-player');
  // Empty files are enough, because the name and type decide how a file is opened. The video can't
  // be played, which also brings up the player's message.
  const empty = Buffer.from('');
  await attach(page, photo);
  await attach(page, document);
  await attach(page, { name: 'portão.mp4', mimeType: 'video/mp4', buffer: empty }, 'Vídeo da camera');

  const video = page.getByRole('button', { name: 'Abrir portão.mp4' });
  await expect(video.locator('ion-icon')).toBeVisible();
  await expect(video.locator('img')).toHaveCount(0);
  await video.click();
  await expect(page.locator('video')).toHaveAttribute('src', /\.mp4$/);
  await expect(page.getByText('Arquivo de mídia não encontrado e/ou suportado.')).toBeVisible();
  await expectAccessible(page);
  await tap(player, 'Voltar');

  await attach(page, { name: 'barulho.mp3', mimeType: 'audio/mpeg', buffer: empty });
  await tap(page, 'Abrir barulho.mp3');
  await expect(page.locator('audio')).toHaveAttribute('src', /\.mp3$/);
  await expect(player.locator('main')).toContainText('barulho.mp3');
  await tap(player, 'Voltar');

  await tap(page, 'Remover barulho.mp3');
  await expect(page.getByRole('link', { name: 'Ata.pdf' })).toHaveAttribute('href', /^http.*\.pdf$/);
  await tap(page, 'Remover Ata.pdf');
  await tap(page, 'Criar');
  // Four files were attached and two removed, so the photo and the video are left.
  await expect.poll(() => sent(server, 'POST', /occurrences/)).toMatchObject([{ pictures: [{}, {}] }]);
});

test('a document is listed only in the unit that it was added to', async ({ app }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residences' });
  await tap(page, '101B');
  const documents = section(page, 'Documentos:');
  // The document is already listed under its new name while its upload is held, which leaves time
  // to change to the other unit.
  const release = await hold(page, /files\/upload/);
  await tap(documents, 'Adicionar');
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Do arquivo');
  await (await chooser).setFiles(photo);
  await field(page, 'Digite aqui').fill('Contrato');
  await readAlert(page, 'Confirmar');
  await expect(documents).toContainText('Contrato');

  await tap(page, 'Voltar');
  await tap(page, '101A');
  await expect(title(page)).toHaveText('101A');
  await expect(documents).toHaveText(/não possui documentos$/);
  // The wait is set up before the upload is released, or the response could pass unnoticed. The
  // list of 101A is then checked a second time, when the document of 101B has really been added.
  const added = page.waitForResponse(/residences\/\w+\/documents/);
  release();
  await added;
  await expect(documents).toHaveText(/não possui documentos$/);
});
