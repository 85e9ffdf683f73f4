/*
 * Checks what lists and records show after a write when loading them again is slow or refused, or
 * when the reply to the write comes too late. Three tables of cases feed loops that make one test
 * per entry, and single tests cover the remaining situations. A test prepares the mock server's
 * data, opens the page, sets up held requests, failures or a controlled clock, and only then acts.
 * This order matters: set up earlier, they would affect the opening of the page instead of the
 * write or the reload after it.
 */
import type { Locator, Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { type App, expect, type MockServer, test } from './app';
import { ADMIN, seedAccounts, submitForm, tapRowAction } from './finance-steps';
import { addGateOccurrence } from './gate-steps';
import { sign } from './signature';
import {
  card,
  field,
  hold,
  personOf,
  readAlert,
  row,
  section,
  takeOption,
  tap,
  title,
  unitNamed,
} from './steps';
import { queriesTo } from './visitor-steps';

/**
 * Both are locators, which search the page anew at each use. They can therefore be returned before
 * the new state is visible.
 */
interface Changed {
  /** The outdated row, card or button, which must not be visible any more. */
  readonly old: Locator;
  /**
   * What has to appear once loading again has succeeded.
   */
  readonly now: Locator;
}

/**
 * One entry of the first table. `open` runs before the reload is held and `change` while it is
 * held, so `change` must not wait for reloaded data.
 */
interface Case {
  readonly open: (app: App, page: Page, server: MockServer) => Promise<unknown>;
  readonly change: (page: Page) => Promise<Changed>;
  /** The request that loads the list or record again: its address, and its path at the mock server. */
  readonly address: RegExp;
  readonly path: string;
}

/**
 * Adds the same person each time. `more` decides where he stands: `condosRequester` makes him ask
 * to be let in, `condos` makes him a member already.
 */
const newcomer = (server: MockServer, more: object) =>
  server.add('users', { firstName: 'Rui', lastName: 'Lima', ...more });

const cases: Record<string, Case> = {
  'a transaction of another value': {
    async open(app, page, server) {
      // Starts an account at 0 and books one transaction of 10 in it, which the list shows as `R$
      // 10,00`.
      const { book } = await seedAccounts(page, server, { Obras: 0 });
      book('Pintura', 10);
      await app.open({ as: ADMIN, at: 'finance-transactions' });
      await expect(row(page, 'R$ 10,00')).toBeVisible();
    },
    async change(page) {
      await tapRowAction(page, 'Pintura', 'Editar transação');
      await field(page, 'Valor*').fill('999,00');
      await submitForm(page);
      return { old: row(page, 'R$ 10,00'), now: row(page, 'R$ 999,00') };
    },
    address: /finance-transactions\?/,
    path: 'condos/:condo/finance-transactions',
  },
  'somebody who was let into the condominium': {
    async open(app, page, server) {
      newcomer(server, { condosRequester: [server.data.condos[0]!._id] });
      await app.open({ as: ADMIN, at: 'residents' });
      await tap(row(page, 'Rui Lima'), 'Analisar solicitação');
    },
    async change(page) {
      await tap(page, 'Aceitar');
      await readAlert(page, 'Sim');
      // The button exists only while the request is unanswered, so it tells the outdated record
      // from the new one.
      return { old: page.getByRole('button', { name: 'Aceitar' }), now: page.getByText('Perfil') };
    },
    address: /condos\/\w+\/users\/\w+\?/,
    path: 'condos/:condo/users/:user',
  },
};

for (const [name, { open, change, address, path }] of Object.entries(cases))
  test(`the outdated state of ${name} is not shown while it is loaded again, nor when that fails`, async ({
    app,
    page,
    server,
  }) => {
    await open(app, page, server);
    // Held from here on, so the first load went through and the one after the write does not.
    const release = await hold(page, address);
    const { old, now } = await change(page);
    await expect(old).toBeHidden();
    // Armed before the release, so that the held load is the one refused. The outdated state must
    // stay away in both phases: while waiting and after the failure.
    server.fail({ method: 'GET', path, how: 'refuse' });
    release();
    await expect(page.getByRole('button', { name: 'Tentar novamente' })).toBeVisible();
    await expect(old).toBeHidden();
    // The refusal has been used up, so this attempt gets the new data.
    await tap(page, 'Tentar novamente');
    await expect(now).toBeVisible();
    await expect(old).toBeHidden();
  });

/** Opens a unit that Rui has asked to join, and returns the section with his request. */
async function openRequests(app: App, page: Page, server: MockServer) {
  // Rui already belongs to the condominium and asks only for the unit, so his request appears on
  // the unit's page.
  const rui = newcomer(server, { condos: [server.data.condos[0]!._id] });
  addToUnit(unitNamed(server, '502B'), rui, 'requesters');
  await app.open({ as: ADMIN, at: 'residences' });
  await tap(page, '502B');
  const requests = section(page, 'Solicitações:');
  await expect(requests).toContainText('Rui Lima');
  return requests;
}

test("a unit shows its people as they are after a change, even if they can't be loaded again", async ({
  app,
  page,
  server,
}) => {
  const requests = await openRequests(app, page, server);
  // Holding the approval leaves time to arm the next failure between the tap and the reload that
  // follows the reply.
  const release = await hold(page, /approve$/);
  // Starts listening before the tap, so the request can't be missed.
  const approval = page.waitForRequest(/approve$/);
  await tap(requests, 'Aceitar');
  await readAlert(page, 'Sim');
  await approval;
  server.fail({ method: 'GET', path: 'condos/:condo/residences/:residence', how: 'refuse' });
  release();
  await expect(page.getByText('Não foi possível atualizar os dados da(o) unidade.')).toBeVisible();
  await expect(requests).toBeHidden();
  // The reload was refused, so the page has to move Rui from the requests to the residents on the
  // strength of the successful approval alone.
  await expect(section(page, 'Condôminos:')).toContainText('Rui Lima');
});

test('a slow load does not bring back a request that was answered meanwhile', async ({
  app,
  page,
  server,
}) => {
  const requests = await openRequests(app, page, server);
  // Coming back to the page shows its people at once, while its lists are loaded again.
  await tap(section(page, 'Pessoas autorizadas:'), 'Adicionar');
  await expect(title(page)).toHaveText(/visitante/i);
  // Keeps one of the lists loading, so that the load begun on coming back is still unfinished when
  // the request is rejected.
  const release = await hold(page, /residences\/\w+\/pets/);
  await tap(page, 'Voltar');
  await tap(requests, 'Rejeitar');
  await readAlert(page, 'Sim');
  await expect(requests).toBeHidden();
  release();
  // The pets appear when the held load is done. Only then does the next check tell whether that
  // load has brought the request back.
  await expect(section(page, 'Pets:')).toBeVisible();
  await expect(requests).toBeHidden();
});

/**
 * One entry of the second table: a write that succeeds on the server although the app gives up
 * waiting for it.
 */
interface LateCase {
  /** The path of the write that the service answers only after the timeout. */
  readonly path: RegExp;
  /**
   * How far the clock is moved on; it has to reach the app's timeout for this request.
   */
  readonly timeoutMs: number;
  /** Opens the page, and goes on until one more tap on `send` sends the write. */
  readonly prepare: (app: App, page: Page, server: MockServer) => Promise<unknown>;
  readonly send: string;
  /**
   * The message still appears, even though the server has carried out the write.
   */
  readonly failure: string;
  /** What only the old state offers. */
  readonly old: (page: Page) => Locator;
}

const lateCases: Record<string, LateCase> = {
  'a found object that was handed over': {
    path: /withdraw$/,
    timeoutMs: 10_000,
    async prepare(app, page) {
      await app.open({ as: 'severino@lotmira.test', at: 'lost-and-founds' });
      await tap(card(page, 'Molho de chaves'), 'Encerrar');
      await field(page, 'Nome da pessoa que retirou...').fill('José Dias');
    },
    send: 'Confirmar',
    failure: 'Não foi possível retirar o objeto',
    // Handing the object over takes its card off the list, so no card may be left.
    old: page => card(page, 'Molho de chaves'),
  },
  'somebody who was accepted': {
    path: /approve$/,
    timeoutMs: 10_000,
    async prepare(app, page, server) {
      newcomer(server, { condosRequester: [server.data.condos[0]!._id] });
      await app.open({ as: ADMIN, at: 'residents' });
      await tap(row(page, 'Rui Lima'), 'Analisar solicitação');
      await tap(page, 'Aceitar');
    },
    send: 'Sim',
    failure: 'Não foi possível aceitar o usuário',
    old: page => page.getByRole('button', { name: 'Aceitar' }),
  },
  'the new role of a janitor': {
    path: /roles$/,
    timeoutMs: 10_000,
    async prepare(app, page, server) {
      newcomer(server, { condos: [server.data.condos[0]!._id] });
      await app.open({ as: ADMIN, at: 'residents' });
      await page.getByRole('searchbox').fill('Rui Lima');
      await page.getByText('Rui Lima').click();
      await page.locator('ion-select').click();
      await page.getByRole('checkbox', { name: 'Zelador' }).click();
    },
    send: 'Ok',
    failure: 'Não foi possível alterar o perfil',
    // The `$` matches only while the text ends in `Condômino`, which must no longer be so once the
    // janitor's role is added.
    old: page => page.locator('resident-roles').filter({ hasText: /Condômino$/ }),
  },
  'a pet that was removed': {
    path: /pets/,
    timeoutMs: 30_000,
    async prepare(app, page, server) {
      const { _id: residence } = unitNamed(server, '101A');
      server.add('pets', { condo: server.data.condos[0]!._id, residence, name: 'Alf', specie: 'DOG' });
      await app.open({ as: ADMIN, at: 'residences' });
      await tap(page, '101A');
      await tapRowAction(page, 'Alf', 'Remover Cão');
    },
    send: 'Sim',
    failure: 'Não foi possível excluir o Cão',
    old: page => row(page, 'Alf'),
  },
};

for (const [name, { path, timeoutMs, prepare, send, failure, old }] of Object.entries(lateCases))
  test(`${name} is shown so, even if the reply came after the timeout`, async ({ app, page, server }) => {
    await prepare(app, page, server);
    // Proves that the locator finds the old state. Without this, the count of 0 at the end would
    // also pass for a locator that never matches.
    await expect(old(page)).toHaveCount(1);
    // The reply is due long after the timeout of 10 or 30 seconds, but the write itself takes
    // effect right away.
    server.fail({ path, how: 'late', after: 60_000 });
    // Installed once the page is ready, but before the tap that starts the timeout.
    await page.clock.install();
    await tap(page, send);
    // Waits until the server has received the write. If the clock jumped earlier, the app could
    // give up on a request that never took effect, and the old state would be right.
    await expect
      .poll(() => server.requests.some(({ method, path: sent }) => method !== 'GET' && path.test(sent)))
      .toBe(true);
    await page.clock.fastForward(timeoutMs);
    await expect(page.getByText(failure)).toBeVisible();
    // Despite the message about the failure, the page has to show what the server now holds.
    await expect(old(page)).toHaveCount(0);
  });

test('a save that reads the record first has the whole time for each of the two requests', async ({
  app,
  page,
  server,
}) => {
  await app.open({ as: ADMIN, at: 'user' });
  await expect(field(page, 'Nome')).toHaveValue('Rogério');
  await field(page, 'Nome').fill('Roger');
  // The read goes to `users/me` and the write to an identifier of 24 characters, so each pattern
  // holds just one of the two.
  const releaseRead = await hold(page, /users\/me(\?|$)/);
  const releaseWrite = await hold(page, /users\/\w{24}(\?|$)/);
  // Both waits are registered before the tap, and the destructuring follows the order of the
  // methods.
  const [reading, writing] = ['GET', 'PUT'].map(method =>
    page.waitForRequest(request => request.method() === method && request.url().includes('/users/')),
  );
  await page.clock.install();
  await tap(page, 'Salvar');
  await reading;
  // Each request takes 6 seconds of the controlled clock. That is within the 10 seconds which
  // other writes here are given, but the two together take 12, so a timeout shared by both would
  // run out.
  await page.clock.runFor(6000);
  releaseRead();
  // The second 6 seconds may start only when the write is on its way, or they would count towards
  // the read.
  await writing;
  await page.clock.runFor(6000);
  releaseWrite();
  await expect.poll(() => personOf(server, 'rogerio')).toMatchObject({ firstName: 'Roger' });
  await expect(page.getByText('Tempo máximo de requisição excedido')).toHaveCount(0);
});

test('a found object whose identifier the service has not told can be handed over', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'severino@lotmira.test', at: 'lost-and-founds' });
  // The `$` leaves longer addresses alone, such as the one for handing an object over.
  await page.route(/lost-and-founds\/?$/, async route => {
    const isNew = route.request().method() === 'POST';
    const response = await route.fetch();
    // The server has stored the object, but the app gets an empty body in place of the record and
    // so learns no identifier from it. Status and headers stay as they were.
    await route.fulfill(isNew ? { response, json: {} } : { response });
  });
  await tap(page, 'Adicionar objeto');
  await field(page, 'Título').fill('Chave tetra');
  await field(page, 'Local de identificação').fill('Calçada');
  await tap(page, 'Adicionar');
  await tap(card(page, 'Chave tetra'), 'Encerrar');
  await field(page, 'Nome da pessoa que retirou...').fill('José Dias');
  await tap(page, 'Confirmar');
  await expect(card(page, 'Chave tetra')).toHaveCount(0);
  expect(server.data.lostAndFounds.at(-1)).toMatchObject({ title: 'Chave tetra', status: 'CLOSED' });
});

test('a refusal moves nobody in a long list, whether it came there or in a form over it', async ({
  app,
  page,
  server,
}) => {
  await app.open({ as: ADMIN, at: 'advices' });
  const notice = card(page, 'Vagas de visitantes');
  // The list loads more entries as its end comes into view, so scrolling to the last card is
  // repeated until the notice is reached. The short timeout lets each attempt fail quickly and
  // scroll on.
  await expect(async () => {
    await card(page, '').last().scrollIntoViewIfNeeded();
    await expect(notice).toBeInViewport({ timeout: 500 });
  }).toPass();
  await notice.evaluate(card => card.scrollIntoView({ block: 'center' }));
  // The notice's distance from the top of the viewport, which has to be the same after each
  // refusal.
  const { y } = (await notice.boundingBox())!;
  const path = 'condos/:condo/occurrences/:occurrence';
  // A function, because each reload needs a wait of its own, started before the tap that causes
  // it.
  const reloaded = () => page.waitForResponse(/occurrences\/?\?.*limit=\d\d/);
  // With 0 digits, `toBeCloseTo` allows a difference of less than half a pixel.
  const expectSamePlace = async () => expect((await notice.boundingBox())!.y).toBeCloseTo(y, 0);

  server.fail({ method: 'DELETE', path, how: 'refuse' });
  await takeOption(notice, 'Apagar');
  const afterRemoval = reloaded();
  await tap(page.getByRole('alertdialog'), 'Apagar');
  expect(await readAlert(page)).toContain('Não foi possível apagar o aviso');
  // The list could jump when its reloaded entries arrive, so the position is compared only after
  // that.
  await afterRemoval;
  await expectSamePlace();

  await takeOption(notice, 'Editar');
  await field(page, 'Título').fill('Outro título');
  server.fail({ method: 'PUT', path, how: 'refuse' });
  await tap(page, 'Salvar');
  await readAlert(page);
  // Here the reload comes with the return from the form, not with the refused save, so the wait
  // starts just before going back.
  const afterForm = reloaded();
  await tap(page, 'Voltar');
  await afterForm;
  await expectSamePlace();
});

/**
 * One entry of the third table: how to fill a list, open it and do something with one of its rows.
 */
interface LongList {
  readonly as: string;
  /** Where the list opens: an address, or a tile of the dashboard. */
  readonly at?: string;
  readonly tile?: string;
  /** The list's own request. */
  readonly path: RegExp;
  readonly rowName?: 'item-card' | 'item-row';
  /**
   * Called with the numbers 1 to 60; the number makes each entry different from the others.
   */
  readonly add: (server: MockServer, number: number) => unknown;
  /** Does something with one row, until the list is in front again. */
  readonly act: (row: Locator, page: Page) => Promise<unknown>;
}

const parcels = {
  as: 'severino',
  at: 'gate.delivery',
  path: /occurrences$/,
  add: (server: MockServer, number: number) => addGateOccurrence(server, `Caixa ${number}`),
};

const bookings = {
  path: /reservations$/,
  add(server: MockServer, number: number) {
    const { _id: reservationLocal, condo } = server.data.reservationLocals[0]!;
    // Adding the number of milliseconds gives each booking a later start than the one before, even
    // if several are added within the same millisecond.
    const startDate = new Date(Date.now() + number).toISOString();
    // The number is also the price, which tells the bookings apart. All of them are made by julia,
    // so the same data serves her own list and the janitor's.
    server.add('reservations', {
      ...{ condo, reservationLocal, startDate, endDate: startDate, status: 'PENDING', value: number },
      residence: unitNamed(server, '204C')._id,
      createdBy: personOf(server, 'julia')._id,
    });
  },
  async act(booking: Locator, page: Page) {
    await takeOption(booking, 'Cancelar reserva');
    await readAlert(page, 'Sim');
  },
};

const longLists: Record<string, LongList> = {
  'a parcel was handed over': {
    ...parcels,
    async act(parcel, page) {
      await tap(parcel, 'Encerrar');
      await field(page, 'Retirado por:').fill('Júlia');
      await tap(page, 'Assinar');
      await sign(page);
      await tap(page, 'Salvar');
      await tap(page, 'Confirmar');
    },
  },
  "a parcel's QR code was shown": {
    ...parcels,
    // Changes nothing on the server, yet the list is still expected to be loaded once and to stay
    // in place.
    async act(parcel, page) {
      await tap(parcel, 'QR Code');
      await tap(page, 'Fechar');
    },
  },
  'a decision about a booking': { ...bookings, as: 'severino', tile: 'Controle de Reservas' },
  'a resident has cancelled a booking': { ...bookings, as: 'julia', at: 'my.reservations' },
  'a visitor was edited': {
    as: 'severino',
    tile: 'Visitantes',
    path: /contacts$/,
    rowName: 'item-row',
    // Counting from 101 to 160 keeps the names equally long, so sorting them as text gives the
    // same order as the numbers.
    add: (server, number) =>
      server.add('contacts', {
        ...{ condo: server.data.condos[0]!._id, type: 'PROVIDER', phones: [], emails: [] },
        ...{ firstName: 'Zuleica', lastName: `N${100 + number}` },
      }),
    async act(visitor, page) {
      await takeOption(visitor, 'Editar visitante');
      await field(page, 'Observações').fill('Traz escada');
      await tap(page, 'Salvar');
    },
  },
  'a place to rate was looked at': {
    as: 'julia',
    at: 'condo-rating-local',
    path: /rating-local$/,
    add: (server, number) =>
      server.add('ratingLocals', { condo: server.data.condos[0]!._id, title: `Local ${number}`, items: [] }),
    async act(place, page) {
      await tap(place, 'Avaliar');
      await tap(page, 'Fechar');
    },
  },
};

for (const [name, { as, at, tile, path, rowName = 'item-card', add, act }] of Object.entries(longLists))
  test(`a long list stays where it is after ${name}`, async ({ app, page, server }) => {
    for (let number = 1; number <= 60; number++) add(server, number);
    await app.open({ as: `${as}@lotmira.test`, at });
    if (tile) await tap(page, tile);
    // Limited to visible rows, because a page further down the stack can stay in the document
    // while hidden.
    const rows = page.locator(`${rowName}:visible`);
    // Scrolls on until there are at least 26 rows, enough for the two picked below.
    await expect(async () => {
      await rows.last().scrollIntoViewIfNeeded();
      expect(await rows.count()).toBeGreaterThan(25);
    }).toPass();
    // Counted from 0, these are the 23rd and 24th rows. The neighbour stands above the changed
    // row, so it can keep its place even if that row disappears.
    const [neighbour, changed] = [rows.nth(22), rows.nth(23)];
    await changed.evaluate(row => row.scrollIntoView({ block: 'center' }));
    // Lets a load that scrolling has started finish, so that the number of rows no longer changes.
    await expect(page.locator('ion-infinite-scroll-content:visible')).toHaveCount(0);
    const listed = await rows.count();
    const { y } = (await neighbour.boundingBox())!;
    const text = (await neighbour.textContent())!;
    // Sums up each request as page and limit, for example `0 40`.
    const loads = () => queriesTo(server, path).map(({ $page, $limit }) => `${$page} ${$limit}`);
    const before = loads().length;

    await act(changed, page);
    // Exactly one request may follow, for as many entries as were listed: 40 rows call for `0 40`.
    // Loading fewer would shorten the list and lose the position.
    await expect.poll(() => loads().slice(before)).toEqual([`0 ${listed}`]);
    // The same place must also hold the same entry, as equal coordinates alone could belong to
    // another row.
    await expect(neighbour).toHaveText(text);
    expect((await neighbour.boundingBox())!.y).toBeCloseTo(y, 0);
  });
