/*
 * Browser tests for announcing visitors: residents create, edit, filter and cancel liberations,
 * the gate records who comes and goes, and administrators set the rules. A test typically shapes
 * the mock server's data, opens the app as one user, acts through the visible Portuguese labels,
 * and then compares the screen, the requests sent and the data held by the server. Rules and seed
 * data are usually changed before the app opens, while a failure is queued just before the action
 * that should meet it. Objects taken from the server's data are read again later to see what a
 * save did.
 */
import type { Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { cpf } from '../mock-server/seed/made-up.ts';
import { type App, expect, type MockServer, test } from './app';
import { addGateOccurrence } from './gate-steps';
import {
  card,
  changes,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  select,
  sent,
  takeOption,
  tap,
  unitNamed,
} from './steps';
import { dayIn, expectToast, pickOnWheels, queriesTo, rulesOf, savedData, wagner } from './visitor-steps';

const MARCOS = 'marcos@lotmira.test';
/**
 * Compares the whole description, whereas the tests address cards on screen by a part of it. The
 * assertion hides a miss, so a changed description in the seed data shows up only where the result
 * is used.
 */
const liberation = ({ data }: MockServer, text: string) =>
  data.occurrences.find(({ description }) => description === text)!;
/**
 * Replaces the whole object, so other hardware settings of the first condo are gone for that test
 * too. Call it before the app opens, as both callers do.
 */
const withoutKeys = ({ data }: MockServer) => (data.condos[0]!['hardwareParams'] = {});

/** Collects what the app shares. */
async function watchShares(page: Page) {
  // This array lives in the test process and is returned while still empty. Entries arrive later
  // through the binding, so a test has to poll its length instead of reading it once.
  const shared: { text: string; url: string }[] = [];
  await page.exposeFunction('shared', (content: (typeof shared)[number]) => void shared.push(content));
  // An init script takes effect from the next navigation on, so this helper must run before the
  // app is opened. The exposed function returns a promise in the page, which lets the replacement
  // be awaited like the real share call.
  await page.addInitScript('navigator.share = content => shared(content)');
  return shared;
}

/** Opens the visitor picker of a new liberation. */
async function openPicker(app: App) {
  const page = await app.open({ as: MARCOS, at: 'create-access-liberation' });
  await tap(page, 'Adicionar');
  // Waits for the picker's initial list, so that callers don't act on a picker that is still
  // opening. The returned locator is limited to the picker, because the page beneath it stays in
  // the document and can have buttons with the same labels.
  await expect(page.getByText('Exibindo os últimos visitantes liberados por você.')).toBeVisible();
  return page.locator('contacts-picker-page');
}

test('a visitor is announced, gets a key, comes and goes, and the record loses nothing', async ({
  app,
  page,
  server,
  browser,
}) => {
  // Triples the timeout, since this one test walks through the work of two users.
  test.slow();
  const shared = await watchShares(page);
  await app.open({ as: 'julia@lotmira.test', at: 'access-liberation' });
  await tap(page, 'Criar liberação');
  await field(page, 'Descrição (opcional)').fill('Semana de férias');
  await field(page, 'Data final').click();
  // Today plus six days makes seven days, so each weekday occurs exactly once and the schedule
  // shows seven checkboxes.
  await pickOnWheels(page, dayIn(6));
  await expect(page.locator('week-schedule').getByRole('checkbox')).toHaveCount(7);
  // Gives the first day, Sunday, the hours 00:00 to 23:59. Monday then copies them from the day
  // before, and Saturday is switched off. That leaves Tuesday to Friday with the usual 08:00 to
  // 17:00, which is what the expected request below spells out.
  await tap(page, 'Dia inteiro');
  await tap(page.getByRole('group', { name: 'Segunda' }), 'Copiar dia anterior');
  await page.getByRole('checkbox', { name: 'Sábado' }).click();

  await tap(page, 'Adicionar');
  await tap(page, 'Novo visitante');
  await tap(page, 'Cadastrar');
  await field(page, 'Nome*').fill('Olívia de Paula');
  await select(page, 'Tipo do contato', 'Visitante', 'Ok');
  await field(page, 'Celular').fill('19977776666');
  await field(page, 'CPF').fill('12345678909');
  await expectToast(page, 'Não há nenhum visitante cadastrado com esse documento.');
  await expectAccessible(page);
  await tap(page.locator('user-contact-creator-page'), 'Criar');
  await expect(page.getByRole('checkbox', { name: 'Olívia de Paula' })).toBeChecked();
  await tap(page, 'Selecionar');
  // The next button is looked up on the whole page, and the modals have a button with the same
  // label. Waiting for them to close keeps the tap from being ambiguous.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await tap(page, 'Criar');
  await tap(card(page, 'Semana de férias'), 'Enviar chave de acesso');

  // The visitor just created is the last contact. The test keeps this object and reads it again
  // after the gate's work, so it relies on the server changing it in place.
  const olivia = server.data.contacts.at(-1)!;
  const usual = ['TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY'].map(day => ({
    day,
    startTime: '08:00',
    endTime: '17:00',
  }));
  // Comparing the complete list also proves that one single liberation was sent. Saturday must be
  // missing from its days, not present with empty hours.
  expect(sent(server, 'POST', /occurrences$/)).toEqual([
    {
      ...{ title: 'Liberação de visitante', description: 'Semana de férias', pictures: [], shouldCall: true },
      ...{ type: 'GATE', subType: 'ACCESS', status: 'OPENED', residence: unitNamed(server, '204C')._id },
      ...{ startDate: dayIn(0), endDate: dayIn(6), condoContacts: [olivia._id] },
      daysAllowed: [
        ...['SUNDAY', 'MONDAY'].map(day => ({ day, startTime: '00:00', endTime: '23:59' })),
        ...usual,
      ],
    },
  ]);
  // Sharing follows the creation of the key, which needs an answer from the server, so it can
  // happen after the tap has returned.
  await expect.poll(() => shared.length).toBe(1);
  expect(shared[0]).toEqual({
    text:
      'Olá Olívia de Paula, você recebeu uma chave de acesso de Júlia para o(a) condomínio ' +
      'Residencial Jardim das Acácias. Acesse o link para utilizá-la.',
    url: `https://${new URL(server.url).host}?serial=${server.data.accessKeys.at(-1)!['serial']}`,
  });

  // Members that no list of liberations loads.
  Object.assign(olivia, { birthDate: '1990-04-05', company: 'Ateliê Paula', server: 'Costura' });
  // Taken after the extra members were set and before the gate touches the visitor. A save that
  // sends back only what the gate had loaded would then show as a difference.
  const before = savedData(olivia);
  // A page made by the browser itself gets its own context, so the gate keeper's session does not
  // replace the resident's. The resident's page stays open and is used again at the end.
  const gate = await app.open({ as: 'severino@lotmira.test', on: await browser.newPage() });
  await gate.getByRole('button', { name: /^\d+ Liberação de visitantes/ }).click();
  await expect(card(gate, 'Semana de férias')).toContainText('NOVA');
  await tap(gate, 'Olívia de Paula');
  await tap(gate, 'Criar acesso');
  await tap(gate, 'Adicionar');
  await select(gate, 'Marca', 'FIAT', 'Ok');
  await field(gate, 'Placa:').fill('OLI1V23');
  await field(gate, 'Modelo:').fill('Mobi');
  await tap(gate.locator('ion-modal'), 'Adicionar');
  const car = gate.getByRole('radio', { name: 'OLI1V23 - FIAT Mobi' });
  // Adding the vehicle also saves it to the visitor. Waiting for that save keeps the entry from
  // being recorded while the vehicle is still on its way.
  await expect.poll(() => olivia['condoVehicles']).toHaveLength(1);
  await car.click();
  await expectAccessible(gate);
  await tap(gate, 'Entrada');
  await tap(gate, 'Olívia de Paula');
  await tap(gate, 'Criar acesso');
  // The vehicle chosen for the entry must not be preselected for the exit. The second expected
  // access therefore has no vehicle, though the visitor now owns one.
  await expect(car).not.toBeChecked();
  await tap(gate, 'Saída');
  await expect(card(gate, 'Semana de férias')).toBeVisible();

  const vehicle = server.data.vehicles.at(-1)!._id;
  // The members that entry and exit have in common. The approver is the resident who made the
  // liberation, not the gate keeper who records the passage.
  const passage = {
    ...{ type: 'VISITOR', source: 'OCCURRENCE', status: 'APPROVED', obs: '', condoContact: olivia._id },
    ...{
      approvedBy: personOf(server, 'julia')._id,
      approvedByName: 'Júlia Ferraz',
      residence: unitNamed(server, '204C')._id,
    },
  };
  // The order matters: first the entry with its time and vehicle, then the exit with its time
  // alone. The times are matched only by their closing Z, the mark of UTC, because the moment of
  // the test is not known beforehand.
  expect(sent(server, 'POST', /accesses$/)).toEqual([
    { ...passage, inDate: expect.stringMatching(/Z$/), condoVehicle: vehicle },
    { ...passage, outDate: expect.stringMatching(/Z$/) },
  ]);
  // The vehicle is the one permitted difference. Birth date, company and the other members set
  // earlier must have survived the gate's saves.
  expect(savedData(olivia)).toEqual({ ...before, condoVehicles: [vehicle] });

  await tap(gate, 'Voltar');
  await tap(gate, 'Acessos');
  // The newest access comes first, so the exit is row 0 and the entry with the vehicle is row 1.
  await expect(gate.locator('access-row').nth(1)).toContainText('Veículo: FIAT Mobi - OLI1V23');
  await gate.getByText('Tipo: Saída de visitante').first().click();
  await tap(gate, 'Cancelar acesso');
  await tap(gate, 'Sim');
  await expectToast(gate, 'Accesso cancelado com sucesso');
  await expect(gate.locator('access-row').first()).toContainText('Cancelado');
  await expectAccessible(gate);

  await tap(page, 'Voltar');
  await page.getByRole('button', { name: /Minhas? Unidade/ }).click();
  await tap(page, 'Opções');
  await page.getByText('Acessos de visitantes').click();
  await expect(page.getByText('Acessos para 204C')).toBeVisible();
  // An array checks the number and the order of the rows as well. The cancelled exit stays listed
  // for the resident, above the entry.
  await expect(page.locator('access-row')).toHaveText([
    /Olívia de Paula.*Tipo: Saída de visitante.*Local: Não registrado.*Cancelado/,
    /Olívia de Paula.*Tipo: Entrada de visitante/,
  ]);
});

test('a resident edits a liberation and its visitor, who loses nothing', async ({ app, server }) => {
  withoutKeys(server);
  // Gives the liberation one visitor and one allowed day, so that the form has a single checked
  // weekday and the later request a single entry.
  const party = liberation(server, 'Aniversário da Lia');
  Object.assign(party, {
    condoContacts: [wagner(server)._id],
    endDate: `${dayIn(20)}T03:00:00.000Z`,
    daysAllowed: [{ day: 'MONDAY', startTime: '09:00', endTime: '12:00' }],
  });
  const before = savedData(wagner(server));
  const page = await app.open({ as: MARCOS, at: 'access-liberation' });
  await tap(card(page, 'Aniversário'), 'Opções');
  await expect(page.getByText('Enviar chave de acesso')).toHaveCount(0);
  await tap(page, 'Editar');
  await expect(page.locator('week-schedule').getByRole('checkbox', { checked: true })).toHaveText('Segunda');

  await tap(page, 'Editar Wagner Brandão');
  await expect(field(page, 'RG')).toHaveValue('**.***.789-X');
  // The number typed is the one this visitor already has. It is looked up once, but the visitor
  // must not be offered as a duplicate of himself.
  await tap(page, 'Editar CPF');
  await field(page, 'CPF').fill(cpf(941));
  await expect.poll(() => queriesTo(server, /searchByDocument/)).toHaveLength(1);
  // Opens the e-mail for editing but types nothing. The save must then keep the stored address,
  // which the comparison with the earlier data verifies.
  await tap(page, 'Editar e-mail');
  await field(page, 'Nome*').fill('Wagner Brandão Filho');
  await tap(page, 'Atualizar');
  await expect(page.getByRole('button', { name: 'Remover Wagner Brandão Filho' })).toBeVisible();
  // The single name field is split at the first space: "Wagner" stays the first name, and "Brandão
  // Filho" becomes the last name.
  expect(savedData(wagner(server))).toEqual({ ...before, lastName: 'Brandão Filho' });

  await field(page.getByRole('group', { name: 'Segunda' }), 'Início').click();
  // Only the time matters here, the date is a filler for the wheels. With the start at 13:00 and
  // the end still at 12:00 the save is refused, until the end is moved to 18:30.
  await pickOnWheels(page, '2000-01-01T13:00');
  await tap(page, 'Salvar');
  await expectToast(page, 'O horário de ínicio não pode ser maior que o horário final');
  await field(page.getByRole('group', { name: 'Segunda' }), 'Fim').click();
  await pickOnWheels(page, '2000-01-01T18:30');
  // The failure is used up by one request. The second tap on the same button succeeds, which shows
  // that the form kept its content after the alert.
  server.fail({ method: 'PUT', path: /occurrences/, how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível atualizar esta solicitação.');
  await tap(page, 'Salvar');
  await expect(card(page, 'Aniversário')).toContainText('Segunda-feira - 13:00 - 18:30');
  // Takes the last request, so the refused attempt does not matter. The body holds the status and
  // the days alone: visitors and dates are not sent when only hours were changed.
  expect(sent(server, 'PUT', /occurrences/).at(-1)).toEqual({
    status: 'OPENED',
    daysAllowed: [{ day: 'MONDAY', startTime: '13:00', endTime: '18:30' }],
  });
});

test("a visitor's mistyped phone does not stay as a further one if its save was answered too late", async ({
  app,
  server,
}) => {
  withoutKeys(server);
  const visitor = server.data.contacts.find(({ lastName }) => lastName === 'Pacheco')!;
  // Has to be read before the save, as the mistyped number then takes its place on the server.
  const [phone] = visitor['phones'] as string[];
  const page = await app.open({ as: MARCOS, at: 'access-liberation' });
  await takeOption(card(page, 'Aniversário'), 'Editar');
  await tap(page, 'Editar Leandro Pacheco');
  await tap(page, 'Editar celular');
  await field(page, 'Celular').fill('19999990000');
  // The server stores the change but holds back its answer for a minute, far longer than the app
  // waits. The user sees a failure although the number was saved.
  server.fail({ method: 'PUT', path: /contacts/, how: 'late', after: 60_000 });
  // Installed before the save, so that the timer by which the app gives up runs on the controlled
  // clock and can be skipped forward.
  await page.clock.install();
  await tap(page, 'Atualizar');
  // The clock may move only once the server has stored the wrong number. Otherwise the app could
  // give up before the situation under test exists.
  await expect.poll(() => visitor['phones']).toEqual(['19999990000']);
  await page.clock.fastForward(10_000);
  await readAlert(page);
  await field(page, 'Celular').fill(phone!);
  await tap(page, 'Atualizar');
  // The corrected number has to replace the mistyped one. An app that still believed in its old
  // state could add it instead, leaving two numbers.
  await expect.poll(() => visitor['phones']).toEqual([phone]);
});

test('the form starts with the default hours of the device, and allows only valid days', async ({
  app,
  server,
}) => {
  // One day at most and no choice about calling: the form then has a single weekday checkbox and
  // no "Interfonar". Set before the app opens, so the form is built with these rules.
  Object.assign(rulesOf(server), { maxDays: 1, useShouldCall: false });
  const page = await app.open({ as: MARCOS, at: 'access-liberation' });
  await tap(page, 'Horários padrões');
  await field(page, 'Horário Inicial').click();
  await pickOnWheels(page, '2000-01-01T07:31');
  await tap(page, 'Salvar');
  await expectToast(page, 'Configurações salvas com sucesso!');
  await tap(page, 'Fechar');

  await tap(page, 'Criar liberação');
  const form = page.locator('create-access-liberation-page');
  const arrow = (name: string) => form.getByRole('button', { name });
  // The odd minute proves that the value comes from the saved default hours and not from a
  // built-in one.
  await expect(field(form, 'Início')).toHaveValue('07:31');
  await expect(form.getByText('Interfonar')).toHaveCount(0);
  await expect(arrow('Data inicial: um dia antes')).toBeDisabled();
  // Works because the range covers a single day, as a click on a locator that matches several
  // elements fails. Clearing it leaves no weekday selected.
  await form.getByRole('checkbox').click();
  // Opened and confirmed without a change.
  await field(form, 'Data inicial').click();
  await tap(page, 'Selecionar');
  await tap(form, 'Criar');
  await expectToast(page, 'Nenhum dia da semana selecionado');
  // Another start date brings another weekday, which is selected again. The next attempt therefore
  // passes the check of the days and stops at the missing visitor.
  await arrow('Data inicial: um dia depois').click();
  await expect(arrow('Data final: um dia depois')).toBeDisabled();
  await tap(form, 'Criar');
  await expectToast(page, 'Adicione pelo menos uma pessoa');
  // Both refusals come from the form itself, before anything is sent. The default hours were kept
  // on the device and caused no request that changes data either.
  expect(changes(server)).toEqual([]);
});

test("an administrator announces somebody for another person's unit", async ({ app, server }) => {
  const page = await app.open({ as: 'helena@lotmira.test' });
  // Permits no capital M before "Unidades", so a button such as "Minhas Unidades" does not match.
  await page.getByRole('button', { name: /^[^M]*Unidades/ }).click();
  await page.getByRole('searchbox').fill('204C');
  await tap(page, '204C');
  await page
    .locator('page-section', { hasText: 'Pessoas autorizadas:' })
    .getByRole('button', { name: /^Adicionar/ })
    .click();
  await tap(page.locator('create-access-liberation-page'), 'Adicionar');
  // Typed without capital and tilde on purpose: the search has to find "Brandão" all the same.
  await page.getByRole('searchbox', { name: /visitante/ }).fill('brandao');
  await page.getByRole('checkbox', { name: 'Wagner Brandão' }).click();
  await tap(page, 'Selecionar');
  await tap(page, 'Criar');
  await expect(page.locator('page-section', { hasText: 'Pessoas autorizadas:' })).toContainText(
    'Wagner Brandão',
  );
  // The liberation belongs to the unit that was opened, not to one of the administrator's own.
  expect(sent(server, 'POST', /occurrences$/)).toMatchObject([{ residence: unitNamed(server, '204C')._id }]);
});

test('a resident filters, cancels and deletes liberations', async ({ app, server }) => {
  const page = await app.open({ as: MARCOS, at: 'access-liberation' });
  const cards = page.locator('item-card');
  await expect(cards).toHaveText([/Aniversário da Lia.*Interfonar: Não/, /Troca do quadro/]);
  await page.getByRole('checkbox', { name: 'Abertas' }).click();
  await tap(page, 'Buscar');
  await expectToast(page, 'É necessário selecionar um status');
  await page.getByRole('checkbox', { name: 'Canceladas / Expiradas' }).click();
  await tap(page, 'Buscar');
  // The s flag lets the dot cross line breaks, as the status stands on another line of the card
  // than the description.
  await expect(cards).toHaveText([/Pintura da sala.*Fechada/s]);
  await expect(cards.getByRole('button', { name: /Enviar chave|Opções/ })).toHaveCount(0);

  await page.getByRole('checkbox', { name: 'Abertas' }).click();
  await select(page, 'Interfonar', 'Sim');
  await tap(page, 'Selecionar visitante');
  await page.getByRole('checkbox', { name: 'Wagner Brandão' }).click();
  await expect(page.getByRole('button', { name: 'Importar' })).toHaveCount(0);
  await tap(page, 'Selecionar');
  await tap(page, 'Buscar');
  await expect(cards).toHaveText([/Troca do quadro/]);
  // The three filters must arrive together in the last query. The flag is compared as text because
  // query parameters carry no booleans.
  expect(queriesTo(server, /occurrences$/).at(-1)).toMatchObject({
    shouldCall: 'true',
    condoContacts: { $in: [wagner(server)._id] },
  });
  await tap(page, 'Limpar Filtro');

  await tap(card(page, 'Aniversário'), 'Opções');
  // Strings in the array have to match the whole label, so "Cancelar" here is not the longer
  // option for cancelling a liberation.
  await expect(page.locator('ion-action-sheet').getByRole('button')).toHaveText(['Apagar', 'Cancelar']);
  await tap(page, 'Apagar');
  await readAlert(page, 'Apagar');
  await expect(cards).toHaveText([/Troca do quadro/]);
  // The deletion has left one card, so the unfiltered locator is unambiguous from here on.
  await takeOption(cards, 'Cancelar liberação de visitante');
  await tap(page, 'Sim');
  await expect(cards).toContainText('Cancelada');
  expect(sent(server, 'PUT', /occurrences/)).toEqual([{ status: 'CANCELED' }]);
});

test('a key that is refused or cannot be shared says so', async ({ app, server }) => {
  const page = await app.open({ as: MARCOS, at: 'access-liberation' });
  const send = () => tap(card(page, 'Troca do quadro'), 'Enviar chave de acesso');
  // Each queued failure serves one attempt. The first has a reason from the server, which is
  // shown; the second is answered without a key, which gives a general message; the third succeeds
  // and gets as far as sharing.
  server.fail({ path: /fromUser/, how: 'refuse', error: 'Limite de chaves atingido' });
  await send();
  expect(await readAlert(page)).toMatch(
    /Não foi possível processar sua solicitação\s+Limite de chaves atingido/,
  );
  server.fail({ path: /fromUser/, how: 'malformed', body: '{}' });
  await send();
  expect(await readAlert(page)).toContain('Não foi possível criar a chave de acesso.');
  await send();
  // This test does not install the replacement for sharing, so the key is created but the device
  // offers no way to pass it on.
  expect(await readAlert(page, 'OK')).toContain('Compartilhamento indisponível');
});

test('missing members of an allowed day are not shown', async ({ app, server }) => {
  // Each entry lacks something else. A null end leaves "08:00" without a dash, a missing day
  // leaves "09:00 - 10:00", and missing hours leave just the weekday. The closing anchor of the
  // pattern rules out a trailing "null" or "undefined".
  const daysAllowed = [
    { day: 'MONDAY', startTime: '08:00', endTime: null },
    { startTime: '09:00', endTime: '10:00' },
    { day: 'FRIDAY' },
  ];
  Object.assign(liberation(server, 'Troca do quadro de luz'), { daysAllowed });
  const page = await app.open({ as: MARCOS, at: 'access-liberation' });
  const days = card(page, 'Troca do quadro').locator('value-row', { hasText: 'Dias permitidos:' });
  await expect(days).toHaveText(/Segunda-feira - 08:00\s*09:00 - 10:00\s*Sexta-feira$/);
});

test('without a configured page for keys none can be sent', async ({ app, page, server }) => {
  // Passes the start page through and blanks one setting in its HTML. It has to be in place before
  // the app opens, since the page is read at that moment.
  await page.route(`${server.url}/?*`, async route => {
    const html = await (await route.fetch()).text();
    await route.fulfill({
      contentType: 'text/html',
      body: html.replace(/"qrCodeUrl":"[^"]*"/, '"qrCodeUrl":""'),
    });
  });
  await app.open({ as: MARCOS, at: 'access-liberation' });
  // Waits until the card has its content. Without this, the check that no button exists would also
  // pass on a page that is still loading.
  await expect(card(page, 'Troca do quadro')).toContainText('Wagner Brandão');
  await expect(page.getByText('Enviar chave de acesso')).toHaveCount(0);
});

test('a registered document leads to its owner, also after a failed lookup', async ({
  app,
  page,
  server,
}) => {
  rulesOf(server)['availableFields'] = { cpf: { available: true, required: true }, rg: { available: true } };
  const picker = await openPicker(app);
  // Selects the visitor beforehand. When the document later leads to the same person, the
  // selection must stay and not be toggled off.
  await picker.getByRole('checkbox', { name: 'Wagner Brandão' }).click();
  await tap(picker, 'Novo visitante');
  await tap(page, 'Cadastrar');
  const form = page.locator('user-contact-creator-page');
  await tap(form, 'Criar');
  await expect(form.locator('text-field')).toHaveText([/CPF inválido/, /Nome é obrigatório/, /^\s*RG\s*/]);

  await field(form, 'RG').fill('23456789x');
  // The RG belongs to a registered visitor, so a choice of owners opens. Declining it must leave
  // the typed number in the field.
  await tap(page, 'Nenhum dos listados acima');
  await expect(field(form, 'RG')).toHaveValue('23456789x');
  server.fail({ path: /searchByDocument/, how: 'refuse' });
  await field(form, 'CPF').fill('12345678909');
  await expectToast(page, 'Ocorreu um erro ao tentar buscar visitantes com esse documento.');
  // Types bare digits, while the message must show the formatted number. The failed lookup just
  // before must not prevent this one.
  await field(form, 'CPF').fill(cpf(941).replace(/\D/g, ''));
  const choice = page.locator('select-duplicated-contact-page');
  await expect(choice).toContainText(
    `O documento de CPF com número ${cpf(941)} já está cadastrado no sistema.`,
  );
  await expect(choice.getByRole('button')).toHaveText(['Wagner Brandão']);
  await expectAccessible(page);
  await tap(choice, 'Wagner Brandão');

  await expect(picker.getByRole('checkbox').first()).toHaveAccessibleName('Wagner Brandão');
  await expect(picker.getByRole('checkbox', { name: 'Wagner Brandão' })).toBeChecked();
  expect(changes(server)).toEqual([]);
});

test('the user can type on during a document lookup, and a save waits for it', async ({
  app,
  page,
  server,
}) => {
  rulesOf(server)['availableFields'] = { rg: { available: true } };
  const searchingMessage = 'Buscando visitantes com esse documento...';
  // An answer after two seconds leaves time to type on and to press save while the lookup is
  // running.
  const late = { path: /searchByDocument/, how: 'late', after: 2000 } as const;
  await tap(await openPicker(app), 'Novo visitante');
  await tap(page, 'Cadastrar');
  const form = page.locator('user-contact-creator-page');
  await field(form, 'Nome*').fill('Vagner Brandão');
  await select(page, 'Tipo do contato', 'Visitante', 'Ok');
  server.fail(late);
  await field(form, 'RG').pressSequentially('23456');
  await expect(form.getByLabel(searchingMessage)).toBeVisible();
  // A failure serves one request, and the further characters start a second lookup, so the delay
  // is queued again.
  server.fail(late);
  // Typed at the keyboard without addressing the field, so the characters arrive only if the
  // running lookup has neither taken the focus nor disabled the input. "23456" and "789x" must add
  // up to "23456789x".
  await page.keyboard.type('789x');
  await expect(field(form, 'RG')).toHaveValue('23456789x');
  await expect(form.getByLabel(searchingMessage)).toBeVisible();
  await tap(form, 'Criar');
  await expect(page.locator('ion-loading', { hasText: searchingMessage })).toBeVisible();
  await tap(page, 'Nenhum dos listados acima');
  await expect(field(form, 'RG')).toHaveValue('23456789x');
  // Declining the offered owner does not resume the waiting save. Nothing is registered until the
  // user asks again.
  expect(changes(server)).toEqual([]);
});

test('a save while the choice of owners is still opening registers nobody twice', async ({
  app,
  page,
  server,
}) => {
  await tap(await openPicker(app), 'Novo visitante');
  await tap(page, 'Cadastrar');
  const form = page.locator('user-contact-creator-page');
  await field(form, 'Nome*').fill('Vagner Brandão');
  await select(page, 'Tipo do contato', 'Visitante', 'Ok');
  // Holds back scripts from here on. The form is already loaded, so what waits is the code of the
  // choice that the CPF is about to open.
  const release = await hold(page, /\.js$/);
  // Created before the number is typed and awaited afterwards, so that a quick request is not
  // missed. The save then falls into the gap between the lookup's answer and the opened choice.
  const choiceIsLoading = page.waitForRequest(/\.js$/);
  await field(form, 'CPF').fill(cpf(941));
  await choiceIsLoading;
  await tap(form, 'Criar');
  release();
  await tap(page.locator('select-duplicated-contact-page'), 'Wagner Brandão');
  await expect(page.getByRole('checkbox', { name: 'Wagner Brandão' })).toBeChecked();
  expect(changes(server)).toEqual([]);
});

test('an RG that is typed while the CPF is still looked up does not end that lookup', async ({
  app,
  page,
  server,
}) => {
  rulesOf(server)['availableFields'] = { cpf: { available: true }, rg: { available: true } };
  await tap(await openPicker(app), 'Novo visitante');
  await tap(page, 'Cadastrar');
  const form = page.locator('user-contact-creator-page');
  // Matches the CPF lookup alone. The RG lookup can be answered at once and overtakes it, yet the
  // choice for the CPF must still open.
  const release = await hold(page, /searchByDocument\/CPF/);
  const search = page.waitForRequest(/searchByDocument\/CPF/);
  await field(form, 'CPF').fill(cpf(941));
  await search;
  await field(form, 'RG').fill('11222333');
  release();
  await tap(page.locator('select-duplicated-contact-page'), 'Wagner Brandão');
  await expect(page.getByRole('checkbox', { name: 'Wagner Brandão' })).toBeChecked();
  expect(changes(server)).toEqual([]);
});

test('somebody from the address book is the visitor who has that phone, or a new one', async ({
  app,
  page,
  server,
}) => {
  const [phone] = wagner(server)['phones'] as string[];
  // A deleted contact gets the number that is imported last. It must not count as its owner, so
  // that import has to create a new visitor.
  const gone = server.data.contacts[0]!;
  Object.assign(gone, { deleted: true, phones: ['19955554444'] });
  const picker = await openPicker(app);
  // Replaces the device's address book and starts an import. A string makes the selection fail
  // with an error of that name, null stands for closing it without a choice, and an object is the
  // one person chosen.
  const pick = async (person: object | string | null) => {
    await page.evaluate(given => {
      const select = async () =>
        typeof given === 'string' ? Promise.reject(new DOMException('', given)) : given ? [given] : [];
      Object.assign(navigator, { contacts: { select } });
    }, person);
    await tap(picker, 'Importar');
  };

  // Has to come before the first replacement, as it covers a device that has no address book to
  // offer.
  await tap(picker, 'Importar');
  expect(await readAlert(page, 'OK')).toContain('Seu dispositivo não oferece suporte a esta ação');
  await pick('SecurityError');
  expect(await readAlert(page, 'OK')).toContain('Você não deu acesso a sua agenda para o Lotmira.');
  await pick(null);
  // The name differs from the registered one and the number has a country code and punctuation, so
  // the match can come only from the normalised phone.
  await pick({ name: ['Wagner Eletricista'], tel: [`+55 (${phone!.slice(0, 2)}) ${phone!.slice(2)}`] });
  await expect(picker.getByRole('checkbox', { checked: true })).toHaveAccessibleName('Wagner Brandão');
  await pick({ name: ['Wagner Brandão'] });
  expect(await readAlert(page, 'OK')).toContain('Este contato já foi importado.');

  await pick({ name: ['Tia Zezé'], email: ['zeze@lotmira.test'] });
  await expect(field(page, 'Nome*')).toHaveValue('Tia Zezé');
  // The one search belongs to the import that had a phone. People without a number are not looked
  // up: they are either recognised as imported already or lead to the prefilled form.
  expect(queriesTo(server, /contacts\/search$/)).toHaveLength(1);
  await tap(page.locator('user-contact-creator-page'), 'Fechar');
  await pick({ name: ['Rui Sá'], tel: ['19 95555-4444'] });
  await tap(page.locator('user-contact-creator-page'), 'Criar');
  await expect(picker.getByRole('checkbox', { name: 'Rui Sá' })).toBeChecked();
  expect(sent(server, 'POST', /contacts$/)).toMatchObject([
    { firstName: 'Rui', type: 'VISITOR', phones: ['19955554444'] },
  ]);
});

test('where documents are required, a visitor without one is refused', async ({ app, page, server }) => {
  rulesOf(server)['residentMustRegisterVisitorDocument'] = true;
  wagner(server)['ids'] = [];
  const picker = await openPicker(app);
  await tap(picker, 'Selecionar');
  await expectToast(page, 'Selecione ao menos uma pessoa');
  // One visitor has no document, so this text stands once in the list and a click on it selects
  // him.
  await picker.getByText('Documento não cadastrado').click();
  await tap(picker, 'Selecionar');
  await expectToast(page, 'Você selecionou um visitante sem documento cadastrado');
  await expectAccessible(page);

  await tap(picker, 'Novo visitante');
  await readAlert(page, 'Pesquisar');
  await expect(picker.getByRole('searchbox')).toBeFocused();
  await picker.getByRole('searchbox').fill('ninguém');
  await expect(picker).toContainText('Nenhum visitante encontrado.');
  await tap(picker, 'Limpar busca');
  // A sixteenth entry shows that the full list is back after the search. The selection made before
  // the search must have survived it.
  await expect(picker.getByRole('checkbox').nth(15)).toBeAttached();
  await expect(picker.getByRole('checkbox', { checked: true })).toHaveAccessibleName('Wagner Brandão');
});

test('the gate filters liberations, marks them as read and edits a visitor, who loses nothing', async ({
  app,
  server,
}) => {
  const before = savedData(wagner(server));
  const page = await app.open({ as: 'severino@lotmira.test' });
  await page.getByRole('button', { name: /^\d+ Liberação de visitantes/ }).click();
  await card(page, 'NOVA').getByText('Jantar em casa').click();
  await expect(card(page, 'NOVA')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Configurações' })).toHaveCount(0);
  const party = card(page, 'Aniversário da Lia');
  await expect(party.locator('item-row')).toHaveCount(3);
  // Expands the card from three rows to five. The count is checked again after the visitor was
  // edited, because the refreshed list must not collapse it.
  await tap(party, 'Ver mais');

  await tap(page, 'Wagner Brandão');
  await tap(page, 'Editar');
  await expect(field(page, 'Observações')).toHaveValue('Traz escada e ferramentas');
  await field(page, 'Nome completo: *').fill('Wagner Luís');
  await tap(page, 'Salvar');
  await expect(card(page, 'Troca do quadro')).toContainText('Wagner Luís');
  expect(savedData(wagner(server))).toEqual({ ...before, lastName: 'Luís' });
  await expect(party.locator('item-row')).toHaveCount(5);

  await tap(page, 'Filtros');
  await page.getByRole('checkbox', { name: 'Fechada' }).click();
  await field(page, 'Residência:').click();
  await page.getByRole('searchbox').fill('502B');
  await page.getByRole('radio', { name: '502B' }).click();
  await tap(page, 'Selecionar');
  await tap(page, 'Filtrar');
  await expect(page.locator('item-card')).toHaveText([
    /Aniversário.*Data: /,
    /Troca.*De .* até /,
    /Pintura.*Fechada/s,
  ]);
  await expect(card(page, 'Pintura').locator('item-row').getByRole('button')).toHaveCount(0);
});

test('whoever lives in the unit can have let a visitor in, and the gate keeps its place in the list', async ({
  app,
  server,
}) => {
  const unit = unitNamed(server, '204C');
  // Adds a second resident, who did not create the liberations. Choosing him later shows that the
  // approver need not be the creator.
  addToUnit(unit, server.add('users', { firstName: 'Rui', lastName: 'Lima' }), 'users');
  // Twelve liberations, days 10 to 21, push the oldest far down the list. Starting at 10 keeps the
  // day at two digits, as the date string needs.
  for (let day = 10; day < 22; day++)
    addGateOccurrence(server, `Visita ${day}`, {
      subType: 'ACCESS',
      residence: unit._id,
      condoContacts: [wagner(server)._id],
      createdBy: personOf(server, 'julia')._id,
      createdAt: `2020-01-${day}T12:00:00Z`,
    });
  const page = await app.open({ as: 'severino@lotmira.test', at: 'gate.access.liberation' });
  const oldest = card(page, 'Visita 10');
  // Scrolling to the last card can bring further ones, so this repeats until the oldest appears.
  // The short inner timeout makes each round quick.
  await expect(async () => {
    await page.locator('item-card').last().scrollIntoViewIfNeeded();
    await expect(oldest).toBeVisible({ timeout: 500 });
  }).toPass();
  await tap(oldest, 'Wagner Brandão');
  await tap(page, 'Criar acesso');
  await tap(page, 'QRCode');
  await expect(page.locator('app-qrcode')).toBeVisible();
  await tap(page, 'Voltar');
  await expect(page.locator('gate-new-access-page')).toHaveCount(0);
  await tap(oldest, 'Wagner Brandão');
  await tap(page, 'Criar acesso');
  await tap(page, 'Editar');
  await field(page, 'Nome completo: *').fill('Wagner Brandão Neto');
  await tap(page, 'Salvar');
  await field(page, 'Unidade:').click();
  await page.getByRole('searchbox').fill('204C');
  await page.getByRole('radio', { name: '204C' }).click();
  await tap(page, 'Selecionar');
  await select(page, 'Liberado por', 'Rui Lima');
  await tap(page, 'Entrada');
  await expect(page.locator('gate-new-access-page')).toHaveCount(0);
  expect(server.data.accesses.at(-1)).toMatchObject({ approvedByName: 'Rui Lima', residence: unit._id });
  // Waits for the query that names a liberation by its id. Checking the position earlier would say
  // nothing about whether the refresh moves the list.
  await expect.poll(() => queriesTo(server, /occurrences$/).some(({ _id }) => !!_id)).toBe(true);
  await expect(oldest).toBeInViewport();
  await expect(oldest).toContainText('Wagner Brandão Neto');
});

test('the rules for visitors are saved without overwriting the changes of another user', async ({
  app,
  server,
}) => {
  // A missing setting counts as switched on. The switch must show it so, and the save writes it
  // out as true.
  delete rulesOf(server)['useShouldCall'];
  const page = await app.open({ as: 'helena@lotmira.test', at: 'gate.access.liberation' });
  await tap(page, 'Configurações');
  const toggle = (name: string | RegExp) => page.getByRole('switch', { name });
  await expect(toggle(/^Interfonar/)).toBeChecked();
  await expectAccessible(page);
  const maxDays = field(page, 'Prazo máximo para criar uma liberação (em dias)');
  for (const refused of ['10000', '-1']) {
    // A valid value first enables the button, so its disabled state afterwards is surely due to
    // the refused value.
    await maxDays.fill('30');
    await expect(page.getByRole('button', { name: 'Salvar' })).toBeEnabled();
    await maxDays.fill(refused);
    await expect(page.getByRole('button', { name: 'Salvar' })).toBeDisabled();
  }
  await maxDays.fill('0');
  await expect(page.getByText('o sistema utilizará o padrão de 180 dias')).toBeVisible();
  // The order matters: the RG is first made required and then unavailable, which locks its
  // "required" switch and drops that choice from what is saved.
  for (const name of ['CPF: obrigatório', 'RG: obrigatório', 'RG: disponível', 'Parente'])
    await toggle(name).click();
  await expect(toggle('RG: obrigatório')).toBeDisabled();

  // Another user changes the rules meanwhile.
  const condo = server.data.condos[0]!;
  rulesOf(server)['gateKeeperMustRegisterResidence'] = true;
  Object.assign(condo['generalParams'] as object, { residences: { residentCanViewVoter: false } });
  // Copied after the other user's changes, so the expected result contains them. The later save
  // must add its own changes to these and not restore what the form had loaded.
  const before = structuredClone(rulesOf(server));
  server.fail({ method: 'PUT', path: 'condos/:condo', how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível atualizar os parâmetros, tente novamente');
  await tap(page, 'Salvar');
  await expectToast(page, 'Dados atualizados com sucesso');
  expect(condo['generalParams']).toEqual({
    residences: { residentCanViewVoter: false },
    accessLiberation: {
      ...before,
      maxDays: 180,
      useShouldCall: true,
      availableFields: {
        ...(before['availableFields'] as object),
        rg: { available: false },
        cpf: { available: true, required: true },
      },
      availableVisitorTypes: { ...(before['availableVisitorTypes'] as object), RELATIVE: false },
    },
  });
  await tap(page, 'Configurações');
  await expect(toggle('Parente')).not.toBeChecked();
});

test("a resident's own code is shown only when the gate's controller has made one", async ({
  app,
  page,
  server,
}) => {
  // Three minutes before midnight, so that five minutes of validity end at 00:02 on the next day.
  await page.clock.setFixedTime('2026-03-10T23:57:00-03:00');
  // The controller reports success but delivers an empty code. The app must show the hint about
  // the connection instead of an empty picture.
  server.fail({
    path: /fastQrCode/,
    how: 'malformed',
    body: '{"result":{"resp_qr_code":"OK","qr_code":""}}',
  });
  await app.open({ as: MARCOS });
  await tap(page, 'QR Code de acesso');
  await expect(page.getByText('Pode ser que seu(sua) condomínio esteja sem conexão')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Válido aproximadamente até às 00:02')).toBeVisible();
  await expectAccessible(page);
  const code = page.locator('app-qrcode img');
  const first = await code.getAttribute('src');
  await tap(page, 'Gerar outro código');
  await expect(code).not.toHaveAttribute('src', first!);
  await tap(page, 'Como funciona');
  expect(await readAlert(page)).toMatch(/duração de 5 minutos para uso.\nEste código possui 1 créditos/);
});

test("a resident's own code stays while it is shown, whatever was saved before", async ({
  app,
  page,
  server,
}) => {
  await page.clock.install();
  await app.open({ as: MARCOS });
  const release = await hold(page, /panics/);
  const request = page.waitForRequest(/panics/);
  // Keeps the button pressed for 700 ms, as a plain click is too short for it.
  await page.getByRole('button', { name: 'Botão de Pânico' }).click({ delay: 700 });
  await request;
  // Lets the app give up on the request that is still held. Its real answer arrives later, while
  // the code is on screen.
  await page.clock.runFor(10_000);
  await readAlert(page);
  await tap(page, 'QR Code de acesso');
  await expect(page.locator('app-qrcode img')).toBeVisible();
  const reply = page.waitForResponse(/panics/);
  release();
  await reply;
  // Runs timers that the late answer may have started. The code page has to be still there
  // afterwards, as the next tap needs it.
  await page.clock.runFor(5000);
  await tap(page, 'Como funciona');
  await readAlert(page);
  // Another one would be generated by another request.
  expect(sent(server, 'GET', /fastQrCode/)).toHaveLength(1);
});
