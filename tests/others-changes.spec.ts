/*
 * Checks what ends up on the mock server when a record has changed since the form loaded it. A
 * test takes the live record out of the server's data, opens the form in the browser, changes the
 * record in place as the other person would, then edits, saves and looks at the server again. The
 * form must have loaded before the record changes, or it would start from the new values and the
 * test would prove nothing. Simple forms are rows of a table run by one loop; flows with late
 * replies, repeated saves or several dialogs have tests of their own.
 */
import type { Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { expect, type MockServer, test } from './app';
import { tapRowAction } from './finance-steps';
import {
  attach,
  card,
  field,
  longPress,
  personOf,
  readAlert,
  row,
  section,
  takeOption,
  tap,
  unitNamed,
} from './steps';
import { expectToast, rulesOf, wagner } from './visitor-steps';

/*
 * Somebody else changes a record while a form with an older copy of it is open. Saving the form must change only what the
 * form shows.
 */

const named = (rows: readonly object[], name: string) =>
  rows.find(record => Object.values(record).includes(name))!;
/**
 * Paula is on the unit from the start, and Rui is put in front of her while her form is open.
 */
const paula = { name: 'Paula Andrade', phone: '(19) 98888-1234', parentage: 'Irmã' };
const rui = { name: 'Rui', phone: '(19) 3214-5500', parentage: '' };

/** Taps "Salvar". The change is stored, but the reply comes after the time limit. */
async function saveWithLateReply(page: Page, server: MockServer, confirmation?: string) {
  // A function, because the list of requests grows and the poll below has to count it anew.
  const writes = () => server.requests.filter(({ method }) => method === 'PUT').length;
  // Counted from here, so that writes made while the form was being opened do not matter.
  const before = writes();
  // The pattern matches any path that is not empty, so this holds for whichever record the form
  // writes.
  server.fail({ method: 'PUT', path: /./, how: 'late', after: 60_000 });
  // The fake clock has to be in place before the tap. A timer that the app had already started on
  // the real clock would not move with fastForward.
  await page.clock.install();
  await tap(page, 'Salvar');
  // Some forms ask first and send nothing until the question is answered, so this comes before the
  // wait for the request.
  if (confirmation) await readAlert(page, confirmation);
  // Time may only be moved once the request has reached the server. Exactly one more write is
  // expected, so a form that sends two fails here if both are counted.
  await expect.poll(writes).toBe(before + 1);
  // Ten seconds go by at once for the page, while the reply is not due for 60, so the app gives up
  // on it.
  await page.clock.fastForward(10_000);
  // The alert tells the user that no reply came. The form stays open behind it, and the tests go
  // on editing there.
  await readAlert(page);
}

/**
 * One row of the table. The loop uses the parts in this order: record, before, open, meanwhile,
 * edit, the click on the button, after.
 */
interface Case {
  /**
   * The login up to the "@"; the loop adds the domain.
   */
  readonly as: string;
  /**
   * The page to start on. A row without it has to find its own way to the form in "open".
   */
  readonly at?: string;
  /**
   * A function, because the rows are built before a test has its server. It must return the stored
   * object itself, not a copy, since the loop changes it and later reads the result from it.
   */
  readonly record: (server: MockServer) => object;
  /**
   * Put on the record before the app opens, so the form loads it as the old state.
   */
  readonly before?: object;
  /** The form's button, if it is neither "Salvar" nor "Atualizar". */
  readonly button?: string;
  /** Opens the form. */
  readonly open?: (page: Page) => Promise<unknown>;
  /** The change by somebody else. */
  readonly meanwhile: Record<string, unknown>;
  /**
   * Runs after the other person's change and must leave the saving to the loop.
   */
  readonly edit: (page: Page) => Promise<unknown>;
  /**
   * Only the properties named here are compared, but a plain array among them must match in length
   * and order.
   */
  readonly after: Record<string, unknown>;
}

/**
 * Each key ends the title of its test: "saving a form keeps changes that somebody else has made to
 * ...".
 */
const cases: Record<string, Case> = {
  "a condominium's further phones": {
    as: 'helena',
    at: 'condo.admin',
    record: ({ data }) => data.condos[0]!,
    meanwhile: { phones: ['1932145500', '1932145501'] },
    // The first phone may be written back in the form's own way, so any string will do for it. The
    // second must survive exactly as the other person stored it.
    edit: page => field(page, 'Nome').fill('Acácias II'),
    after: { name: 'Acácias II', phones: [expect.any(String), '1932145501'] },
  },
  "a condominium's address": {
    as: 'helena',
    at: 'condo.admin',
    record: ({ data }) => data.condos[0]!,
    meanwhile: { address: 'Rua Nova' },
    edit: page => field(page, 'Nome').fill('Acácias II'),
    after: { name: 'Acácias II', address: 'Rua Nova' },
  },
  "a condominium's other switches": {
    as: 'helena',
    at: 'condo.config',
    record: ({ data }) => data.condos[0]!,
    meanwhile: { params: { pets: 'DISABLED' } },
    // Both switches live in one "params" object, so writing back the whole loaded object would
    // undo the change to "pets". The click toggles, so "keys" ends as DISABLED only if it was on
    // before.
    edit: page => page.getByRole('switch', { name: 'Painel de chaves' }).click(),
    after: { params: { pets: 'DISABLED', keys: 'DISABLED' } },
  },
  "a condominium's other labels": {
    as: 'helena',
    at: 'condo.custom-labels',
    record: ({ data }) => data.condos[0]!,
    meanwhile: { customLabels: { condo: { singular: 'vila', plural: 'vilas' } } },
    // The plural is typed with a capital and expected in lower case. The label for the condominium
    // sits in the same object and must not be lost.
    edit: page => field(section(page, 'Rótulo de Unidade'), 'Plural').fill('Chácaras'),
    after: { customLabels: { condo: { singular: 'vila' }, residence: { plural: 'chácaras' } } },
  },
  "a folder's audience": {
    as: 'helena',
    at: 'documents',
    record: ({ data }) => named(data.folders, 'Atas'),
    open: page => takeOption(row(page, 'Atas'), 'Editar'),
    meanwhile: { canAccess: [] },
    // An empty array in the expectation matches only an empty array, so bringing back the audience
    // that was loaded would fail.
    edit: page => field(page, 'Nome').fill('Atas antigas'),
    after: { name: 'Atas antigas', canAccess: [] },
  },
  "a ticket's files": {
    as: 'marcos',
    at: 'maintenance-ticket',
    record: ({ data }) => named(data.maintenanceTickets, 'Infiltração na garagem'),
    button: 'Editar',
    open: page => takeOption(card(page, 'Infiltração na garagem'), 'Editar'),
    meanwhile: { files: ['theirs'] },
    // The file removed is the one the form had loaded, which the stored list no longer holds.
    // Taking it out must therefore leave "theirs" alone, not empty the list.
    edit: async page => {
      await field(page, 'Título*').fill('Goteira');
      await page.getByRole('button', { name: /^Remover/ }).click();
    },
    after: { title: 'Goteira', files: ['theirs'] },
  },
  "a person's phones beyond the third": {
    as: 'marcos',
    at: 'user',
    record: server => personOf(server, 'marcos'),
    // Waits for the loaded value. Were the phones changed earlier, the form might already load the
    // new ones.
    open: page => expect(field(page, 'Nome')).toHaveValue('Marcos'),
    meanwhile: { phones: ['19988880001', '19988880002', '19988880003', '19988880004'] },
    // Only the fourth phone and the new number are looked for, in any order and among whatever
    // else the lists hold.
    edit: page => field(page, 'RA').fill('2023/00123-4'),
    after: {
      phones: expect.arrayContaining(['19988880004']),
      ids: expect.arrayContaining([expect.objectContaining({ number: '2023/00123-4' })]),
    },
  },
  "a person's other phones": {
    as: 'marcos',
    at: 'user',
    record: server => personOf(server, 'marcos'),
    open: page => expect(field(page, 'Nome')).toHaveValue('Marcos'),
    meanwhile: { phones: ['19988880001', '19988880002'] },
    // The lists are merged by position: the first phone comes from the form as 19911112222, the
    // second from the other person as 19988880002.
    edit: page => field(page, 'Telefone 1').fill('19911112222'),
    after: { phones: ['19911112222', '19988880002'] },
  },
  'notification settings that the form does not show': {
    as: 'marcos',
    at: 'settings',
    record: server => personOf(server, 'marcos'),
    open: page => tap(page, 'Celular'),
    meanwhile: { params: { notifications: { 'PET-NEW': { push: false, email: true } } } },
    // The click turns push off for new notices. PET-NEW lies in the same "notifications" object
    // and must come through with its email still on.
    edit: page => page.getByRole('switch', { name: 'Novo aviso' }).click(),
    after: {
      params: {
        notifications: {
          'PET-NEW': { push: false, email: true },
          'NEW-ADVICE-OCCURRENCE': { push: false, email: false },
        },
      },
    },
  },
  "an area's status and price": {
    as: 'helena',
    at: 'locals.list',
    record: ({ data }) => named(data.reservationLocals, 'Salão de Festas'),
    open: page => takeOption(card(page, 'Salão de Festas'), 'Editar'),
    meanwhile: { status: 'UNAVAILABLE', value: 99 },
    edit: page => field(page, 'Nome do local').fill('Salão nobre'),
    after: { name: 'Salão nobre', status: 'UNAVAILABLE', value: 99 },
  },
  'the length of the quota for bookings': {
    as: 'helena',
    at: 'condo-reservation-config-modal',
    record: ({ data }) => data.condos[0]!,
    meanwhile: { reservationParams: { timeOfSimultaneousReservations: 7 * 86_400_000 } },
    // The number and the length share "reservationParams". The typed "9" must be stored as a
    // number, and the length stays at 7 × 86,400,000 ms, a week.
    edit: page => field(page, 'Número máximo de reservas simultâneas').fill('9'),
    after: {
      reservationParams: {
        numberOfSimultaneousReservations: 9,
        timeOfSimultaneousReservations: 7 * 86_400_000,
      },
    },
  },
  "a unit's other switches": {
    as: 'rogerio',
    at: 'residences',
    record: server => unitNamed(server, '502B'),
    open: async page => {
      await page.getByRole('searchbox').fill('502B');
      await tap(page, '502B');
      // Listening starts before the tap, so a quick response is not missed. It is awaited after
      // the tap, so that the old switches have arrived before the record changes.
      const loaded = page.waitForResponse(/select=params/);
      await tap(page.locator('condo-residence-details-page'), 'Configurações');
      await loaded;
    },
    meanwhile: { params: { residentCanUseVirtualKey: false } },
    edit: page => page.getByRole('switch', { name: 'Evento de pânico' }).click(),
    after: { params: { residentCanUseVirtualKey: false, residentCanUsePanicEvent: false } },
  },
  "a notice's text": {
    as: 'helena',
    at: 'advices',
    record: ({ data }) => named(data.occurrences, 'Piscina fechada para tratamento da água'),
    open: page => takeOption(card(page, 'Piscina fechada para tratamento da água'), 'Editar'),
    meanwhile: { description: 'Reabre na sexta', descriptionHtml: '<p>Reabre na sexta</p>' },
    // The text is stored twice, plain and as HTML. Only the title is edited, so both must keep the
    // new wording.
    edit: page => field(page, 'Título').fill('Piscina'),
    after: { title: 'Piscina', description: 'Reabre na sexta', descriptionHtml: '<p>Reabre na sexta</p>' },
  },
  "a ticket's unit, which a resident with a single one does not see": {
    as: 'marcos',
    at: 'maintenance-ticket',
    record: ({ data }) => named(data.maintenanceTickets, 'Infiltração na garagem'),
    button: 'Editar',
    open: page => takeOption(card(page, 'Infiltração na garagem'), 'Editar'),
    meanwhile: { residence: null },
    // Null matches only null here, so a form that sends along the unit it had loaded would fail.
    edit: page => field(page, 'Título*').fill('Goteira'),
    after: { title: 'Goteira', residence: null },
  },
  "a report's moderation of comments": {
    as: 'helena',
    at: 'privates',
    record: ({ data }) => named(data.occurrences, 'Documento do seguro para assinar'),
    open: page => takeOption(card(page, 'Documento do seguro para assinar'), 'Editar'),
    meanwhile: { params: { commentsModeration: 'REQUIRED' } },
    edit: page => field(page, 'Título').fill('Seguro'),
    after: { title: 'Seguro', params: { commentsModeration: 'REQUIRED' } },
  },
  "an action's checklist": {
    as: 'helena',
    at: 'maintenance-plan',
    record: ({ data }) => named(data.maintenanceActions, 'Limpeza da piscina'),
    before: { checklistItems: ['Fundo', 'Bordas'] },
    open: async page => {
      await tap(page, 'Piscina');
      await longPress(card(page, 'Limpeza da piscina'));
      await tap(page, 'Editar');
    },
    meanwhile: { checklistItems: ['Fundo', 'Bordas', 'Filtro'] },
    // The form loaded Fundo and Bordas, drops the first and adds Escada. Filtro, unknown to the
    // form, is put after its own items: Bordas, Escada, Filtro.
    edit: async page => {
      await tap(page, 'Remover Fundo');
      await field(page, 'Item do checklist').fill('Escada');
      await tap(page, 'Adicionar');
    },
    after: { checklistItems: ['Bordas', 'Escada', 'Filtro'] },
  },
  "an action's old period": {
    as: 'helena',
    at: 'maintenance-plan',
    record: ({ data }) => named(data.maintenanceActions, 'Limpeza da piscina'),
    open: async page => {
      await tap(page, 'Piscina');
      await longPress(card(page, 'Limpeza da piscina'));
      await tap(page, 'Editar');
    },
    meanwhile: { frequency: 86_400_000 },
    edit: page => field(page, 'Nome').fill('Limpeza'),
    after: { name: 'Limpeza', frequency: 86_400_000 },
  },
  "a unit's other emergency contacts": {
    as: 'marcos',
    record: server => unitNamed(server, '502B'),
    before: { emergencyContacts: [paula] },
    open: async page => {
      await page.getByRole('button', { name: /Minhas? Unidade/ }).click();
      await row(page, 'Paula').click();
      await tap(page, 'Editar contato de emergência');
    },
    meanwhile: { emergencyContacts: [rui, paula] },
    // With Rui in front, Paula moves from index 0 to 1 while her form is open. A save that went by
    // the old index would overwrite Rui.
    edit: page => field(page, 'Parentesco:').fill('Prima'),
    after: { emergencyContacts: [rui, { ...paula, parentage: 'Prima' }] },
  },
};

for (const [name, { as, at, record, before, button, open, meanwhile, edit, after }] of Object.entries(
  cases,
)) {
  test(`saving a form keeps changes that somebody else has made to ${name}`, async ({ app, server }) => {
    // Object.assign returns the record itself and skips an undefined "before". The reference is
    // kept because a form that renames the record would make a second search by name fail.
    const stored = Object.assign(record(server), before);
    const page = await app.open({ as: `${as}@lotmira.test`, at });
    await open?.(page);
    // "exact" counts only for a name given as a string; the pattern is already anchored at both
    // ends.
    const save = page.getByRole('button', { name: button ?? /^(Salvar|Atualizar)$/, exact: true });
    await expect(save).toBeVisible();
    // The copy is shallow: a nested object such as "params" is replaced as a whole, so the stored
    // one then holds just the keys given in the row.
    Object.assign(stored, meanwhile);
    await edit(page);
    await save.click();
    // The click does not wait for the write, hence the poll on the stored object.
    await expect.poll(() => stored).toMatchObject(after);
  });
}

test('a receipt is added to the one that somebody else has attached, and a wrong one can be taken out again', async ({
  app,
  page,
  server,
}) => {
  const expense = named(server.data.financeTransactions, 'Mudas para o canteiro da entrada');
  // Without files at the start, the attached one is the only one with a button for removal, as the
  // locator below requires.
  Object.assign(expense, { category: 'Mudas', files: [] });
  await app.open({ as: 'helena@lotmira.test', at: 'finance-transactions' });
  await tapRowAction(page, 'Mudas', 'Editar transação');
  await attach(page, 'src/assets/img/doc-icon.png');
  const remove = page.getByRole('button', { name: /^Remover/ });
  await expect(remove).toBeVisible();
  const theirs = server.data.files[0]!._id;
  Object.assign(expense, { files: [theirs] });

  // Like saveWithLateReply, but limited to this path, and the wait below is for the stored files
  // instead of the number of requests.
  server.fail({ method: 'PUT', path: /finance-transactions/, how: 'late', after: 60_000 });
  await page.clock.install();
  await tap(page, 'Salvar');
  await expect.poll(() => expense).toMatchObject({ files: [expect.any(String), theirs] });
  await page.clock.fastForward(10_000);
  await readAlert(page);
  // No reply confirmed the first save, yet its file is stored by now. The second save has to take
  // that file out and leave the other person's.
  await remove.click();
  await tap(page, 'Salvar');
  await expect.poll(() => expense).toMatchObject({ files: [theirs] });
});

test('saving a liberation does not reopen it if it was cancelled meanwhile', async ({ app, server }) => {
  server.data.condos[0]!['hardwareParams'] = {};
  const party = named(server.data.occurrences, 'Aniversário da Lia');
  const page = await app.open({ as: 'marcos@lotmira.test', at: 'access-liberation' });
  await takeOption(card(page, 'Aniversário'), 'Editar');
  await field(page, /^Descrição/).fill('Festa da Lia');
  // Changed after the form was filled in, so the form still takes the liberation for an open one.
  Object.assign(party, { status: 'CANCELED' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Esta liberação foi cancelada ou encerrada');
  expect(party).toMatchObject({ status: 'CANCELED' });
});

test('removing a visitor from a liberation keeps the one whom somebody else has added', async ({
  app,
  server,
}) => {
  server.data.condos[0]!['hardwareParams'] = {};
  const party = named(server.data.occurrences, 'Aniversário da Lia') as { condoContacts: string[] };
  // The first button for removal is taken to belong to the first contact, so the others are what
  // must remain, in their order.
  const [first, ...others] = party.condoContacts;
  const page = await app.open({ as: 'marcos@lotmira.test', at: 'access-liberation' });
  await takeOption(card(page, 'Aniversário'), 'Editar');
  await page
    .getByRole('button', { name: /^Remover/ })
    .first()
    .click();
  // The first visitor is still in the stored list, because his removal has not been saved yet.
  party.condoContacts = [first!, ...others, wagner(server)._id];
  await tap(page, 'Salvar');
  await expect.poll(() => party.condoContacts).toEqual([...others, wagner(server)._id]);
});

test('a wrong visitor who is taken out again after a late reply is no longer permitted', async ({
  app,
  page,
  server,
}) => {
  server.data.condos[0]!['hardwareParams'] = {};
  const party = named(server.data.occurrences, 'Aniversário da Lia') as { condoContacts: string[] };
  // A copy, so that the expectation stays the same whatever happens to the stored list.
  const invited = [...party.condoContacts];
  await app.open({ as: 'marcos@lotmira.test', at: 'access-liberation' });
  await takeOption(card(page, 'Aniversário'), 'Editar');
  await tap(page, 'Adicionar');
  await page.getByRole('searchbox', { name: /visitante/ }).fill('brandao');
  await page.getByRole('checkbox', { name: 'Wagner Brandão' }).click();
  await tap(page, 'Selecionar');
  await saveWithLateReply(page, server);
  expect(party.condoContacts).toEqual([...invited, wagner(server)._id]);
  // Wagner is missing from the list that the form loaded, but the first save has stored him.
  // Comparing with the loaded list alone would show no difference and leave him permitted.
  await tap(page, 'Remover Wagner Brandão');
  await tap(page, 'Salvar');
  await expect.poll(() => party.condoContacts).toEqual(invited);
});

test('an area keeps the days and periods that somebody else has added, and has its own only once', async ({
  app,
  page,
  server,
}) => {
  const area = server.data.reservationLocals.find(({ name }) => name === 'Salão de Festas')!;
  // Kept from before the changes, to build the other person's version from them.
  const { periods, params } = area;
  // Turns days into milliseconds: 7 days become 604,800,000.
  const penaltyOf = (days: number, value: number) => ({ time: days * 86_400_000, value });
  Object.assign(area, { penalties: [penaltyOf(7, 50)] });
  await app.open({ as: 'helena@lotmira.test', at: 'locals.list' });
  await takeOption(card(page, area.name), 'Editar');
  const addDay = async (day: string) => {
    await tap(page.getByRole('group', { name: 'Dias bloqueados' }), 'Adicionar');
    await page.getByPlaceholder('Ex: 25/12').fill(day);
    await readAlert(page, 'Adicionar');
  };
  await addDay('07/09');
  await tap(page.getByRole('group', { name: 'Multas' }), 'Adicionar');
  await page.getByPlaceholder('Número de dias para cancelar').fill('2');
  await page.getByPlaceholder('Valor da multa').fill('90');
  await readAlert(page, 'Adicionar');
  await tap(page.getByRole('group', { name: 'Segunda-feira' }), 'Adicionar');
  // The borrowed id merely has to be one that no period in the form has. The day is Sunday, while
  // the form adds its period on Monday.
  const theirs = { _id: server.data.condos[0]!._id, weekDay: 0, startHour: '08:00', endHour: '10:00' };
  Object.assign(area, {
    periods: [...periods, theirs],
    params: { ...params, blockedDays: ['01/01', '25/12', '12/10'] },
    // The one for seven days has another value now, and the one for a day is new.
    penalties: [penaltyOf(7, 80), penaltyOf(1, 120)],
  });
  await saveWithLateReply(page, server, 'Prosseguir');
  // 07/09 was stored by the save without a reply, so the next save must remove it as well as add
  // 08/09.
  await tap(page, 'Remover 07/09');
  await addDay('08/09');
  await tap(page, 'Salvar');
  await readAlert(page, 'Prosseguir');
  await expect.poll(() => area.params).toMatchObject({ blockedDays: ['01/01', '08/09', '12/10', '25/12'] });
  // For seven days the form's 50 wins over the 80 stored meanwhile, since both have the same time.
  // The form's own 90 follows, and the 120 for one day, which the form does not know, comes last.
  expect(area['penalties']).toEqual([penaltyOf(7, 50), penaltyOf(2, 90), penaltyOf(1, 120)]);
  const ofDay = (day: number) => area.periods.filter(({ weekDay }) => weekDay === day);
  // The form was saved twice, so a period without an id could be stored twice. Monday must hold
  // its old period and one new one at 22:00; Sunday keeps the one from the other person.
  expect([0, 1].map(day => ofDay(day).map(({ startHour }) => startHour))).toEqual([
    ['10:00', '08:00'],
    ['10:00', '22:00'],
  ]);
});

test("a resident's correction of a visitor keeps the photo and the document that the gate has added", async ({
  app,
  server,
}) => {
  server.data.condos[0]!['hardwareParams'] = {};
  const visitor = named(server.data.contacts, 'Pacheco');
  // The form thus loads a visitor with neither photo nor document, and must not write that
  // emptiness back.
  Object.assign(visitor, { picture: null, ids: [] });
  const page = await app.open({ as: 'marcos@lotmira.test', at: 'access-liberation' });
  await takeOption(card(page, 'Aniversário'), 'Editar');
  await tap(page, 'Editar Leandro Pacheco');
  await field(page, 'Nome*').fill('Leandro Reis');
  await field(page, 'CPF').fill('529.982.247-25');
  const scanned = { type: 'RG', number: '', pictures: ['front'] };
  Object.assign(visitor, { picture: 'face', ids: [scanned] });
  await tap(page, 'Atualizar');
  // The new name in the list shows that the save is done, so the record can be checked without
  // polling.
  await expect(page.getByRole('button', { name: 'Remover Leandro Reis' })).toBeVisible();
  expect(visitor).toMatchObject({
    lastName: 'Reis',
    picture: 'face',
    ids: [{ type: 'CPF', number: '529.982.247-25' }, scanned],
  });
});

test('accepting a resident keeps the owner whom another administrator has just accepted', async ({
  app,
  server,
}) => {
  const condo = server.data.condos[0]!._id;
  const unit = server.add('residences', { condo, type: 'APARTMENT', identification: '001Z', block: 'Z' });
  const [ana, rui] = ['Ana', 'Rui'].map(firstName => {
    const person = server.add('users', { firstName, lastName: 'Quaresma', condos: [condo] });
    addToUnit(unit, person, 'requesters');
    return person;
  });
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residences' });
  await page.getByText('001Z').click();
  await expect(page.getByText('Esta(e) unidade não possui proprietário')).toBeVisible();
  // The other administrator has made Ana the owner, which also takes her off the requests. The
  // open page still shows a unit without an owner, and accepting Rui must neither replace her nor
  // bring her request back.
  Object.assign(unit, { voter: ana!._id, requesters: [rui!._id] });
  await row(page, 'Rui Quaresma').getByRole('button', { name: 'Aceitar' }).click();
  await readAlert(page, 'Sim');
  await expect(page.getByText('Condômino adicionado com sucesso.')).toBeVisible();
  expect(unit).toMatchObject({ voter: ana!._id, users: [rui!._id] });
});

test('the rules for visitors open as they are now, and switching one changes no other', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'gate.access.liberation' });
  await expect(page.getByRole('button', { name: 'Configurações' })).toBeVisible();
  const rules = rulesOf(server) as Record<string, Record<string, unknown>>;
  // Changed after the page has loaded but before the settings open, so the dialog must show the
  // current rule and not a copy from the page.
  Object.assign(rules['availableVisitorTypes']!, { RELATIVE: false });
  await tap(page, 'Configurações');
  const toggle = (name: string) => page.getByRole('switch', { name });
  await expect(toggle('Parente')).not.toBeChecked();
  // From here on the dialog has its copy. These three changes are ones that the two clicks below
  // do not touch.
  Object.assign(rules, { maxDays: 30 });
  Object.assign(rules['availableVisitorTypes']!, { TENANT: false });
  Object.assign(rules['availableFields']!, { email: { available: false } });
  await toggle('Airbnb').click();
  await toggle('CPF: obrigatório').click();
  await tap(page, 'Salvar');
  await expectToast(page, 'Dados atualizados com sucesso');
  // The rules are read anew, so the check holds even if saving has put another object in place of
  // "rules".
  expect(rulesOf(server)).toMatchObject({
    maxDays: 30,
    availableVisitorTypes: { RELATIVE: false, TENANT: false, AIRBNB: true },
    availableFields: { email: { available: false }, cpf: { required: true } },
  });
});

test('a new access shows a visitor as edited in the picker, who keeps car and passport', async ({
  app,
  server,
}) => {
  const passport = { type: 'PASSPORT', number: 'FZ123456', pictures: [] };
  const page = await app.open({ as: 'severino@lotmira.test' });
  await page.getByRole('button', { name: /^\d* ?Acessos/ }).click();
  await tap(page, 'Novo acesso');
  await tap(page, 'Selecionar visitante');
  const person = page.getByRole('radio', { name: 'Wagner Brandão' });
  await person.click();
  await tap(page, 'Selecionar');
  await tap(page, 'QRCode');
  await expect(page.getByRole('img', { name: 'QR Code' })).toBeVisible();

  await tap(page, 'Alterar');
  await takeOption(row(page, 'Wagner Brandão'), 'Editar');
  await field(page, 'Nome*').fill('Wagner Luís');
  await tap(page, 'Atualizar');
  await expect(page.getByRole('radio', { name: 'Wagner Luís' })).toBeVisible();
  // The picker is closed without selecting again, so the card has to take the new name from the
  // edit itself. The QR code stays, as the visitor is the same.
  await tap(page, 'Fechar');
  await expect(card(page, 'Wagner Luís')).toBeVisible();
  await expect(page.getByRole('img', { name: 'QR Code' })).toBeVisible();

  // Stored after the app has loaded the visitor, so adding a car must not write back the older
  // documents.
  wagner(server).ids = [passport];
  await tap(page, 'Adicionar');
  await page.locator('ion-select').filter({ hasText: 'Marca' }).click();
  await page.getByRole('radio', { name: 'FIAT', exact: true }).click();
  await tap(page, 'Ok');
  await field(page, 'Placa:').fill('WAG1N23');
  await field(page, 'Modelo:').fill('Fiorino');
  // Limited to the modal, because the page behind it has a button of the same name, tapped above.
  await tap(page.locator('ion-modal'), 'Adicionar');
  // Two in all: the car he had and the new one, which must not take its place.
  await expect.poll(() => wagner(server)['condoVehicles']).toHaveLength(2);
  expect(wagner(server)).toMatchObject({ lastName: 'Luís', ids: [passport] });

  await tap(page, 'Alterar');
  await page.getByRole('radio', { name: 'Natália Dias' }).click();
  await tap(page, 'Selecionar');
  await expect(card(page, 'Natália Dias')).toBeVisible();
  // The code was made for Wagner, so choosing another visitor must take it away.
  await expect(page.getByRole('img', { name: 'QR Code' })).toHaveCount(0);
});
