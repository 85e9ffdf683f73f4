import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { tapRowAction } from './finance-steps';
import { card, field, longPress, personOf, row, section, takeOption, tap, unitNamed } from './steps';
import { wagner } from './visitor-steps';

/*
 * Every form that changes a stored record. Each is saved three times: with nothing changed, with a change whose reply comes
 * too late, and with that change taken back.
 */

interface Form {
  readonly as: string;
  readonly at?: string;
  /** The stored record that the form changes. */
  readonly record: (server: MockServer) => object;
  /** Opens the form from the page. */
  readonly open?: (page: Page) => Promise<unknown>;
  /** A field or a switch of the form. */
  readonly edit: (page: Page) => Locator;
  /** What is typed into the field, if a text doesn't fit. */
  readonly typed?: string;
  /** The button that loads the field's masked value, which can't be edited before. */
  readonly unlock?: string;
  /** The form, if the page beneath it has such a button too. */
  readonly form?: string;
  /** The form's button, if it is neither "Salvar" nor "Atualizar". */
  readonly button?: string;
  /** In seconds; 10 by default. */
  readonly timeout?: number;
  /** The service refuses to send the record again before a save. */
  readonly refuses?: RegExp;
  /**
   * What a save stores with nothing changed: settings that the record lacks, as the form shows them. The other forms send
   * nothing then.
   */
  readonly defaults?: Record<string, unknown>;
}

const named = (rows: readonly object[], name: string) =>
  rows.find(record => Object.values(record).includes(name))!;

/** For a form that has an address of its own, and leaves it when it is saved. */
async function visit(page: Page, at: string) {
  await page.goto(new URL(`#/${at}`, page.url()).href);
  await page.reload();
}

const home = (server: MockServer) => {
  const { _id: residence, condo } = unitNamed(server, '502B');
  return { residence, condo };
};

/** Opens a form from the dashboard, which a reload leads to from the pages without an address. */
const fromHome = (tile: string | RegExp, open: (page: Page) => Promise<unknown>) => async (page: Page) => {
  await page.reload();
  await page.getByRole('button', { name: tile }).click();
  await open(page);
};
const openRecord = (name: string, option: string) => async (page: Page) => {
  await row(page, name).getByRole('button').last().click();
  await tap(page, option);
};
const supplier = (server: MockServer) =>
  server.add('contacts', {
    condo: server.data.condos[0]!._id,
    ...{ type: 'SUPPLIER', firstName: 'Ana', lastName: 'Reis', phones: ['19988887777'], emails: [] },
  });
const openSupplier = async (page: Page) => {
  await tap(page, 'Ana Reis');
  await tap(page, 'Editar');
};
const fromUnit = (name: string, option: string) => fromHome('Minhas Unidades', openRecord(name, option));

const forms: Record<string, Form> = {
  'a key': {
    as: 'helena',
    at: 'keys',
    record: ({ data }) => named(data.keys, 'Churrasqueira'),
    open: page => takeOption(card(page, 'Churrasqueira'), 'Editar chave'),
    edit: page => page.getByRole('switch', { name: 'Visível para portaria' }),
    timeout: 30,
  },
  'an account': {
    as: 'helena',
    at: 'checking.accounts',
    record: ({ data }) => named(data.checkingAccounts, 'Caixa da portaria'),
    open: page => tapRowAction(page, 'Caixa da portaria', 'Editar'),
    edit: page => field(page, 'Saldo inicial*'),
    typed: '10.000,00',
  },
  'a notice': {
    as: 'helena',
    at: 'advices',
    record: ({ data }) => named(data.occurrences, 'Piscina fechada para tratamento da água'),
    open: page => takeOption(card(page, 'Piscina fechada para tratamento da água'), 'Editar'),
    edit: page => field(page, 'Título'),
  },

  'an expense': {
    as: 'helena',
    at: 'finance-transactions',
    record: expenseOfToday,
    open: page => tapRowAction(page, 'Mudas', 'Editar transação'),
    edit: page => field(page, 'Valor*'),
    typed: '10.000,00',
  },
  "an expense's notes, which it didn't have": {
    as: 'helena',
    at: 'finance-transactions',
    record: expenseOfToday,
    open: async page => {
      await tapRowAction(page, 'Mudas', 'Editar transação');
      await tap(page, 'Mais detalhes');
    },
    edit: page => field(page, 'Observação'),
  },
  'a maintenance plan': {
    as: 'helena',
    at: 'maintenance-plan',
    record: ({ data }) => named(data.maintenancePlans, 'Piscina'),
    open: page => takeOption(row(page, 'Piscina'), 'Editar'),
    edit: page => field(page, 'Descrição*'),
    timeout: 30,
  },
  'a recurring action': {
    as: 'helena',
    at: 'maintenance-plan',
    record: ({ data }) => named(data.maintenanceActions, 'Limpeza da piscina'),
    open: page => editAction(page, 'Limpeza da piscina'),
    edit: page => field(page, 'Nome'),
    timeout: 30,
  },
  "a recurring action's cost, which it didn't have": {
    as: 'helena',
    at: 'maintenance-plan',
    record: ({ data }) =>
      Object.assign(named(data.maintenanceActions, 'Medição de cloro e pH'), { value: 0 }),
    open: page => editAction(page, 'Medição de cloro e pH'),
    edit: page => field(page, 'Custo esperado'),
    typed: '500,00',
    timeout: 30,
    refuses: /maintenance-action\/\w+$/,
  },
  'a ticket': {
    as: 'marcos',
    at: 'maintenance-ticket',
    record: ({ data }) => named(data.maintenanceTickets, 'Infiltração na garagem'),
    open: page => takeOption(card(page, 'Pinga do teto'), 'Editar'),
    edit: page => field(page, 'Título*'),
    button: 'Editar',
    timeout: 30,
    refuses: /maintenance-ticket\/\w+$/,
  },
  'a folder': {
    as: 'helena',
    at: 'documents',
    record: ({ data }) => named(data.folders, 'Atas'),
    open: page => takeOption(row(page, 'Atas'), 'Editar'),
    edit: page => field(page, 'Nome'),
    timeout: 30,
  },
  'a virtual key': {
    as: 'helena',
    at: 'virtual-key-list',
    record: ({ data }) => named(data.virtualKeys, 'Portão social'),
    open: async page => {
      await longPress(page.getByRole('button', { name: 'Portão social' }));
      await tap(page, 'Editar');
    },
    edit: page => field(page, 'Nome'),
    timeout: 30,
    refuses: /virtual-keys\/\w+$/,
  },
  "a device request, by the condominium's staff": {
    as: 'severino',
    at: 'request.devices',
    record: deviceRequest,
    open: page => takeOption(card(page, 'Para a babá'), 'Editar solicitação'),
    edit: page => field(page, 'Quantidade'),
    typed: '10',
    button: 'Editar',
    timeout: 30,
  },
  'a device request, by the resident': {
    as: 'julia',
    at: 'request.devices',
    record: deviceRequest,
    open: page => takeOption(card(page, 'Para a babá'), 'Editar solicitação'),
    edit: page => field(page, 'Quantidade'),
    typed: '10',
    button: 'Editar',
    timeout: 30,
  },
  "an ad's price, which it didn't have": {
    as: 'rogerio',
    at: 'classificados',
    record: ({ data }) => Object.assign(named(data.advertises, 'Aulas de violão'), { price: null }),
    open: async page => {
      // After a save, the list shows the public ads, which can't be edited there.
      await page.reload();
      await tap(page, 'Aulas de violão');
      await tap(page, 'Editar anúncio');
    },
    edit: page => field(page, 'Valor'),
    typed: '10.000,00',
  },
  'a found object': {
    as: 'severino',
    at: 'lost-and-founds',
    record: ({ data }) => named(data.lostAndFounds, 'Óculos de grau'),
    open: page => takeOption(card(page, 'Óculos de grau'), 'Editar objeto perdido'),
    edit: page => field(page, 'Local de identificação'),
  },
  'a place to rate': {
    as: 'rogerio',
    at: 'condo-rating-local',
    record: ({ data }) => named(data.ratingLocals, 'Portaria'),
    open: page => takeOption(card(page, 'Portaria'), 'Editar local de avaliação'),
    edit: page => field(page, 'Descrição'),
  },
  'a question': {
    as: 'helena',
    at: 'condo-faq',
    record: ({ data }) => data.faqs[0]!,
    open: async page => {
      await longPress(row(page, 'fazer mudança'));
      await tap(page, 'Editar pergunta');
    },
    edit: page => field(page, 'Resposta'),
  },
  // The settings of the condominium, its units and areas, and what is posted in it.
  "the condominium's data": {
    as: 'helena',
    record: ({ data }) => data.condos[0]!,
    open: page => tap(page, 'Condomínio'),
    edit: page => field(page, 'Telefone'),
    typed: '1933334444',
  },
  "the condominium's switches": {
    as: 'helena',
    record({ data }) {
      delete data.condos[0]!.params.commentsModeration;
      return data.condos[0]!;
    },
    open: page => visit(page, 'condo.config'),
    edit: page => page.getByRole('switch', { name: 'Painel de chaves' }),
    defaults: { params: { commentsModeration: 'REQUIRED' } },
  },
  "the condominium's labels": {
    as: 'helena',
    record: ({ data }) =>
      Object.assign(data.condos[0]!, { customLabels: { owner: { singular: 'dono', plural: 'donos' } } }),
    open: page => visit(page, 'condo.custom-labels'),
    edit: page => field(section(page, 'Rótulo de Síndico'), 'Plural'),
    timeout: 30,
    defaults: { customLabels: { admin: { singular: 'administrador', plural: 'administradores' } } },
  },
  'the rules for visitors': {
    as: 'helena',
    at: 'gate.access.liberation',
    record: ({ data }) => data.condos[0]!,
    open: page => tap(page, 'Configurações'),
    edit: page => page.getByRole('switch', { name: 'Parente' }),
  },
  "a unit's settings": {
    as: 'rogerio',
    record: server =>
      Object.assign(unitNamed(server, '502B'), { params: { residentCanUseVirtualKey: false } }),
    open: async page => {
      await visit(page, 'residences');
      await page.getByRole('searchbox').fill('502B');
      await tap(page, '502B');
      await tap(page.locator('condo-residence-details-page'), 'Configurações');
    },
    edit: page => page.getByRole('switch', { name: 'Chave virtual' }),
    defaults: { params: { residentCanUsePanicEvent: true, residentCanUseVirtualKey: false } },
  },
  'the setting of all units': {
    as: 'rogerio',
    at: 'residences',
    record: ({ data }) => data.condos[0]!,
    open: page => tap(page, 'Configurações'),
    edit: page => page.getByRole('switch'),
  },
  'a common area': {
    as: 'helena',
    at: 'locals.list',
    record: ({ data }) => named(data.reservationLocals, 'Salão de Festas'),
    open: page => takeOption(card(page, 'Salão de Festas'), 'Editar'),
    edit: page => field(page, 'Valor da locação'),
    typed: '10.000,00',
  },
  'the quota of bookings': {
    as: 'helena',
    at: 'locals.list',
    record: ({ data }) => data.condos[0]!,
    open: page => tap(page, 'Configurações'),
    edit: page => field(page, 'Número máximo de reservas simultâneas'),
    typed: '9',
  },
  'a parcel': {
    as: 'severino',
    at: 'gate.delivery',
    record: ({ data }) => named(data.occurrences, 'Caixa média, dos Correios.'),
    open: page => takeOption(card(page, 'QB482910337BR'), 'Editar'),
    edit: page => field(page, 'Título*'),
  },
  'a notice of the gate': {
    as: 'severino',
    at: 'gate.occurrence.list',
    record: ({ data }) => named(data.occurrences, 'Farol aceso'),
    open: async page => {
      await tap(card(page, 'Farol aceso'), 'Farol aceso');
      await tap(page, 'Editar');
    },
    edit: page => field(page, 'Título*'),
  },
  'a liberation': {
    as: 'marcos',
    at: 'access-liberation',
    record: ({ data }) => {
      data.condos[0]!['hardwareParams'] = {};
      return named(data.occurrences, 'Aniversário da Lia');
    },
    open: page => takeOption(card(page, 'Aniversário da Lia'), 'Editar'),
    edit: page => field(page, /^Descrição/),
  },
  'a notice on an iPhone': {
    as: 'helena',
    record: ({ data }) => named(data.occurrences, 'Piscina fechada para tratamento da água'),
    open: async page => {
      await page.addInitScript(() => Object.defineProperty(navigator, 'platform', { value: 'iPhone' }));
      await visit(page, 'advices');
      await takeOption(card(page, 'Piscina fechada para tratamento da água'), 'Editar');
    },
    edit: page => field(page, 'Descrição'),
  },
  'a report': {
    as: 'helena',
    at: 'privates',
    record: ({ data }) => named(data.occurrences, 'Documento do seguro para assinar'),
    open: page => takeOption(card(page, 'Documento do seguro para assinar'), 'Editar'),
    edit: page => field(page, 'Título'),
  },
  'a voting': {
    as: 'helena',
    at: 'votings',
    record: ({ data }) => named(data.occurrences, 'Cor da nova fachada'),
    open: page => takeOption(card(page, 'Cor da nova fachada'), 'Editar'),
    edit: page => field(page, 'Título'),
  },
  "a unit's dependent": {
    as: 'marcos',
    record: ({ data }) => named(data.dependents, 'Otília Andrade'),
    open: fromUnit('Otília', 'Editar dependente'),
    edit: page => field(page, 'Nome:'),
    timeout: 30,
  },
  "a condominium's dependent": {
    as: 'helena',
    at: 'dependents',
    record: ({ data }) => named(data.dependents, 'Otília Andrade'),
    open: openRecord('Otília', 'Editar dependente'),
    edit: page => field(page, 'RG:'),
    unlock: 'Editar RG',
    timeout: 30,
  },
  "a unit's pet, which had no breed": {
    as: 'marcos',
    record: server =>
      server.add('pets', { ...home(server), name: 'Alf', specie: 'DOG', breed: '', birthDate: '2020-05-20' }),
    open: fromUnit('Alf', 'Editar Cão'),
    edit: page => field(page, 'Raça:'),
    timeout: 30,
  },
  "a condominium's pet": {
    as: 'helena',
    at: 'pets',
    record: server => server.add('pets', { ...home(server), name: 'Alf', specie: 'DOG' }),
    open: openRecord('Alf', 'Editar Cão'),
    edit: page => field(page, 'Nome:'),
    timeout: 30,
  },
  "a unit's vehicle": {
    as: 'helena',
    at: 'residences',
    record: server => {
      const { _id: residence, condo } = unitNamed(server, '101A');
      const vehicle = {
        type: 'CAR',
        brand: 'FIAT',
        model: 'Uno',
        plate: 'FZR4E21',
        chassis: '',
        parkingSpot: '',
      };
      return server.add('vehicles', { residence, condo, ...vehicle, pictures: [] });
    },
    open: fromHome('101A', openRecord('FZR4E21', 'Editar veículo')),
    edit: page => field(page, 'Vaga de garagem:'),
    typed: 'G7',
    timeout: 30,
  },
  "a condominium's vehicle": {
    as: 'helena',
    at: 'vehicles',
    record: ({ data }) => named(data.vehicles, 'FZR4E21'),
    open: async page => {
      await page.getByRole('searchbox').fill('FZR4E21');
      await openRecord('FZR4E21', 'Editar veículo')(page);
    },
    edit: page => field(page, 'Modelo:'),
    timeout: 30,
  },
  'an emergency contact': {
    as: 'marcos',
    record: server => unitNamed(server, '502B'),
    open: fromUnit('Paula', 'Editar contato de emergência'),
    edit: page => field(page, 'Parentesco:'),
    timeout: 30,
  },
  'a visitor at the gate': {
    as: 'severino',
    record: wagner,
    open: fromHome(/^Visitantes/, openRecord('Wagner', 'Editar visitante')),
    edit: page => field(page, 'Telefone:'),
    typed: '(19) 99999-0000',
    unlock: 'Editar telefone',
  },
  'a visitor with personal data': {
    as: 'severino',
    record: wagner,
    open: fromHome(/^\d* ?Acessos/, async page => {
      await tap(page, 'Novo acesso');
      await tap(page, 'Selecionar visitante');
      await takeOption(row(page, 'Wagner'), 'Editar');
      await expect(field(page, 'RG')).toHaveValue('23456789X');
    }),
    edit: page => field(page, 'E-mail'),
    typed: 'engano@lotmira.test',
  },
  'a supplier, who had no e-mail': {
    as: 'helena',
    at: 'suppliers',
    record: supplier,
    open: openSupplier,
    edit: page => field(page, 'Email'),
    typed: 'engano@lotmira.test',
  },
  "a supplier's phone": {
    as: 'helena',
    at: 'suppliers',
    record: supplier,
    open: openSupplier,
    edit: page => field(page, 'Telefone: *'),
    typed: '(19) 99999-0000',
    unlock: 'Editar telefone',
  },
  "a user's profile": {
    as: 'marcos',
    at: 'settings',
    record: server => {
      const types = ['CPF', 'CNPJ', 'RG', 'PASSPORT', 'RA'];
      const ids = types.map(type => ({ type, number: '', pictures: [] }));
      return Object.assign(personOf(server, 'marcos'), { ids });
    },
    open: page => page.getByText('Meus dados').click(),
    edit: page => field(page, 'Nome'),
  },
  "a user's notifications": {
    as: 'marcos',
    at: 'settings',
    record: server => {
      const notifications = { 'NEW-ADVICE-OCCURRENCE': { push: true, email: false } };
      return Object.assign(personOf(server, 'marcos'), { params: { notifications } });
    },
    open: page => tap(page, 'Celular'),
    edit: page => page.getByRole('switch', { name: 'Novo aviso' }),
    defaults: { params: { notifications: { 'NEW-VOTING-OCCURRENCE': { push: true, email: false } } } },
  },
  'a comment': {
    as: 'julia',
    at: 'advices',
    record: server => {
      const { _id: occurrence, condo } = named(
        server.data.occurrences,
        'Piscina fechada para tratamento da água',
      ) as { _id: string; condo: string };
      const createdBy = personOf(server, 'julia')._id;
      return server.add('comments', { occurrence, condo, createdBy, description: 'Até quando?' });
    },
    open: async page => {
      await page.reload();
      await page
        .locator('occurrence-card', { hasText: 'Piscina fechada' })
        .getByRole('button', { name: /Comentário/ })
        .click();
      await takeOption(page.locator('comment-bubble', { hasText: 'Até quando?' }), 'Editar');
    },
    edit: page => field(page, 'Comentário'),
    form: 'edit-comment',
  },
};

function expenseOfToday({ data }: MockServer) {
  const expense = named(data.financeTransactions, 'Mudas para o canteiro da entrada');
  return Object.assign(expense, { category: 'Mudas', obs: '' });
}

async function editAction(page: Page, name: string) {
  // Back to the list of plans, since the form closes to that of the actions.
  await page.reload();
  await tap(page, 'Piscina');
  await longPress(card(page, name));
  await tap(page, 'Editar');
}

function deviceRequest(server: MockServer) {
  const { _id: residence, condo } = unitNamed(server, '204C');
  const user = personOf(server, 'julia')._id;
  const request = { type: 'CT', quantity: 1, requestStatus: 'PENDING', requestDescription: 'Para a babá' };
  return server.add('deviceRequests', { condo, residence, user, createdBy: user, ...request });
}

for (const [name, form] of Object.entries(forms)) {
  test(`the form of ${name} saves what it shows: nothing, a change, and its correction`, async ({
    app,
    page,
    server,
  }) => {
    const { as, at, record, open, edit, typed = 'Engano', unlock, button, timeout = 10, refuses } = form;
    const stored = record(server);
    const before = structuredClone(stored) as { updatedAt?: string };
    delete before.updatedAt;
    const writes = () =>
      server.requests.filter(({ method, path }) => method !== 'GET' && !path.endsWith('log-viewed-data'))
        .length;
    const save = page
      .locator(form.form ?? 'body')
      .getByRole('button', { name: button ?? /^(Salvar|Atualizar)$/, exact: true });

    if (refuses) server.fail({ method: 'GET', path: refuses, how: 'refuse', times: 9 });
    await page.clock.install();
    await app.open({ as: `${as}@lotmira.test`, at });
    await open?.(page);
    await expect(edit(page)).toBeVisible();
    const writesBefore = writes();
    await save.click();
    await expect(save).toHaveCount(0);
    if (form.defaults) expect(stored).toMatchObject(form.defaults);
    else expect(writes()).toBe(writesBefore);

    if (open) await open(page);
    else await page.reload();
    if (unlock) {
      await tap(page, unlock);
      await expect(edit(page)).not.toHaveValue(/\*/);
    }
    const isSwitch = (await edit(page).getAttribute('role')) === 'switch';
    const original = isSwitch ? '' : await edit(page).inputValue();
    const change = (text: string) => (isSwitch ? edit(page).click() : edit(page).fill(text));
    await change(typed);
    server.fail({ method: 'PUT', path: /./, how: 'late', after: 60_000 });
    await save.click();
    await expect.poll(() => stored).not.toMatchObject(before);
    await page.clock.fastForward(timeout * 1000);
    const alert = page.getByRole('alertdialog');
    await expect(alert.or(page.locator('ion-toast')).first()).toBeVisible();
    if (await alert.count()) await alert.getByRole('button').click();
    await expect(alert).toHaveCount(0);

    await change(original);
    await save.click();
    await expect.poll(() => stored).toMatchObject(before);
  });
}
