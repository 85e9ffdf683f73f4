/*
 * Plays the gatekeeper's work in the app: notices to units, visitors' accesses and the shared
 * notebook. The tests put records into the mock server, act on the page, and then compare both
 * what is shown and what was sent. Records returned by the server's add are live, so a test can
 * watch a field such as read change on them. Data needed by the first load is added before
 * app.open; data added later shows up after a push, a filter or a refresh. Replies are held or
 * refused to fix the order in which things happen.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { addGateOccurrence, addNotification, OCCURRENCES, pickUnits, pushNotification } from './gate-steps';
import { attach, card, expectAccessible, field, hold, personOf, select, sent, tap, unitNamed } from './steps';

/**
 * Named like the option of app.open, as is at in the groups below, so that both can be passed in
 * short form.
 */
const as = 'severino@lotmira.test';

test.describe('notices', () => {
  const at = 'gate.occurrence.list';
  const sheet = (page: Page) => page.locator('ion-action-sheet button');

  test('a notice starts from its preset, is edited, closed with a photo, and shows its closing', async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as, at });
    await tap(page, 'Novo aviso portaria');
    // Enter in the empty form submits it, which brings up the first missing choice.
    await field(page, 'Título*').press('Enter');
    await expect(page.getByText('* Tipo é obrigatório')).toBeVisible();
    await select(page, /Tipo/, 'Recebimento de encomenda');
    // This kind brings its own title, so the box is locked until another kind is chosen.
    await expect(field(page, 'Título*')).not.toBeEditable();
    await tap(page, 'Criar');
    await expect(page.getByText('* Selecione ao menos uma residência')).toBeVisible();
    await tap(page, 'Selecionar');
    await pickUnits(page, '101A', '204C');
    // Twelve characters, one short of the thirteen that a code needs.
    await field(page, 'Adicione um código de rastreio').fill('ab123456789b');
    await tap(page, 'Criar');
    await expect(page.getByText('* Insira exatamente 13 caracteres')).toBeVisible();
    await expectAccessible(page);

    // Changing the kind takes the preset title away, hence the disabled button, but keeps the
    // chosen units: they are in the request below without being picked again.
    await select(page, /Tipo/, 'Outros');
    await expect(page.getByRole('button', { name: 'Criar' })).toBeDisabled();
    await field(page, 'Título*').fill('Janela aberta');
    await field(page, 'Descrição*').fill('Vai chover.');
    await tap(page, 'Criar');
    // The locator is looked up anew at each use, so it also finds the card after the edit and
    // after the filter.
    const notice = card(page, 'Janela aberta');
    await expect(notice).toContainText('Enviado para: 101A, 204C');
    // The list has a single entry, which also proves that the earlier taps on "Criar" with errors
    // sent nothing. The incomplete tracking code isn't part of the request either.
    expect(sent(server, 'POST', /occurrences$/)).toEqual([
      {
        title: 'Janela aberta',
        description: 'Vai chover.',
        viewers: { residences: ['101A', '204C'].map(name => unitNamed(server, name)._id) },
        type: 'GATE',
        pictures: [],
        subType: 'OTHER',
      },
    ]);

    await tap(notice, 'Janela aberta');
    await tap(page, 'Editar');
    await tap(page, 'Remover 101A');
    await tap(page, 'Salvar');
    await expect(notice).toContainText('Enviado para: 204C');

    await tap(notice, 'Janela aberta');
    await tap(page, 'Fechar');
    // Two letters are refused with the same message as an empty box.
    await field(page, 'Detalhes').fill('Ok');
    await tap(page, 'Confirmar');
    await expect(page.getByText('* Detalhes é obrigatório')).toBeVisible();
    await expectAccessible(page);
    await field(page, 'Detalhes').fill('A moradora fechou.');
    // Keeps the upload unfinished while "Confirmar" is tapped. The closing has to wait for it,
    // because its request must carry the id of the stored file.
    const release = await hold(page, /files\/upload/);
    await attach(page, 'src/assets/img/no-image.png');
    await tap(page, 'Confirmar');
    release();
    await expect(page.locator('close-generic-page')).toBeHidden();
    await expect(notice).toBeHidden();
    // The edit before has sent a PUT too, so the last one is the closing.
    expect(sent(server, 'PUT', /occurrences\//).at(-1)).toEqual({
      status: 'CLOSED',
      closingDetails: 'A moradora fechou.',
      subTypeAttachments: [server.data.files.at(-1)!._id],
    });

    // A closed notice has left the list and comes back when the filter includes that status.
    await tap(page, 'Filtros');
    await page.getByRole('checkbox', { name: 'Fechada' }).click();
    await tap(page, 'Filtrar');
    await tap(notice, 'Janela aberta');
    await tap(page, 'Detalhes da ocorrência');
    await expect(page.getByText('A moradora fechou.')).toBeVisible();
    // The closing page now just shows the details: nothing can be confirmed, removed or attached
    // any more.
    await expect(page.getByRole('button', { name: /Confirmar|Remover|Anexos/ })).toHaveCount(0);
  });

  test("a parcel's notice includes a complete code that was typed but not added", async ({
    app,
    page,
    server,
  }) => {
    await app.open({ as, at });
    await tap(page, 'Novo aviso portaria');
    await select(page, /Tipo/, 'Recebimento de encomenda');
    await tap(page, 'Selecionar');
    await pickUnits(page, '101A');
    // Thirteen characters, so the code is complete. It is never added by hand, yet "Criar" takes
    // it along, and the card shows it in capitals.
    await field(page, 'Adicione um código de rastreio').fill('ab123456789br');
    await tap(page, 'Criar');
    await expect(card(page, 'AB123456789BR')).toContainText('Chegou encomenda para sua residência');
    // The code is not sent under the name tags, which the request must lack altogether.
    expect(sent(server, 'POST', /occurrences$/)[0]).not.toHaveProperty('tags');
  });

  test('each kind offers its own actions', async ({ app, page, server }) => {
    const residence = unitNamed(server, '204C')._id;
    // Pairs an occurrence with the entries of its menu. The kind alone doesn't decide: "Recado" is
    // of kind OTHER and has a residence, and gets no "Editar", while the notice in the first test
    // is of the same kind, was sent without one and can be edited.
    const offers = [
      [addGateOccurrence(server, 'Festa', { subType: 'NOISE' }), ['Mensagens', 'Fechar', 'Cancelar']],
      [addGateOccurrence(server, 'Convidados', { subType: 'ACCESS', residence }), ['Mensagens', 'Cancelar']],
      [
        addGateOccurrence(server, 'Recado', { subType: 'OTHER', residence }),
        ['Mensagens', 'Fechar', 'Cancelar'],
      ],
      [addGateOccurrence(server, 'Pacote'), ['Mensagens', 'Fechar', 'Editar', 'Cancelar']],
    ] as const;
    await app.open({ as, at });
    for (const [{ title }, entries] of offers) {
      await tap(page, title);
      // A list of texts must match in number and order, so an extra entry fails as well. The copy
      // turns the read-only tuple into the plain array that the matcher takes.
      await expect(sheet(page)).toHaveText([...entries]);
      // Closes the menu; the next card can't be tapped until it is gone.
      await tap(page, 'Cancelar');
      await expect(sheet(page)).toHaveCount(0);
    }
  });

  test('a pushed occurrence appears in the list with its unread marks, and each is marked as read by itself', async ({
    app,
    page,
    server,
  }) => {
    // Empties the array in place, so the server goes on using the same one.
    server.data.occurrences.length = 0;
    await app.open({ as, at });
    await expect(page.getByText('Não existem ocorrências em aberto.')).toBeVisible();
    // Added after the list has loaded, so the card can appear through the push alone.
    const word = addGateOccurrence(server, 'Recado', { subType: 'OTHER' });
    const news = addNotification(server, 'severino', word);
    const comment = addNotification(server, 'severino', word, 'COMMENT-NEW');
    for (const notification of [news, comment]) await pushNotification(page, notification, word);
    await expect(card(page, 'Recado').getByText('!')).toBeVisible();
    await tap(page, 'Outros: marcar como lida');
    // The record is polled because the request that marks it may arrive after the tap has
    // returned. The comment's own notification has to stay unread until the messages are opened.
    await expect.poll(() => news.read).toBe(true);
    expect(comment.read).toBe(false);
    await tap(page, 'Recado');
    await tap(page, 'Mensagens (1)');
    await expect.poll(() => comment.read).toBe(true);
  });

  test("a liberation's visitors stay expanded, and an access is created for one of them", async ({
    app,
    page,
    server,
  }) => {
    // The visitor is listed by first and last word of the name: "Ana" and "de Souza Lima" become
    // "Ana Lima".
    Object.assign(server.data.contacts[0]!, { firstName: 'Ana', lastName: 'de Souza Lima' });
    const condoContacts = server.data.contacts.slice(0, 5).map(({ _id }) => _id);
    // At three hours behind UTC this runs from 00:00 to 23:59 on 5 March, a single day, so the
    // card is expected to show 05/03/2026 although the end falls on the 6th in UTC.
    const days = { startDate: '2026-03-05T03:00:00Z', endDate: '2026-03-06T02:59:00Z' };
    addGateOccurrence(server, 'Churrasco', {
      subType: 'ACCESS',
      residence: unitNamed(server, '204C')._id,
      condoContacts,
      ...days,
    });
    await app.open({ as, at });
    const liberation = card(page, 'Churrasco');
    await expect(liberation).toContainText(/Recebido de: 204C.*Data: 05\/03\/2026/);
    // Three of the five visitors are shown until "Ver mais" is tapped.
    await expect(liberation.locator('item-row')).toHaveCount(3);
    await expect(liberation.locator('item-row').first()).toHaveText('Ana Lima');
    await tap(liberation, 'Ver mais');
    // Applying the filter reloads the list, and the arrival of this second card proves that it has
    // happened before the expanded rows are used.
    addGateOccurrence(server, 'Chegou depois');
    await tap(page, 'Filtros');
    await tap(page, 'Filtrar');
    await expect(card(page, 'Chegou depois')).toBeVisible();
    // The fifth row exists just in the expanded state, so this click fails if the reload has
    // folded the visitors again. It belongs to contacts[4], whose name is expected on the next
    // page.
    await liberation.locator('item-row').nth(4).click();
    await tap(page, 'Criar acesso');
    await expect(page.getByRole('heading', { level: 1, name: 'Portaria' })).toBeHidden();
    await expect(page.getByText(String(server.data.contacts[4]!['firstName'])).last()).toBeVisible();
  });

  test('an access leaves unread what has been posted since the list was loaded', async ({
    app,
    page,
    server,
  }) => {
    server.data.occurrences.length = 0;
    const { _id, firstName } = server.data.contacts[0]!;
    addGateOccurrence(server, 'Churrasco', {
      subType: 'ACCESS',
      residence: unitNamed(server, '204C')._id,
      condoContacts: [_id],
      createdBy: personOf(server, 'julia')._id,
    });
    // Held from before the opening, so the occurrences are on screen while the notifications are
    // still pending.
    const release = await hold(page, /users\/me\/notifications/);
    await app.open({ as, at });
    await expect(card(page, 'Churrasco')).toBeVisible();
    // The inner call adds an occurrence that the loaded list doesn't contain, the outer one an
    // unread notification about it. Creating an access for "Churrasco" must not mark this one as
    // read.
    const news = addNotification(server, 'severino', addGateOccurrence(server, 'Chegou depois'));
    // Created before the release, or the reply could pass unnoticed.
    const loaded = page.waitForResponse(/users\/me\/notifications/);
    release();
    await loaded;
    await card(page, 'Churrasco')
      .locator('item-row', { hasText: String(firstName) })
      .click();
    await tap(page, 'Criar acesso');
    // The access is followed by a request for a single occurrence by its id. Waiting for it lets
    // the access finish before the list is filtered again.
    const refreshed = page.waitForResponse(/occurrences\/?\?.*_id=/);
    await tap(page, 'Entrada');
    await refreshed;
    await tap(page, 'Filtros');
    await tap(page, 'Filtrar');
    await expect(card(page, 'Chegou depois').getByText('!')).toBeVisible();
    expect(news.read).toBe(false);
  });

  test('a failed further page keeps the list', async ({ app, page, server }) => {
    // Ten new notices fill the first page, with number 1 at its end. The full stop in the title
    // keeps "nº 1." from also matching "nº 10.".
    for (let number = 1; number <= 10; number++)
      addGateOccurrence(server, `Aviso nº ${number}.`, { subType: 'NOISE' });
    await app.open({ as, at });
    await expect(page.locator('item-card')).toHaveCount(10);
    server.fail({ method: 'GET', path: OCCURRENCES, how: 'refuse' });
    await card(page, 'Aviso nº 1.').scrollIntoViewIfNeeded();
    await expect(page.getByText('Não foi possível sincronizar com o servidor')).toBeVisible();
    await tap(page, 'Tentar novamente');
    // The ten cards from before plus ten from the repeated request: the failure has neither
    // emptied the list nor skipped a page.
    await expect(page.locator('item-card')).toHaveCount(20);
  });
});

test.describe("the gate's notebook", () => {
  const at = 'gate.notebook';
  const NOTEBOOK = 'condos/:condo/gate-notebook';
  const entries = (page: Page) => page.locator('notebook-entry');
  // The given fields come last and so replace the defaults, such as the type.
  const write = (server: MockServer, description: string, fields: object = {}) =>
    server.add('notebook', {
      condo: server.data.condos[0]!._id,
      type: 'MESSAGE',
      description,
      createdBy: personOf(server, 'helena')._id,
      ...fields,
    });
  // The query of the latest request for the list. Call it after the page has shown the result, or
  // it may still be the one before; without such a request it throws.
  const asked = ({ requests }: MockServer) =>
    requests.findLast(({ method, path }) => method === 'GET' && path.endsWith('gate-notebook'))!.query;

  test('grows upwards, each entry once, also after one was written', async ({ app, page, server }) => {
    server.data.notebook.length = 0;
    // More entries than the page loads at once, so the older ones have to be fetched by scrolling
    // up.
    const numbers = Array.from({ length: 25 }, (_, place) => `Registro ${place + 1}.`);
    for (const text of numbers) write(server, text);
    await app.open({ as, at });
    await expect(page.getByText('Registro 25.')).toBeInViewport();

    const box = field(page, 'Escreva uma mensagem...');
    // Two letters are too short to be sent.
    await box.fill('Oi');
    await expect(page.getByRole('button', { name: 'Enviar' })).toBeDisabled();
    await box.fill('Portão consertado.');
    await tap(page, 'Enviar');
    await tap(page, 'Confirmar');
    await expect(page.getByText('Selecione a prioridade do ocorrido e tente novamente!')).toBeVisible();
    // The first attempt with a priority is refused. The text isn't typed again afterwards, so the
    // second attempt shows that the box has kept it.
    server.fail({ method: 'POST', path: NOTEBOOK, how: 'refuse' });
    await page.getByRole('radio', { name: 'Alta' }).click();
    await tap(page, 'Confirmar');
    await expect(page.getByText('Não foi possível registrar sua mensagem')).toBeVisible();
    // Reaches the send button with the keyboard: it has to be the next stop after the box.
    await box.focus();
    await page.keyboard.press('Tab');
    await page.keyboard.press('Enter');
    await page.getByRole('radio', { name: 'Alta' }).click();
    await tap(page, 'Confirmar');
    await expect(entries(page).last()).toContainText(
      /Severino Lima\s*Porteiro - .*Alta prioridade\s*Portão consertado./,
    );
    await expect(box).toHaveValue('');
    expect(sent(server, 'POST', /notebook/).at(-1)).toEqual({
      description: 'Portão consertado.',
      type: 'MESSAGE',
      priority: 'HIGH',
    });

    // Each round scrolls to the oldest entry on the page, which fetches older ones, and then
    // compares the whole list. The short limit ends a round early so that the next can scroll
    // again. The 26 texts must match in order, so an entry loaded twice because the new one has
    // shifted the pages would fail.
    await expect(async () => {
      await entries(page).first().scrollIntoViewIfNeeded();
      await expect(entries(page).locator('formatted-text')).toHaveText([...numbers, 'Portão consertado.'], {
        timeout: 500,
      });
    }).toPass();
  });

  test('does not offer a text again that the service has stored after the timeout', async ({ app, page }) => {
    await app.open({ as, at });
    const box = field(page, 'Escreva uma mensagem...');
    await box.fill('Portão consertado.');
    await tap(page, 'Enviar');
    await page.getByRole('radio', { name: 'Alta' }).click();
    // The pattern ends with the address, so it holds the sending of the entry but not a list
    // request with a query.
    const release = await hold(page, /gate-notebook\/?$/);
    const request = page.waitForRequest(/gate-notebook\/?$/);
    // Installed just before the tap, so the time limit of this request runs on the fake clock.
    await page.clock.install();
    await tap(page, 'Confirmar');
    await request;
    await page.clock.runFor(10_000);
    await expect(page.getByText('Não foi possível registrar sua mensagem')).toBeVisible();
    await expect(box).toHaveValue('Portão consertado.');
    // The held request now gets its reply after all. The box, which kept the text for another
    // attempt, has to empty itself, or the same entry could be sent twice.
    release();
    await expect(box).toHaveValue('');
  });

  test('shows shifts, formatted text and all that was typed, and runs no script', async ({
    app,
    page,
    server,
  }) => {
    // Mixes formatting that must survive with an event handler and a link address that must not:
    // the bold text is kept, both attributes are gone.
    write(server, '<b>Atenção</b><img src="x" onerror="document.title=1"><a href="javascript:1">aqui</a>', {
      role: 'SYSTEM_ADMIN',
      priority: 'URGENT',
    });
    // Contains angle brackets that are no tags and a line break; read as markup, the words in
    // brackets would vanish.
    const typed =
      'Ronda:\nbloco B <sem luz>, avisar <zelador@lotmira.test>. Entrega <a combinar> com o síndico';
    await app.open({ as, at });
    const last = entries(page).last();
    await expect(last).toContainText(/Administrador Lotmira - .*Urgente/);
    await expect(last.locator('b')).toHaveText('Atenção');
    await expect(last.locator('[onerror], [href]')).toHaveCount(0);
    // Counted from the end, where the entry written above is the last; the shifts come from the
    // data already there.
    await expect(entries(page).nth(-2)).toContainText('Saída do posto');
    await expect(entries(page).nth(-4)).toContainText('Entrada no posto');

    write(server, typed);
    await tap(page, 'Atualizar');
    // The locator now finds the newer entry. innerText is compared because it keeps the line
    // break, which toHaveText would treat as a space.
    await expect.poll(() => last.locator('formatted-text').innerText()).toBe(typed);
  });

  test('is filtered by priority and by a day of the phone', async ({ app, page, server }) => {
    // Fixes the date while timers go on. It is noon on 11 May at three hours behind UTC, which
    // makes the expected bounds below predictable.
    await page.clock.setFixedTime(new Date('2020-05-11T15:00:00Z'));
    await app.open({ as, at });
    await tap(page, 'Filtros');
    await select(page, /Prioridade/, 'Alta');
    await tap(page, 'Buscar');
    await expect(entries(page)).toHaveText([/Elevador do bloco C/]);
    expect(asked(server)).not.toHaveProperty('$and');

    await tap(page, 'Filtros');
    // There is no date to step back from yet. Accepting the picker as it opens sets 11 May, and
    // one step back gives the 10th.
    await expect(page.getByRole('button', { name: 'Data inicial: um dia antes' })).toBeDisabled();
    await field(page, 'Data inicial').click();
    await tap(page, 'Selecionar');
    await tap(page, 'Data inicial: um dia antes');
    await tap(page, 'Buscar');
    // Shown when nothing matches; waiting for it makes sure that the query read next belongs to
    // this search.
    await expect(
      page.getByText('os administradores e porteiros do(a) condomínio terão acesso'),
    ).toBeVisible();
    // The whole of 10 May on the phone, in UTC: from 03:00 that day to one millisecond before
    // 03:00 on the next. Other parameters of the query are ignored by this comparison.
    expect(asked(server)).toMatchObject({
      priority: 'HIGH',
      $and: [{ createdAt: { $gte: '2020-05-10T03:00:00.000Z', $lte: '2020-05-11T02:59:59.999Z' } }],
    });
    // Looking for new messages drops the filters, so the latest query has no priority and the
    // newest entry is in view again.
    await tap(page, 'Buscar novas mensagens');
    await expect(entries(page).last()).toBeInViewport();
    expect(asked(server)).not.toHaveProperty('priority');
  });
});
