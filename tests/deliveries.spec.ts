/*
 * Plays parcels through from registration at the gate to the hand-over, in a browser that talks to
 * a mock server. A test puts records into `server`, signs in with `app.open`, works the page by
 * its visible labels, and then checks the cards, the records in `server.data` or the requests that
 * the server has noted. `server.fail` is set ahead of the step that should meet the refusal, and
 * that step is then repeated to show that it can still succeed. Where two people take part, each
 * has a page of their own against the same server.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { installCamera } from './camera';
import { addGateOccurrence, addNotification, OCCURRENCES, pickUnits, pushNotification } from './gate-steps';
import { sign } from './signature';
import {
  attach,
  card,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  section,
  sent,
  tap,
  unitNamed,
} from './steps';

/**
 * Spread into the options of `app.open`. Tests replace one half where they need another person or
 * start page, as `{ ...GATE, at: 'deliveries-tracking' }` does.
 */
const GATE = { as: 'severino@lotmira.test', at: 'gate.delivery' };
const JULIA = 'julia@lotmira.test';
/**
 * Resolved against the folder that the tests are started from, because `setFiles` takes relative
 * paths from the working directory.
 */
const photo = 'src/assets/img/no-image.png';

/**
 * Matching the end of the path leaves out requests for a single parcel or for its history. Tests
 * read the latest query from the end of the list.
 */
const lists = ({ requests }: MockServer) =>
  requests.filter(({ method, path }) => method === 'GET' && path.endsWith('/occurrences'));

/**
 * Needs the form of a parcel to be open. The name is matched as a part of the label, so a search
 * may leave several radios, and the first is taken. The form and the picker both have a
 * 'Selecionar' button, which is why each tap is limited to its own part, and why the picker must
 * be gone before the caller goes on.
 */
async function chooseRecipient(page: Page, name: string) {
  await tap(page.locator('page-section', { hasText: 'Destinatário' }), 'Selecionar');
  const picker = page.locator('modal-resident-picker');
  await picker.getByRole('searchbox').fill(name);
  await picker.getByRole('radio', { name }).first().click();
  await tap(picker, 'Selecionar');
  await expect(picker).toBeHidden();
}

test('a parcel is registered with a photo and a scanned code, seen by the resident and handed over by signature', async ({
  app,
  page,
  server,
  browser,
}) => {
  // Triples the time limit, since this test drives two pages, a scan and two uploads that are held
  // back.
  test.slow();
  const camera = await installCamera(page);
  await app.open(GATE);
  await expect(card(page, 'Caixa grande')).toBeVisible();
  await tap(page, 'Nova encomenda');
  await expect(field(page, 'Descrição*')).toHaveValue(
    'Chegou encomenda para sua(seu) unidade, compareça a portaria para retirá-la.',
  );
  // Without a recipient this tap may only bring up the message. That it sends nothing is proven
  // further down, where exactly one POST is expected.
  await tap(page, 'Criar');
  await expect(page.getByText('* Selecione uma residência')).toBeVisible();
  await chooseRecipient(page, 'Júlia Ferraz');
  // Shown in lower case on purpose: the form has to list and send it as AB123456789BR.
  await camera.showBarcode('ab123456789br');
  await tap(page, 'Ler código de barras');
  await expect(page.getByText('1 - AB123456789BR')).toBeVisible();
  await field(page, 'Adicione uma palavra chave.').fill('Caixa azul');
  await field(page, 'Adicione uma palavra chave.').press('Enter');
  // Neither this keyword nor the tracking code below is confirmed with Enter. Both must still be
  // sent, so the form has to take over what is left in its inputs: 'pesada' as the second tag, and
  // 'xy9' as XY9.
  await field(page, 'Adicione uma palavra chave.').fill('pesada');
  await field(page, 'Adicione um código de rastreio').fill('xy9');
  await expectAccessible(page);
  // Holds the upload until `release` is called. 'Criar' is tapped in between, so the request can
  // name the stored picture only if the form waits for the upload to end.
  const release = await hold(page, /files\/upload/);
  await attach(page, photo, 'Do arquivo', 'Adicione fotos');
  await expect(page.getByRole('progressbar', { name: /^Enviando/ })).toBeInViewport();
  await tap(page, 'Criar');
  release();

  const parcel = card(page, 'AB123456789BR');
  await expect(parcel).toContainText(/Enviado para: 204C\s*Destinatário: Júlia Ferraz/);
  await expect(parcel).toContainText(/Protocolo: \d{7}/);
  // Compares the whole list, so a second POST or an additional field with a value would fail as
  // well. The picture is the file stored last, which is the one uploaded above.
  expect(sent(server, 'POST', /occurrences$/)).toEqual([
    {
      title: 'Recebimento de encomenda',
      description: expect.stringContaining('Chegou encomenda'),
      viewers: { residences: [unitNamed(server, '204C')._id] },
      type: 'GATE',
      pictures: [server.data.files.at(-1)!._id],
      subType: 'DELIVERY',
      trackingNumbers: ['AB123456789BR', 'XY9'],
      destUser: personOf(server, 'julia')._id,
      destDependent: null,
      tags: ['Caixa azul', 'pesada'],
    },
  ]);

  const phone = await app.open({ as: JULIA, on: await browser.newPage() });
  await phone.getByRole('button', { name: /^\d+ Encomendas/ }).click();
  // A locator is looked up anew at each use, so `hers` still finds the card after the list has
  // been filtered below.
  const hers = card(phone, 'AB123456789BR');
  await expect(hers).toContainText('NOVA');
  await expect(hers.locator('file-strip img')).toBeVisible();

  // The first 'Confirmar' comes with an empty form and must name both things that are missing. A
  // name of two letters, 'Jú', is then still refused, while 'Júlia' passes.
  await tap(parcel, 'Encerrar');
  await tap(page, 'Confirmar');
  await expect(page.getByText('* Retirado por é obrigatório')).toBeVisible();
  await expect(page.getByText('* Necessário colher assinatura do condômino')).toBeVisible();
  await field(page, 'Retirado por:').fill('Jú');
  await expect(page.getByText('* Nome muito curto')).toBeVisible();
  await expectAccessible(page);
  await field(page, 'Retirado por:').fill('Júlia');
  // As with the photo, 'Confirmar' is tapped while the signature is still being uploaded. Once
  // `store` lets the upload through, the closing request is sent and meets the refusal set below.
  // The second tap has to succeed without a new signature.
  const store = await hold(page, /files\/upload/);
  await tap(page, 'Assinar');
  await sign(page);
  await tap(page, 'Salvar');
  // Almost the whole section must be on the screen, so the form has to scroll to the signature
  // after it is saved.
  await expect(section(page, 'Assinatura:')).toBeInViewport({ ratio: 0.99 });
  server.fail({ method: 'PUT', path: `${OCCURRENCES}/:id`, how: 'refuse' });
  await tap(page, 'Confirmar');
  store();
  await expect(page.getByText('Não foi possível sincronizar com o servidor')).toBeVisible();
  await tap(page, 'Confirmar');
  await expect(parcel).toBeHidden();
  // Takes the last PUT, which is the repeated one and not the refused one.
  expect(sent(server, 'PUT', /occurrences\//).at(-1)).toEqual({
    status: 'CLOSED',
    signature: server.data.files.at(-1)!._id,
    receivedBy: 'Júlia',
    subTypeAttachments: [],
    closingDetails: 'A encomenda foi retirada.',
  });

  // The parcel is closed by now, so the resident ticks 'Fechada' to have it listed.
  await tap(phone, 'Filtros');
  await phone.getByRole('checkbox', { name: 'Fechada' }).click();
  await tap(phone, 'Filtrar');
  await tap(hers, 'DETALHES');
  const details = phone.locator('close-delivery-page');
  await expect(details).toContainText('Retirado por: Júlia');
  await expect(details.getByAltText('Assinatura')).toBeVisible();
  await expectAccessible(phone);
  // The details are read-only for the resident. This comes after the name and the signature have
  // appeared, because a count of zero would also hold while the page is still empty.
  await expect(details.getByRole('button', { name: /Confirmar|Assinar/ })).toHaveCount(0);
});

test("the resident picks a parcel up by reading the code on the gate's screen", async ({
  app,
  page,
  server,
  browser,
}) => {
  test.slow();
  // Without a fourth argument the parcel belongs to unit 204C, as the heading below shows, and so
  // reaches Júlia. The returned object is the server's own record, so its `status` can be read
  // again after the pick-up.
  const parcel = addGateOccurrence(server, 'Bicicleta');
  await app.open(GATE);
  await tap(card(page, 'Bicicleta'), 'QR Code');
  await expect(page.getByRole('heading', { name: 'Unidade(s): 204C' })).toBeVisible();
  await expectAccessible(page);
  // The picture is taken from the gate's page and held before the phone's camera, so the test
  // covers both the drawing of the code and the reading of it.
  const shown = (await page.locator('app-qrcode img').getAttribute('src'))!;

  const phone = await browser.newPage();
  const camera = await installCamera(phone);
  await app.open({ as: JULIA, at: 'deliveries', on: phone });
  await expect(card(phone, 'Bicicleta')).toBeVisible();
  await camera.showPicture(shown);
  // The barcode decoder is downloaded and started only now, which may take long on a busy machine.
  await Promise.all([phone.waitForRequest(/close\/qrcode$/), tap(phone, 'Ler QR Code')]);
  await expect(phone.getByText('Encomenda retirada com sucesso')).toBeVisible();
  // This other parcel proves that the list has been drawn, without which the absence of
  // 'Bicicleta' would mean nothing. The gate's list is checked in the same way below.
  await expect(card(phone, 'QB482910337BR')).toBeVisible();
  await expect(card(phone, 'Bicicleta')).toBeHidden();
  expect(parcel.status).toBe('CLOSED');

  // The gate's page took no part in the pick-up. Closing the code has to bring its list up to
  // date.
  await tap(page, 'Fechar');
  await expect(card(page, 'QB482910337BR')).toBeVisible();
  await expect(card(page, 'Bicicleta')).toBeHidden();
});

test('an edited parcel changes only when it is saved, and a failed save keeps what was typed', async ({
  app,
  page,
  server,
}) => {
  const child = server.data.dependents[0]!;
  const units = ['101A', '102A'].map(name => unitNamed(server, name)._id);
  const parcel = addGateOccurrence(server, 'Patins', {
    tags: ['Rosa'],
    destDependent: child._id,
    viewers: { users: [], residences: units },
  });
  await app.open(GATE);
  // Opens the form and removes the tag, without saving. It can run a second time only if leaving
  // the form with 'Voltar' has dropped the first removal, as there would otherwise be no 'Rosa' to
  // remove.
  const edit = async () => {
    await tap(card(page, 'Patins'), 'Opções');
    await tap(page, 'Editar');
    await tap(page, 'Remover Rosa');
  };
  await edit();
  await tap(page, 'Voltar');
  await expect(card(page, 'Patins')).toContainText('Rosa');
  await expect(card(page, 'Patins')).toContainText(`${child['name']} (dependente)`);

  await edit();
  await expect(field(page, 'Descrição*')).toHaveValue('Chegou.');
  await tap(page, 'Limpar título');
  await expect(page.getByRole('button', { name: 'Salvar' })).toBeDisabled();
  await tap(page, 'Limpar descrição');
  await field(page, 'Título*').fill('Patins novos');
  // Enter submits the form as well, past the button. The empty description has to stop this way
  // too.
  await field(page, 'Título*').press('Enter');
  await expect(page.getByText('* Descrição é obrigatório')).toBeVisible();
  await field(page, 'Descrição*').fill('Chegou.');
  await tap(page.locator('addressed-units'), 'Selecionar');
  await pickUnits(page, '303B');
  // Refuses the next PUT. 'Salvar' is then tapped without typing anything again, so the request
  // that follows shows what the form has kept.
  server.fail({ method: 'PUT', path: `${OCCURRENCES}/:id`, how: 'refuse' });
  await field(page, 'Título*').press('Enter');
  expect(await readAlert(page)).toMatch(
    /Problema ao submeter\s+Não foi possível postar esta ocorrência.\nTente novamente./,
  );
  await tap(page, 'Salvar');
  // 303B takes the place of 101A, and 102A stays second. The card and the request below must agree
  // on this order.
  await expect(card(page, 'Patins novos')).toContainText('Enviado para: 303B, 102A');
  // The description is absent although it was cleared and typed again, because it ended up as
  // 'Chegou.', the value it had before. The emptied tags are sent as an empty list, since leaving
  // them out would not remove 'Rosa'.
  expect(sent(server, 'PUT', /occurrences\//).at(-1)).toEqual({
    _id: parcel._id,
    title: 'Patins novos',
    tags: [],
    viewers: { residences: ['303B', '102A'].map(name => unitNamed(server, name)._id) },
  });
});

test('choosing a dependent fills in the unit; closing the picker clears both', async ({
  app,
  page,
  server,
}) => {
  const child = server.data.dependents[0]!;
  await app.open({ ...GATE, at: 'gate.new.delivery' });
  await chooseRecipient(page, String(child['name']));
  await expect(page.getByRole('button', { name: 'Remover 101A' })).toBeVisible();
  // Opens the picker again with the dependent chosen. Closing it counts as choosing nobody, so the
  // unit that came with the dependent must go as well.
  await tap(page, 'Alterar');
  await tap(page, 'Fechar');
  await expect(page.locator('gate-new-delivery-page item-row')).toHaveCount(0);
});

test('the phone stores its own text for new parcels, and shows an error when it cannot', async ({
  app,
  page,
}) => {
  await app.open(GATE);
  const text = field(page, 'Descrição padrão para retirada*');
  // Opens a new parcel, compares the description it starts with, and goes back to the list. The
  // wait comes first, because the settings have to be closed before the list can be used. A string
  // must equal the whole text, while an expression may match a part.
  const startsWith = async (description: RegExp | string) => {
    await expect(text).toBeHidden();
    await tap(page, 'Nova encomenda');
    await expect(field(page, 'Descrição*')).toHaveValue(description);
    await tap(page, 'Voltar');
  };
  await tap(page, 'Configuração de encomendas');
  // Two characters, one fewer than the message demands. An empty text is different: it can be
  // saved, and brings back the standard description at the end of this test.
  await text.fill('Oi');
  await text.blur();
  await expect(page.getByText('* A descrição deve ter 3 caracteres ou mais.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Salvar' })).toBeDisabled();
  // The spaces at both ends must be gone when the text is used for a parcel.
  await text.fill('  Retire até as 20h. ');
  await expectAccessible(page);
  // Makes the next write to the browser's storage fail as if it were full. The replacement puts
  // the original back before it throws, so the second 'Salvar' succeeds. Any other write before
  // the tap would use up the failure.
  await page.evaluate(() => {
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = () => {
      Storage.prototype.setItem = setItem;
      throw new DOMException('Full', 'QuotaExceededError');
    };
  });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível salvar');
  await tap(page, 'Salvar');
  await startsWith('Retire até as 20h.');

  await tap(page, 'Configuração de encomendas');
  await tap(page, 'Limpar descrição');
  await tap(page, 'Salvar');
  await startsWith(/^Chegou encomenda/);
});

test('further pages keep the filter of the first, and list nothing twice', async ({ app, page, server }) => {
  // The full stop ends the number, so that 'nº 1.' is not also found in 'nº 12.'. Twelve parcels
  // are more than the ten that one page holds.
  for (let number = 1; number <= 12; number++) addGateOccurrence(server, `Caixa nº ${number}.`);
  server.fail({ method: 'GET', path: OCCURRENCES, how: 'refuse' });
  await app.open(GATE);
  await expect(page.getByText('Erro ao sincronizar com o servidor')).toBeVisible();
  // The message itself is what the user taps to load again. The refusal was for one request, so
  // this one succeeds.
  await page.getByText('Não foi possível obter os dados das encomendas').click();
  await expect(page.locator('delivery-card')).toHaveCount(10);

  // The filter is changed here but not applied until 'Filtrar' is tapped below. The next page,
  // loaded by scrolling in between, must still use the old one.
  await tap(page, 'Filtros');
  await page.getByRole('checkbox', { name: 'Fechada' }).click();
  await field(page, 'Residência:').click();
  await pickUnits(page, '204C');
  // A parcel added between two pages moves the others along. With the newest first, the tenth
  // becomes the eleventh, so page 1 begins with a card that is already shown. The count of one for
  // 'Caixa nº 3.' checks that it is not drawn again.
  addGateOccurrence(server, 'Chegou agora');
  await card(page, 'Caixa nº 3.').scrollIntoViewIfNeeded();
  await expect(page.getByText('Não há mais encomendas.')).toBeAttached();
  await expect(card(page, 'Caixa nº 3.')).toHaveCount(1);
  // The last two queries are the first page after the refusal and the one after it. Pages count
  // from 0, so they may differ in `$page` alone.
  const [first, next] = lists(server).slice(-2);
  expect(next!.query).toEqual({ ...first!.query, $page: '1' });

  await tap(page, 'Filtrar');
  await expect(card(page, 'Chegou agora')).toBeVisible();
  // Decoded because brackets are escaped in an address. The indexes are positions in the query, so
  // a condition added ahead of this one would change the expected text.
  expect(decodeURIComponent(lists(server).at(-1)!.search)).toContain('$and[3][$or][3][status]=CLOSED');
});

test('each card has its own unread marks, and only notifications about missing parcels are marked as read', async ({
  app,
  page,
  server,
}) => {
  const one = addGateOccurrence(server, 'Primeira');
  // Lives in 101A, so that the filter for 204C hides it later on. A parcel that is merely filtered
  // out must not be taken for a missing one.
  const other = addGateOccurrence(server, 'Segunda', {}, '101A');
  const gone = addGateOccurrence(server, 'Retirada', { status: 'CLOSED' });
  const news = addNotification(server, 'severino', one);
  const comment = addNotification(server, 'severino', one, 'COMMENT-NEW');
  // These must stay unread to the end: one belongs to a parcel that is still open, the other to an
  // entry of the gate that is no parcel.
  const untouched = [
    addNotification(server, 'severino', other),
    addNotification(server, 'severino', addGateOccurrence(server, 'Visita', { subType: 'ACCESS' })),
  ];
  // Its parcel is closed and therefore not in the list, where nobody could open it to clear the
  // mark. Loading the list has to mark it as read.
  const stale = addNotification(server, 'severino', gone);
  await app.open({ as: GATE.as });
  await page
    .getByRole('button', { name: /Encomendas/ })
    .filter({ hasText: /\d/ })
    .click();
  await expect.poll(() => stale.read).toBe(true);

  // Opening the messages clears the mark of the comment but not that of the parcel, so the card is
  // still 'NOVA' afterwards, now with one message.
  await tap(card(page, 'Primeira'), '0 mensagens');
  await field(page, 'Escreva uma mensagem...').fill('Está na portaria.');
  await tap(page, 'Enviar');
  await expect.poll(() => comment.read).toBe(true);
  await tap(page, 'Fechar');
  await expect(card(page, 'Primeira')).toContainText(/NOVA.*1 mensagens/s);

  const later = addNotification(server, 'severino', one, 'COMMENT-NEW');
  await pushNotification(page, later, one);
  await expect(card(page, 'Primeira').locator('count-button .new')).toBeVisible();
  // Opening the parcel itself clears both of its marks, the old one and the one just pushed.
  await page.getByRole('heading', { name: 'Primeira' }).click();
  await expect.poll(() => [news.read, later.read]).toEqual([true, true]);
  await expect(card(page, 'Primeira')).not.toContainText('NOVA');
  await expect(card(page, 'Segunda')).toContainText('NOVA');

  await tap(page, 'Filtros');
  await field(page, 'Residência:').click();
  await pickUnits(page, '204C');
  await tap(page, 'Filtrar');
  await expect(card(page, 'Segunda')).toBeHidden();
  await tap(page, 'Filtros');
  await tap(page, 'Limpar');
  await expect(card(page, 'Segunda')).toContainText('NOVA');
  // Checked last, after the list has been loaded, filtered and reset, since each of these steps
  // could have marked them by mistake.
  expect(untouched.map(({ read }) => read)).toEqual([false, false]);
});

test('a parcel that a colleague registers while the list is open is shown as new after another was picked up', async ({
  app,
  page,
  server,
}) => {
  for (const title of ['Caixa azul', 'Caixa verde']) addGateOccurrence(server, title);
  await app.open(GATE);
  await expect(card(page, 'Caixa azul')).toBeVisible();
  // Stores the parcel and its notification on the server, and then tells the open page about them.
  // The notification is returned so that the test can check that it stays unread.
  const register = async (title: string) => {
    const parcel = addGateOccurrence(server, title);
    const news = addNotification(server, 'severino', parcel);
    await pushNotification(page, news, parcel);
    return news;
  };

  const first = await register('Flores');
  await tap(card(page, 'Caixa azul'), 'Encerrar');
  await field(page, 'Retirado por:').fill('Júlia');
  await tap(page, 'Assinar');
  await sign(page);
  await tap(page, 'Salvar');
  await tap(page, 'Confirmar');
  await expect(card(page, 'Flores')).toContainText('NOVA');
  await expect(card(page, 'Caixa azul')).toHaveCount(0);

  const second = await register('Livros');
  await tap(card(page, 'Caixa verde'), 'QR Code');
  // Stands for a resident who scans the code: the record is changed directly, and the page learns
  // of it when the code is closed. The first round above closes its parcel through the form
  // instead.
  server.data.occurrences.find(({ title }) => title === 'Caixa verde')!.status = 'CLOSED';
  await tap(page, 'Fechar');
  await expect(card(page, 'Livros')).toContainText('NOVA');
  await expect(card(page, 'Caixa verde')).toHaveCount(0);
  expect([first.read, second.read]).toEqual([false, false]);
});

test('a janitor registers parcels and hands them over, also with a signed protocol, but does not edit them', async ({
  app,
  page,
  server,
}) => {
  const parcel = addGateOccurrence(server, 'Geladeira');
  // The card shows 'Severino Lima', so of several last names just the final one is used.
  personOf(server, 'severino').lastName = 'Barros Lima';
  await app.open({ ...GATE, as: 'adilson@lotmira.test' });
  await expect(page.getByRole('button', { name: 'Nova encomenda' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Configuração de encomendas|Severino/ })).toHaveCount(0);
  await expect(card(page, 'Geladeira')).toContainText('Severino Lima');
  await expect(card(page, 'Geladeira').getByRole('button', { name: 'Opções' })).toHaveCount(0);

  await tap(card(page, 'Geladeira'), 'Encerrar');
  await field(page, 'Retirado por:').fill('Ana');
  await tap(page, 'anexar');
  // The wait starts before the tap and is awaited after it, since the event could otherwise pass
  // unnoticed. The file takes the place of a drawn signature and is sent in the same field.
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Do arquivo');
  await (await chooser).setFiles(photo);
  await tap(page, 'Confirmar');
  await expect(card(page, 'Geladeira')).toBeHidden();
  expect(parcel).toMatchObject({ status: 'CLOSED', signature: server.data.files.at(-1)!._id });

  await tap(page, 'Nova encomenda');
  await tap(section(page, 'Enviar aviso para...'), 'Selecionar');
  await pickUnits(page, '204C');
  await tap(page, 'Criar');
  await expect(card(page, 'Recebimento de encomenda').first()).toContainText('Enviado para: 204C');

  await tap(page, 'Filtros');
  await field(page, 'Residência:').click();
  await pickUnits(page, '204C');
  // A janitor may not see who lives in a unit.
  const unitLists = server.requests.filter(({ path }) => /residences/.test(path));
  // One request for each of the two times that units were picked, for the new parcel and for the
  // filter. Any other request about units would make the list differ.
  expect(unitLists.map(({ path }) => path.split('/').at(-1))).toEqual(['identification', 'identification']);
});

test('an administrator without a unit has no parcels of his own, and requests none', async ({
  app,
  page,
  server,
}) => {
  await app.open({ as: 'rogerio@lotmira.test', at: 'deliveries' });
  await expect(page.getByText('Você ainda não recebeu encomendas')).toBeVisible();
  // Comes after the message is visible, because the list would also be empty before the page had
  // done anything.
  expect(lists(server)).toEqual([]);
});

test("a síndica sees her own parcels, with a locker's code and their tracking history", async ({
  app,
  page,
  server,
}) => {
  const otherData = { cliqueRetireId: '7', smartLockerQrCode: 'locker-7' };
  // The protocol joins the three numbers without filling them up with zeros: 2026, 3 and 9 give
  // 202639.
  addGateOccurrence(
    server,
    'No armário',
    { otherData, protocolYear: 2026, protocolMonth: 3, protocolSeq: 9 },
    '302A',
  );
  await app.open({ as: 'helena@lotmira.test', at: 'deliveries' });
  // An array demands exactly these two cards in this order, so parcels of other units must not
  // appear, whatever her role.
  await expect(page.locator('delivery-card')).toHaveText([
    /No armário.*Protocolo: 202639/s,
    /Enviado para: 302A/,
  ]);
  await expect(page.getByRole('img', { name: 'QR Code' })).toBeVisible();
  server.fail({ path: /history$/, how: 'refuse' });
  await tap(card(page, 'No armário'), 'Rastrear');
  await expect(page.getByText('Ocorreu um erro ao carregar os dados')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Histórico vazio')).toBeVisible();
});

test.describe('moving parcels by their codes', () => {
  const moves = (server: MockServer) => sent(server, 'POST', /history$/);
  // The text inside a parcel's code, written out by hand so that it can be shown to the camera or
  // typed in.
  const deliveryCode = ({ _id }: { _id: string }) => `{"_id":"${_id}","feature":"DELIVERY"}`;
  const STEP = '2 - Na sala de encomendas';

  // Reading stays locked until a step is chosen, since a code alone does not say where the parcel
  // goes.
  async function startScanning(page: Page) {
    await expect(page.getByRole('button', { name: 'Ler QR Code' })).toBeDisabled();
    await page.getByRole('radio', { name: STEP }).click();
    await tap(page, 'Ler QR Code');
  }

  test('fifty in a row are each moved once', async ({ app, page, server }) => {
    test.slow();
    const parcels = Array.from({ length: 50 }, (_, number) => addGateOccurrence(server, `Caixa ${number}`));
    const camera = await installCamera(page);
    await app.open({ ...GATE, at: 'deliveries-tracking' });
    await startScanning(page);
    // The next code is shown once the server has the move of the one before. The camera goes on
    // showing a code until then, so it can be read repeatedly. A second move would push the count
    // past `place + 1`, and the poll would fail. Asking every 50 ms keeps fifty rounds short.
    for (const [place, parcel] of parcels.entries()) {
      await camera.show(deliveryCode(parcel));
      await expect.poll(() => moves(server).length, { intervals: [50] }).toBe(place + 1);
    }
    await expect(
      page.getByText('Essa encomenda já foi processada. Por favor, utilize outro código.').first(),
    ).toBeVisible();
    expect(server.data.trackingEntries.slice(-50).map(({ delivery }) => delivery)).toEqual(
      parcels.map(({ _id }) => _id),
    );
    // Counted once more at the end, as a repeated move could arrive after its poll had passed.
    expect(moves(server)).toHaveLength(50);
    expect(moves(server)[0]).toEqual({
      condo: parcels[0]!.condo,
      residence: unitNamed(server, '204C')._id,
      sequence: server.data.trackingSteps[1]!._id,
      date: expect.stringMatching(/\.\d{3}Z$/),
      createdBy: personOf(server, 'severino')._id,
      obs: `${STEP} - Guardada na sala ao lado do salão de festas.`,
    });
  });

  test('a parcel that was not moved shows the reason, and the history lists those that were', async ({
    app,
    page,
    server,
  }) => {
    const parcel = addGateOccurrence(server, 'Sofá');
    await installCamera(page);
    await app.open({ ...GATE, at: 'deliveries-tracking' });
    await startScanning(page);
    // Types the code instead of showing it, so that each answer belongs to exactly one reading.
    const read = async (code: string, answer: string) => {
      await field(page, 'Data').fill(code);
      await tap(page, 'Enviar');
      await expect(page.getByText(answer)).toBeVisible();
    };
    await read('QB482910337BR', 'QR Code Inválido');
    await readAlert(page);
    server.fail({ method: 'GET', path: `${OCCURRENCES}/:id`, how: 'refuse' });
    await read(deliveryCode(parcel), 'Não foi possível transferir a encomenda.');
    expect(moves(server)).toEqual([]);
    await read(
      deliveryCode(addGateOccurrence(server, 'Já foi', { status: 'CLOSED' })),
      'Essa encomenda já foi entregue ao morador.',
    );
    // The same code was refused a moment ago and must work now, so a failed parcel may not be
    // remembered as done.
    await read(deliveryCode(parcel), `Encomenda transferida para a etapa '${STEP}'`);
    // After the scanner is opened anew, the answer comes from the step the parcel is in, and no
    // longer from the codes read before.
    await tap(page, 'Voltar');
    await tap(page, 'Ler QR Code');
    await read(deliveryCode(parcel), 'Essa encomenda já está nesta etapa.');

    // Unloads the app, so that it starts afresh at the gate's list and has to fetch the history.
    await page.goto('about:blank');
    await app.open(GATE);
    await tap(card(page, 'Sofá'), 'Rastrear');
    await expect(card(page, 'Na sala de encomendas')).toContainText('Registrado por Severino Lima em');
    await expectAccessible(page);
  });
});
