/*
 * Drives the reservation screens in a browser, finding controls by their Portuguese labels, and
 * checks both what is shown and what the mock server has stored or received. A test first puts
 * bookings or settings into `server.data`, then opens the app as one person under a set clock.
 * Records found or added there are live: changing one alters what the app loads next, and polling
 * one shows what a save did. The tests rely on `server.fail` refusing one matching request, so it
 * is registered right before the step meant to fail, and the retry then succeeds. Likewise `hold`
 * and the waits for requests or responses are set up before the action that triggers them.
 */
import type { Page } from '@playwright/test';
import type { Reservation } from '../mock-server/records.ts';
import { type App, expect, type MockServer, test } from './app';
import { openPdf } from './pdf';
import { sign } from './signature';
import {
  card,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  select,
  sent,
  takeOption,
  tap,
  turnWheel,
  unitNamed,
} from './steps';

/**
 * `server.fail` takes route patterns like these two as well as regular expressions; the pattern
 * form covers the list itself, while paths below it, such as a cancellation, are matched by
 * expressions like /cancel$/.
 */
const AREAS = 'condos/:condo/reservation-locals';
const BOOKINGS = 'condos/:condo/reservations';
/**
 * Milliseconds in a day. Deadlines, penalties and quota periods are stored in milliseconds
 * although the forms ask for days or months.
 */
const DAY = 86_400_000;

const group = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * The exact match matters: "7 de janeiro de 2030" is also part of the names of the 17th and the
 * 27th.
 */
const day = (page: Page, number: number) =>
  page.getByRole('button', { name: `${number} de janeiro de 2030`, exact: true });
/**
 * Returns the stored record itself, so tests can change it in place. Look it up before a rename
 * and keep the reference, because the old name no longer finds it afterwards.
 */
const areaNamed = ({ data }: MockServer, name: string) =>
  data.reservationLocals.find(area => area.name === name)!;
/**
 * Covers reading and creating alike, since both use this path, but leaves out longer paths such as
 * those ending in /cancel or /check-in.
 */
const bookingRequests = ({ requests }: MockServer) =>
  requests.filter(({ path }) => path.endsWith('/reservations'));

/** Opens the app on Monday, 7 January 2030, at 15:00. */
async function open(app: App, page: Page, person: string, at?: string) {
  // Set before the app opens, so that its first idea of "today" is already this Monday. The offset
  // of -03:00 makes local midnight 03:00 UTC, which is the form that dates in requests take.
  await page.clock.setSystemTime('2030-01-07T15:00:00-03:00');
  return app.open({ as: `${person}@lotmira.test`, at, on: page });
}

/**
 * Reaches the list through its button, whose name may carry more text such as a count, hence the
 * loose expression. Waiting for the heading keeps later steps from acting on the previous screen.
 */
async function openHistory(app: App, page: Page, person = 'severino') {
  await open(app, page, person);
  await page
    .getByRole('button', { name: /Controle de Reservas/ })
    .first()
    .click();
  await expect(page.getByRole('heading', { name: 'Histórico de reservas' })).toBeVisible();
}

/** Stores a booking: by default Júlia's, of the party room, today. */
function addBooking(server: MockServer, fields: Partial<Reservation> = {}) {
  // The given fields are spread last and so replace any default, but `condo` stays that of the
  // party room unless it is given too. Booking times hold the local wall-clock hour marked as UTC:
  // an end of 22:00Z is displayed as 22:00, not 19:00.
  const { _id, condo } = areaNamed(server, 'Salão de Festas');
  return server.add('reservations', {
    condo,
    reservationLocal: _id,
    residence: unitNamed(server, '204C')._id,
    createdBy: personOf(server, 'julia')._id,
    status: 'APPROVED',
    value: 250,
    startDate: '2030-01-07T10:00:00.000Z',
    endDate: '2030-01-07T22:00:00.000Z',
    ...fields,
  });
}

/**
 * Links the notification to the booking through `reservation`. The returned record is live, so a
 * test can poll its `read` flag.
 */
function notify(server: MockServer, person: string, type: string, { _id, condo }: Reservation) {
  return server.add('notifications', { user: personOf(server, person)._id, type, condo, reservation: _id });
}

/**
 * Fills the inputs of the prompt in order, one text for each: a blocked day takes one, a penalty
 * takes days and amount. It doesn't wait for the prompt to close, so after a rejected entry the
 * caller has to cancel it. The last tap is scoped to the prompt because the button behind it has
 * the same name.
 */
async function addEntry(page: Page, list: string, ...texts: string[]) {
  await tap(group(page, list), 'Adicionar');
  const prompt = page.getByRole('alertdialog');
  for (const [index, text] of texts.entries()) await prompt.locator('input').nth(index).fill(text);
  await tap(prompt, 'Adicionar');
}

/**
 * Only starts the report. The caller decides whether a PDF or an alert should follow.
 */
async function askForReport(page: Page) {
  await tap(page, 'Mais opções');
  await page.getByText('Gerar relatório').click();
}

const acceptTerms = (page: Page) => page.getByRole('checkbox', { name: /Li e concordo/ }).click();

// Empties the array in place, so that code already holding a reference to it sees the change.
// `void` discards the 0 that the assignment would return from the hook.
test.beforeEach(({ server }) => void (server.data.reservations.length = 0));

test('an area is created and booked once; the booking is approved, checked in and out, and in the report', async ({
  app,
  page,
  server,
  browser,
}) => {
  // Triples the timeout, because this test takes one booking through its whole life on four pages.
  test.slow();
  await open(app, page, 'rogerio', 'locals.list');
  await expect(card(page, 'Sauna')).toContainText('Desabilitado - R$ 30,00');
  await tap(page, 'Criar local');
  await expect(page.getByRole('button', { name: 'Criar', exact: true })).toBeDisabled();
  // The second Monday period starts where the first ends: the first is 08:00 to 22:00, the second
  // 22:00 to 23:59, which is removed again before saving.
  for (let count = 0; count < 2; count++) await tap(group(page, 'Segunda-feira'), 'Adicionar');
  await tap(group(page, 'Sábado'), 'Adicionar');
  // Submits with the fields still empty to bring up the validation message. The later check for
  // exactly one POST also proves that this tap sent nothing.
  await tap(page, 'Criar');
  await expect(page.getByText('* Valor da locação é obrigatório')).toBeVisible();
  await field(page, 'Nome do local').fill('Espaço gourmet');
  await field(page, 'Descrição do local').fill('Na cobertura.');
  // Typed key by key because the field formats digits as cents while they arrive: 123450 becomes
  // R$ 1.234,50 and is sent as the string '1234.50'.
  await field(page, 'Valor da locação').pressSequentially('123450');
  await field(page, 'Lotação máxima (número de pessoas)').fill('25');
  await field(page, 'Termo de locação do local').fill('Sem som alto.');
  // Uses a decimal comma. It must arrive as 30.5 days, or 2,635,200,000 ms, not as 30 or 305 days.
  await field(page, 'Prazo máximo para reservar (em dias)').fill('30,5');
  await addEntry(page, 'Itens para checklist', 'Forno');
  await addEntry(page, 'Itens para checklist', 'Taças');
  // February has no 31st, so the prompt stays open with an error and must be cancelled before the
  // next entry is added.
  await addEntry(page, 'Dias bloqueados', '31/02');
  await expect(page.getByText('Data inválida')).toBeVisible();
  await tap(page, 'Cancelar');
  await addEntry(page, 'Dias bloqueados', '19/01');
  // The two days are stored as 172,800,000 ms and the amount as the number 99.9, while the list
  // pads it to R$ 99,90.
  await addEntry(page, 'Multas', '2', '99.9');
  await expect(group(page, 'Multas')).toContainText('Até 2 dias R$ 99,90');
  await tap(page, 'Remover 22:00 às 23:59');
  await tap(page, 'Criar');
  await expect(card(page, 'Espaço gourmet')).toContainText('Disponível - R$ 1.234,50');
  expect(sent(server, 'POST', /reservation-locals$/)).toEqual([
    {
      condo: server.data.condos[0]!._id,
      name: 'Espaço gourmet',
      description: 'Na cobertura.',
      rules: 'Sem som alto.',
      value: '1234.50',
      capacity: 25,
      status: 'AVAILABLE',
      checklist: ['Forno', 'Taças'],
      pictures: [],
      rulesAttachments: [],
      periods: [1, 6].map(weekDay => ({ weekDay, startHour: '08:00', endHour: '22:00' })),
      penalties: [{ time: 2 * DAY, value: 99.9 }],
      params: {
        minTimeToReserve: 0,
        maxTimeToReserve: 30.5 * DAY,
        maxActiveReservations: 1,
        blockedDays: ['19/01'],
        defaulterCannotReserve: true,
        residentCanReserve: true,
        needApproval: true,
        useCondoReservationQuota: true,
      },
    },
  ]);

  // `browser.newPage` gives each page its own context, so three people can be logged in side by
  // side. Pages made this way are closed by the test itself at its end.
  const [julia, marcos, gate] = await Promise.all([0, 1, 2].map(() => browser.newPage()));
  // Both residents fill in the form for the same day before either submits, so the second one
  // works with a calendar that is out of date by the time of the request.
  for (const [phone, person] of [
    [julia, 'julia'],
    [marcos, 'marcos'],
  ] as const) {
    await open(app, phone, person, 'my.reservations');
    await expect(phone.getByText('Você ainda não efetuou nenhuma reserva.')).toBeVisible();
    await tap(phone, 'Nova reserva');
    await expect(card(phone, 'Sauna')).toContainText('Indisponível');
    // Residents are not offered this area, whereas the gatekeeper does see it in the booking test
    // below.
    await expect(card(phone, 'Sala de reuniões')).toHaveCount(0);
    await tap(card(phone, 'Espaço gourmet'), 'Reservar');
    await expect(day(phone, 12)).toBeEnabled();
    // Each day is closed for another reason: the 5th is a Saturday but already past, the 8th is a
    // Tuesday, which has no period, and the 19th is a Saturday that was blocked. The 12th is a
    // Saturday with none of these obstacles.
    for (const closed of [5, 8, 19]) await expect(day(phone, closed)).toBeDisabled();
    await day(phone, 7).click();
    // The chosen day is today, so the stay falls within the two-day penalty and the resident is
    // told the amount before accepting the terms.
    await expect(phone.getByText('Restando até 2 dias R$ 99,90')).toBeVisible();
    await acceptTerms(phone);
  }
  await field(julia, 'Observações').fill('Aniversário');
  // Scoped to the modal because the area cards behind it have buttons with the same name.
  await tap(julia.locator('ion-modal'), 'Reservar');
  await expect(julia.locator('reservation-card')).toContainText(
    /Data: 07\/01\/2030 - 08:00 até 22:00.*Valor: R\$ 1.234,50.*Unidade: 204C.*Pendente/,
  );
  await tap(marcos.locator('ion-modal'), 'Reservar');
  expect(await readAlert(marcos)).toContain('Não foi possível reservar este local.');
  const { _id, periods } = areaNamed(server, 'Espaço gourmet');
  // Unlike the stored start and end, `date` is a real instant: 03:00 UTC is midnight of 7 January
  // at -03:00. The first period is the Monday one.
  const booking = { date: '2030-01-07T03:00:00.000Z', period: periods[0]!._id, reservationLocal: _id };
  // Marcos's attempt is recorded too, although it was refused, which shows that the service and
  // not the form turned him away.
  expect(sent(server, 'POST', /\/reservations\/?$/)).toEqual([
    { ...booking, residence: unitNamed(server, '204C')._id, observation: 'Aniversário' },
    { ...booking, residence: unitNamed(server, '502B')._id },
  ]);
  // Returning to the choice of day must show the booking made meanwhile: the 7th was selectable
  // for Marcos before and is now marked and disabled.
  await marcos.getByRole('button', { name: 'Alterar' }).first().click();
  await expect(day(marcos, 7)).toHaveClass(/reserved/);
  await expectAccessible(marcos);
  await expect(day(marcos, 7)).toBeDisabled();

  await open(app, gate, 'severino');
  // The name must begin with a number here, as a new booking is waiting; `openHistory` accepts the
  // button without one.
  await gate.getByRole('button', { name: /^\d+ Controle de Reservas/ }).click();
  const listed = card(gate, 'Espaço gourmet');
  await expect(listed).toContainText(/NOVA.*Reservada por: Júlia Ferraz - 204C.*Observações: Aniversário/);
  await takeOption(listed, 'Aprovar reserva');
  expect(await readAlert(gate, 'Sim')).toContain('a reserva de Espaço gourmet, realizada por Júlia - 204C?');
  await expect(listed).toContainText('Aprovada');
  await expect(listed).not.toContainText('NOVA');
  // Check-in and check-out go through the same form, so both are tested with the same steps.
  for (const kind of ['Check-in', 'Check-out']) {
    await takeOption(listed, kind);
    // Items start out as in order, so one click marks the glasses as faulty. The untouched oven is
    // later stored with status true and an empty description.
    await gate.getByRole('checkbox', { name: 'Taças' }).click();
    await field(group(gate, 'Taças'), 'Observação').fill('Falta uma');
    await expectAccessible(gate);
    await tap(gate, 'Assinatura');
    await sign(gate);
    await tap(gate.locator('signature-modal'), 'Salvar');
    // The form below has its own "Salvar" button, so the signature dialog must be gone before that
    // name is used again.
    await expect(gate.locator('signature-modal')).toHaveCount(0);
    await tap(gate, 'Salvar');
    await tap(gate, 'Sim');
    await expect(gate.getByText(`${kind} salvo com sucesso`)).toBeVisible();
    // Choosing the option a second time opens the stored record for reading: it names who carried
    // it out, shows one image and has no save button.
    await takeOption(listed, kind);
    await expect(gate.locator('ion-modal')).toContainText(
      /Nada consta.*Falta uma.*Executado por: Severino Lima/,
    );
    await expectAccessible(gate);
    await expect(gate.locator('file-strip img')).toHaveCount(1);
    await expect(gate.getByRole('button', { name: 'Salvar' })).toHaveCount(0);
    await tap(gate, 'Fechar');
  }
  // The check-out signature was the last upload, so its id is that of the newest file.
  expect(server.data.reservations[0]!['checkOut']).toMatchObject({
    items: [
      { item: 'Forno', status: true, description: '' },
      { item: 'Taças', status: false, description: 'Falta uma' },
    ],
    signature: server.data.files.at(-1)!._id,
  });

  await askForReport(gate);
  const pdf = await openPdf(gate);
  // The clock keeps running after it was set, so only the hour is certain.
  expect(pdf.name).toMatch(/^Reservas_07-01-2030_15h\d\dm\d\ds\.pdf$/);
  expect(pdf.text).toContain(
    'Júlia Ferraz 204C Espaço gourmet Aprovada 07/01/30 - 08:00 até 22:00 R$ 1.234,50 TOTAL R$ 1.234,50',
  );
  await Promise.all([julia, marcos, gate].map(phone => phone.close()));
});

test.describe('booking', () => {
  test('the gatekeeper chooses day, period, unit and terms, and keeps them when the service refuses', async ({
    app,
    page,
    server,
  }) => {
    const area = areaNamed(server, 'Quadra');
    // With a limit of zero the service refuses even a first booking. Raising it to 1 further down
    // lets the same form go through without anything being entered again, which proves that the
    // choices were kept.
    area.params.maxActiveReservations = 0;
    await open(app, page, 'severino', 'reserve.local');
    await expect(card(page, 'Sala de reuniões')).toBeVisible();
    // Registered after the areas are on screen, so it is the form's own request for bookings that
    // fails.
    server.fail({ path: BOOKINGS, how: 'refuse' });
    await tap(card(page, 'Quadra'), 'Reservar');
    await expect(page.getByText('Não foi possível buscar os espaços para reserva.')).toBeVisible();
    await tap(page, 'Tentar novamente');

    const modal = page.locator('ion-modal');
    // Submits and expects the toast for the first choice still open. The calls below follow the
    // order of the checks: day, period, then unit. The terms come last and are reported in an
    // alert instead.
    const refused = async (words: string) => {
      await tap(modal, 'Reservar');
      await expect(page.locator('ion-toast').getByText(words)).toBeVisible();
    };
    await refused('Selecione uma data');
    await day(page, 7).click();
    await expect(modal.locator('item-row')).toHaveText(['16:00 às 18:00', '18:00 às 20:00']);
    await refused('Selecione um período');
    await tap(page, '18:00 às 20:00');
    await refused('Selecione a residência que irá locar');
    await field(page, 'Unidade que irá locar').click();
    await page.getByRole('radio', { name: '101A' }).click();
    await tap(page, 'Selecionar');
    await expect(field(page, 'Unidade que irá locar')).toHaveValue('101A');
    await expectAccessible(page);
    await tap(modal, 'Reservar');
    expect(await readAlert(page)).toContain('Leia os termos de locação');
    await acceptTerms(page);
    await tap(modal, 'Reservar');
    expect(await readAlert(page)).toContain('Limite de reservas atingidos');

    area.params.maxActiveReservations = 1;
    await tap(modal, 'Reservar');
    await expect(page).toHaveURL(/dashboard$/);
    // The chosen period starts at 18:00 local time and is stored as 18:00Z, following the
    // wall-clock convention for bookings.
    expect(server.data.reservations).toMatchObject([
      { residence: unitNamed(server, '101A')._id, startDate: '2030-01-07T18:00:00.000Z' },
    ]);
  });

  test('the form waits for the service however long it takes', async ({ app, page }) => {
    await open(app, page, 'severino', 'reserve.local');
    // Both the hold and the wait for the request are in place before the tap, which would
    // otherwise let the request slip by unnoticed.
    const release = await hold(page, /reservations\?/);
    const request = page.waitForRequest(/reservations\?/);
    await tap(card(page, 'Quadra'), 'Reservar');
    await request;
    // Fires the page's timers for 31 seconds while the answer is held back, so a shorter timeout
    // in the app would show itself without the test really waiting.
    await page.clock.runFor(31_000);
    release();
    await expect(day(page, 8)).toBeVisible();
  });

  test('the pictures of an area start again after the last; a resident without a unit cannot book', async ({
    app,
    page,
    server,
  }) => {
    personOf(server, 'julia').residencesUser = [];
    await open(app, page, 'julia', 'reserve.local');
    const room = card(page, 'Salão de Festas');
    await room.scrollIntoViewIfNeeded();
    // Every pass checks the visible picture and then scrolls by one width: 1, 2, and 1 again after
    // the last. The final scroll leaves picture 2 in view, which is the one opened next.
    for (const shown of [1, 2, 1]) {
      await expect(room.getByRole('button', { name: `Ver foto ${shown} de 2` })).toBeInViewport({
        ratio: 0.9,
      });
      await room.locator('.track').evaluate(track => track.scrollBy(track.clientWidth, 0));
    }
    await tap(room, 'Ver foto 2 de 2');
    await expect(page.getByText('2 / 2')).toBeVisible();
    await tap(page, 'Fechar');
    await tap(room, 'Reservar');
    expect(await readAlert(page)).toContain('Somente condôminos com unidade podem efetuar reservas.');
  });
});

test.describe("a resident's own", () => {
  test('a cancellation warns of penalties, and is shown even if the booking cannot be reloaded', async ({
    app,
    page,
    server,
  }) => {
    const news = notify(server, 'julia', 'RESERVATION-APPROVED', addBooking(server));
    // Created by Júlia but for another unit, so it must not be listed. The `booking` locator
    // expects a single card and would fail if this one appeared.
    addBooking(server, { residence: unitNamed(server, '502B')._id });
    await open(app, page, 'julia');
    await page.getByRole('button', { name: /^\d+ Reservas/ }).click();
    const booking = page.locator('reservation-card');
    await expect(booking.getByRole('img', { name: 'Não lido' })).toBeVisible();

    server.fail({ method: 'PUT', path: /cancel$/, how: 'refuse' });
    await takeOption(booking, 'Cancelar reserva');
    // The wait starts before the confirmation so that the reload after the refused cancellation is
    // not missed.
    const reloaded = page.waitForResponse(/reservations\?/);
    expect(await readAlert(page, 'Sim')).toContain('sujeito as multas de seu(sua) condomínio! Deseja');
    await expect(page.getByText('Não foi possível cancelar sua reserva. Tente novamente')).toBeVisible();
    await expect(booking).toContainText('Aprovada');
    await expect.poll(() => news.read).toBe(true);

    // That reload must be over before the next failure is registered, or it would use the failure
    // up and the reload after the second cancellation would succeed.
    await reloaded;
    server.fail({ path: BOOKINGS, how: 'refuse' });
    await takeOption(booking, 'Cancelar reserva');
    await tap(page, 'Sim');
    await expect(booking).toContainText(/Cancelada por: Júlia Ferraz.*Status: Cancelada/);
    await expect(booking.getByRole('button', { name: 'Opções' })).toHaveCount(0);
  });

  test('further pages use the filter that was applied, not the one that is being edited', async ({
    app,
    page,
    server,
  }) => {
    // Distinct values from 1 to 17 make the order visible and tell which booking ends the list.
    for (let value = 1; value <= 17; value++) addBooking(server, { value });
    await open(app, page, 'julia', 'my.reservations');
    await tap(page, 'Filtros');
    await select(page, 'Ordenar por', 'Menor valor');
    await tap(page, 'Filtrar');
    const bookings = page.locator('reservation-card');
    await expect(bookings.first()).toContainText('R$ 1,00');
    // Chosen but not applied yet. All bookings are in the party room, so if this value leaked into
    // the next page request, the list would stop short of R$ 17,00.
    await select(page, 'Local', 'Quadra');
    // Scrolling to the last card loads another page, which brings a new last card, so the step is
    // repeated until the dearest booking appears.
    await expect(async () => {
      await bookings.last().scrollIntoViewIfNeeded();
      expect(await bookings.last().innerText()).toContain('R$ 17,00');
    }).toPass();
    await expect(bookings).toHaveCount(17);
    await tap(page, 'Filtrar');
    await expect(bookings).toHaveCount(0);
    await tap(page, 'Resetar');
    await expect(bookings.first()).toContainText('R$ 17,00');
  });
});

test.describe("the staff's list", () => {
  test('the report contains all bookings of the listed month, or is not created at all', async ({
    app,
    page,
    server,
  }) => {
    test.slow();
    // The days run from 1 to 28, so all bookings stay within February: number 27 falls on the 28th
    // and number 28 on the 1st. Every hundredth is pending, which makes 20 pending and 1980 done.
    // Values go from 0.01 to 20.00 without repeating.
    for (let number = 1; number <= 2000; number++) {
      const date = `2030-02-${String(1 + (number % 28)).padStart(2, '0')}`;
      const status = number % 100 ? 'DONE' : 'PENDING';
      addBooking(server, {
        status,
        value: number / 100,
        startDate: `${date}T10:00:00.000Z`,
        endDate: `${date}T22:00:00.000Z`,
      });
    }
    // These ids match no record, so the card has to cope without area, unit or person. A
    // cancellation without a known author is attributed to "Sistema".
    const gone = {
      reservationLocal: 'gone',
      residence: 'gone',
      createdBy: 'gone',
      status: 'CANCELED',
      value: 0,
    };
    // Starts later than all the others, so it comes first in the list. Its end at 23:00 keeps it
    // out of the count of rows ending at 22:00 below.
    addBooking(server, {
      ...gone,
      startDate: '2030-02-28T18:00:00.000Z',
      endDate: '2030-02-28T23:00:00.000Z',
    });
    await openHistory(app, page);
    await expect(page.getByText('Nenhuma reserva encontrada no período selecionado...')).toBeVisible();
    await expectAccessible(page);
    await tap(page, 'Próximo mês');
    await tap(page, 'Filtrar');
    await expect(page.locator('reservation-card').first()).toContainText('Cancelada por: Sistema');
    await expect(page.locator('reservation-card').first()).not.toContainText(/undefined|null/);
    // The bounds are the first and last millisecond of February in local time, which is three
    // hours behind UTC.
    expect(bookingRequests(server).at(-1)!.query['startDate']).toEqual({
      $gte: '2030-02-01T03:00:00.000Z',
      $lte: '2030-03-01T02:59:59.999Z',
    });
    await tap(page, 'Filtrado de 01/02/30 até 28/02/30');
    // Selected but not applied, so the report must still cover February.
    await tap(page, 'Hoje');

    // Refuses one request for the report's bookings. The result must be an alert, not a report
    // with part of the rows.
    server.fail({ path: BOOKINGS, how: 'refuse' });
    await askForReport(page);
    expect(await readAlert(page)).toContain('Houve um problema na geração do relatório.');
    await askForReport(page);
    const pdf = await openPdf(page);
    expect(pdf.pages[0]).toContain(
      'de 1/02/2030 até 28/02/2030 Aprovadas: 0 | Pendentes: 20 | Canceladas: 1 | Canceladas com multa: 0 | Concluídas: 1980.',
    );
    // As every value is unique, 2000 different matches mean that no booking was lost or replaced
    // by a repeated one.
    expect(new Set(pdf.text.match(/22:00 R\$ \S+/g)).size).toBe(2000);
    // All values add up to 20,010.00. The pending ones, 1.00 to 20.00, make 210.00 and are left
    // out, which gives 19,800.00.
    expect(pdf.pages.at(-1)).toContain('TOTAL R$ 19.800,00');
  });

  test('a check-in is saved only after its signature was uploaded, and can be repeated after a failure', async ({
    app,
    page,
    server,
  }) => {
    const booking = addBooking(server);
    await openHistory(app, page, 'adilson');
    await takeOption(card(page, 'Salão de Festas'), 'Check-in');
    // Saves while the upload is held back, so the form has to show that it is waiting. The upload
    // is released at the end, and the caller registers beforehand whether it fails.
    const signThenSave = async () => {
      const release = await hold(page, /files\/upload/);
      await tap(page, 'Assinatura');
      await sign(page);
      await tap(page.locator('signature-modal'), 'Salvar');
      await expect(page.locator('signature-modal')).toHaveCount(0);
      await tap(page, 'Salvar');
      await expect(page.getByLabel('Enviando arquivos')).toBeVisible();
      release();
    };
    server.fail({ path: /upload$/, how: 'refuse' });
    await signThenSave();
    await expect(page.getByText('Não foi possível realizar o upload da assinatura')).toBeVisible();
    server.fail({ path: /check-in$/, how: 'refuse' });
    await signThenSave();
    // The confirmation appears only once the upload has succeeded, so there was none to answer
    // after the first attempt.
    await tap(page, 'Sim');
    expect(await readAlert(page)).toContain('Não foi possível registrar sua solicitação.');
    // Saved again without a new signature: the one already uploaded is kept when only the check-in
    // fails.
    await tap(page, 'Salvar');
    await tap(page, 'Sim');
    await expect.poll(() => booking['checkIn']).toMatchObject({ signature: server.data.files.at(-1)!._id });
  });

  test("a colleague's check-in and cancellation are shown to whoever comes second", async ({
    app,
    page,
    server,
  }) => {
    const booking = addBooking(server);
    const listed = card(page, 'Salão de Festas');
    await openHistory(app, page);
    await takeOption(listed, 'Check-in');
    // Written straight to the server after the form was opened, so the page still believes that no
    // check-in exists.
    booking['checkIn'] = {
      checkedAt: '2030-01-07T17:00:00.000Z',
      checkedBy: personOf(server, 'helena')._id,
      items: [{ item: 'Forno', status: true, description: 'Com uma mancha' }],
    };
    await tap(page, 'Salvar');
    await tap(page, 'Sim');
    expect(await readAlert(page)).toContain('O check-in desta reserva já foi salvo.');
    await expect(page.locator('ion-modal')).toContainText(/Com uma mancha.*Executado por: Helena/);
    await tap(page, 'Fechar');

    // Again changed behind the page's back: the card still offers the cancellation, and the
    // outcome shown must be the colleague's.
    booking.status = 'CANCELED';
    await takeOption(listed, 'Cancelar reserva');
    await tap(page, 'Sim');
    await expect(listed).toContainText('Cancelada');
  });

  test('the management writes to the person who booked, and cancels; then there is no check-out', async ({
    app,
    page,
    server,
  }) => {
    addBooking(server);
    const court = { reservationLocal: areaNamed(server, 'Quadra')._id };
    addBooking(server, {
      ...court,
      startDate: '2030-01-07T16:00:00.000Z',
      endDate: '2030-01-07T18:00:00.000Z',
    });
    addBooking(server, {
      reservationLocal: 'gone',
      status: 'PENDING',
      startDate: '2030-01-07T08:00:00.000Z',
      endDate: '2030-01-07T09:00:00.000Z',
    });
    await openHistory(app, page, 'helena');
    // Checks number and order, latest start first: 16:00, 10:00, 08:00. The last is recognised by
    // its status, as its area can't be found by name.
    await expect(page.locator('reservation-card')).toHaveText([/Quadra/, /Salão de Festas/, /Pendente/]);
    await expectAccessible(page);
    // The area of this booking has been deleted.
    await takeOption(page.locator('reservation-card').last(), 'Aprovar reserva');
    await expect(page.getByText('O local desta reserva não existe mais.')).toBeVisible();
    const booking = card(page, 'Salão de Festas');
    await takeOption(booking, 'Criar ocorrência privada para o locatário');
    await field(page, 'Título').fill('Barulho');
    await field(page, 'Descrição').fill('Depois das 22h.');
    await tap(page, 'Criar');
    await expect(page.getByText('Ocorrência criada com sucesso')).toBeVisible();
    // The occurrence is visible to the person who created the booking and to no other listed user.
    expect(server.data.occurrences.at(-1)!.viewers.users).toEqual([personOf(server, 'julia')._id]);

    server.fail({ path: /cancel$/, how: 'refuse' });
    await takeOption(booking, 'Cancelar reserva');
    await tap(page, 'Sim');
    await expect(page.getByText('Não foi possível cancelar essa reserva. Tente novamente')).toBeVisible();
    await takeOption(booking, 'Cancelar reserva');
    await tap(page, 'Sim');
    await expect(booking).toContainText('Cancelada por: Helena Duarte');
    // The option still opens for a cancelled booking, but only to say that nothing was recorded.
    await takeOption(booking, 'Check-out');
    await expect(page.locator('ion-modal')).toContainText('Não registrado');
    await expect(page.getByRole('button', { name: 'Salvar' })).toHaveCount(0);
  });
});

test.describe('the areas', () => {
  test('an area can be edited only once it has loaded, and changed periods must be confirmed', async ({
    app,
    page,
    server,
  }) => {
    const area = areaNamed(server, 'Salão de Festas');
    // Stands for an area stored without this setting; saving the form writes it as false.
    delete area.params['needApproval'];
    // A deep copy is needed because the save changes `area` in place, and comparing it with itself
    // would prove nothing.
    const before = structuredClone(area);
    await open(app, page, 'helena', 'locals.list');
    await expect(card(page, area.name)).toBeVisible();
    // The list is already loaded, so the failure hits the editor's own request. Without the area
    // there must be no save button, or empty fields could overwrite it.
    server.fail({ path: AREAS, how: 'refuse' });
    await takeOption(card(page, area.name), 'Editar');
    await expect(page.getByText('Não foi possível buscar os espaços para reserva.')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Salvar' })).toHaveCount(0);
    await tap(page, 'Tentar novamente');
    await field(page, 'Nome do local').fill('Salão nobre');
    await expectAccessible(page);
    await tap(page, 'Salvar');
    await expect(card(page, 'Salão nobre')).toBeVisible();
    // Everything but the name, the time of the update and the added setting must survive the save.
    // This one needs no confirmation since the periods are unchanged.
    expect(area).toMatchObject({
      ...before,
      name: 'Salão nobre',
      updatedAt: area.updatedAt,
      params: { ...before.params, needApproval: false },
    });

    await takeOption(card(page, 'Salão nobre'), 'Editar');
    await field(group(page, 'Domingo'), 'Até:').click();
    // Turns only the hour; the minutes stay at 00, giving 21:00.
    await turnWheel(page, '21');
    await expect(field(group(page, 'Domingo'), 'Até:')).toHaveValue('21:00');
    await tap(page, 'Salvar');
    expect(await readAlert(page, 'Prosseguir')).toContain('Antes de alterar horarios de reserva');
    await expect.poll(() => area.periods[0]).toEqual({ ...before.periods[0], endHour: '21:00' });
  });

  test('a save waits for the picture that is on its way', async ({ app, page, server }) => {
    const area = areaNamed(server, 'Sala de reuniões');
    await open(app, page, 'rogerio', 'locals.list');
    await takeOption(card(page, area.name), 'Editar');
    const release = await hold(page, /files\/upload/);
    await tap(page, 'Adicione fotos');
    // The wait comes first in the array and so is already listening when the tap opens the file
    // chooser.
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), tap(page, 'Do arquivo')]);
    await chooser.setFiles('src/assets/img/no-image.png');
    await expect(page.getByRole('progressbar', { name: /Enviando/ })).toBeInViewport();
    // Saved while the upload is still held: the page must stay open until the picture has an id
    // that can be stored with the area.
    await tap(page, 'Salvar');
    await expect(page.getByLabel('Enviando arquivos')).toBeVisible();
    release();
    await expect(page.locator('create-local-page')).toHaveCount(0);
    expect(area['pictures']).toEqual([server.data.files.at(-1)!._id]);
  });

  test('areas are searched, disabled and deleted, and a failure is shown', async ({ app, page, server }) => {
    await open(app, page, 'rogerio', 'locals.list');
    const cards = page.locator('item-card');
    await page.getByRole('searchbox').fill('piscina');
    await expect(page.getByText('Nenhum local encontrado para sua busca')).toBeVisible();
    // The words match in any order and without regard to case, accents or the comma.
    await page.getByRole('searchbox').fill('festas, salao');
    await expect(cards).toHaveText([/Salão de Festas/]);
    await takeOption(cards, 'Desabilitar');
    await readAlert(page, 'Desabilitar');
    await expect(cards).toContainText('Desabilitado');
    expect(areaNamed(server, 'Salão de Festas').status).toBe('DISABLED');

    server.fail({ method: 'DELETE', path: /reservation-locals/, how: 'refuse' });
    await takeOption(cards, 'Apagar');
    await readAlert(page, 'Apagar');
    // A second alert follows the confirmation, this time reporting the refusal. The area is still
    // there, so the deletion can be repeated.
    expect(await readAlert(page)).toContain('Não foi possível apagar este local.');
    await takeOption(cards, 'Apagar');
    await readAlert(page, 'Apagar');
    // The other four areas reappear because a successful deletion also clears the search.
    await expect(cards).toHaveText([/Churrasqueira/, /Quadra/, /Sala de reuniões/, /Sauna/]);
    await expect(page.getByRole('searchbox')).toHaveValue('');
  });

  test('the quota is shown at once, and what was typed stays when the stored one comes', async ({
    app,
    page,
    server,
  }) => {
    await open(app, page, 'rogerio', 'locals.list');
    const settings = page.locator('locals-list-page').getByRole('button', { name: 'Configurações' });
    // The app must have loaded the old quota before the stored one is changed, otherwise there
    // would be no difference to observe.
    await expect(settings).toBeVisible();
    const quota = server.data.condos[0]!['reservationParams'] as object;
    Object.assign(quota, { numberOfSimultaneousReservations: 7, timeOfSimultaneousReservations: 365 * DAY });
    const release = await hold(page, /reservationParams/);
    await settings.click();
    const bookings = field(page, 'Número máximo de reservas simultâneas');
    const months = field(page, 'Período das reservas simultâneas (em meses)');
    // The request is still held, so this is the value the app already had. After the release it
    // gives way to the stored 7, and 365 days are shown as 12 months.
    await expect(bookings).toHaveValue('2');
    release();
    await expect(bookings).toHaveValue('7');
    await expect(months).toHaveValue('12');

    await tap(page, 'Fechar');
    const releaseAgain = await hold(page, /reservationParams/);
    const loaded = page.waitForResponse(/reservationParams/);
    await settings.click();
    await bookings.fill('9');
    releaseAgain();
    // Saving before the answer arrives would not show whether the answer overwrites the typed 9.
    await loaded;
    await tap(page, 'Salvar');
    await expect
      .poll(() => server.data.condos[0]!['reservationParams'])
      .toMatchObject({ numberOfSimultaneousReservations: 9, timeOfSimultaneousReservations: 365 * DAY });
  });

  test('the quota can be set for the first time without touching its switch', async ({
    app,
    page,
    server,
  }) => {
    const [condo] = server.data.condos;
    delete condo!['reservationParams'];
    await open(app, page, 'rogerio', 'locals.list');
    await tap(page.locator('locals-list-page'), 'Configurações');
    const months = field(page, 'Período das reservas simultâneas (em meses)');
    // Exceeds the limit of 12 months while the number of bookings is left alone, so one attempt to
    // save brings up both messages.
    await months.fill('13');
    await tap(page, 'Salvar');
    await expect(page.getByText('Obrigatório ser maior ou igual a 1 (um).')).toBeVisible();
    await expect(page.getByText('menor ou igual a 12.')).toBeVisible();
    await field(page, 'Número máximo de reservas simultâneas').fill('3');
    await months.fill('6');
    await tap(page, 'Salvar');
    await expect(page.getByText('Dados atualizados com sucesso')).toBeVisible();
    // Six months are stored as 183 whole days, half of 365 being 182.5, and are read back as 6
    // below. The untouched switch is still saved, as false.
    expect(condo!['reservationParams']).toEqual({
      numberOfSimultaneousReservations: 3,
      timeOfSimultaneousReservations: 15_811_200_000,
      simultaneousReservationsPeriodIsFixed: false,
    });
    // The dialog has to be closed first, so that the value checked next comes from opening it
    // afresh and not from what was typed.
    await expect(months).toBeHidden();
    await tap(page.locator('locals-list-page'), 'Configurações');
    await expect(months).toHaveValue('6');
  });
});
