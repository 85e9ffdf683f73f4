/*
 * Builds a year of bookkeeping for one condominium: three accounts, the categories, and monthly
 * incomes and expenses. Two tables describe a typical month, and addFinances replays them for 13
 * months with slightly varied amounts, then adds three unpaid extras. Contacts are looked up in
 * the store by their service, so they must be added first; otherwise the transactions simply have
 * no contact.
 */
import type { Condo, User } from '../records.ts';
import type { Store } from '../store.ts';
import { addPicture } from './pictures.ts';

type Entry = [day: number, category: string, description: string, reais: number, paymentType: string];

const incomes: Entry[] = [
  [5, 'Taxa condominial', 'Taxas pagas até o vencimento', 33_600, 'BANK_SLIP'],
  [15, 'Taxa condominial', 'Taxas pagas após o vencimento', 4200, 'BANK_SLIP'],
  [20, 'Aluguel de áreas comuns', 'Salão de festas e churrasqueira', 900, 'TRANSFER'],
  [28, 'Rendimentos', 'Rendimento do fundo de reserva', 610, 'OTHER'],
];

const expenses: Entry[] = [
  [5, 'Folha de pagamento', 'Salários da portaria e da zeladoria', 18_400, 'TRANSFER'],
  [8, 'Água', 'Conta de água e esgoto', 6300, 'AUTO_TRANSFER'],
  [10, 'Energia', 'Energia das áreas comuns', 3100, 'AUTO_TRANSFER'],
  [12, 'Jardinagem', 'Poda e corte da grama', 1250, 'BANK_SLIP'],
  [14, 'Elevadores', 'Contrato de manutenção dos elevadores', 2700, 'BANK_SLIP'],
  [18, 'Limpeza', 'Material de limpeza', 340, 'CASH'],
  [22, 'Manutenção', 'Reparos hidráulicos', 980, 'TRANSFER'],
  [28, 'Administração', 'Honorários da administradora', 2400, 'BANK_SLIP'],
];

/**
 * The ampersand in the name is escaped because SVG is XML, where a bare one is an error.
 */
const RECEIPT = `<svg xmlns="http://www.w3.org/2000/svg" width="720" height="720" viewBox="0 0 240 240" font-family="sans-serif">
<rect width="240" height="240" fill="#cfc8ba"/><rect x="30" y="14" width="180" height="212" fill="#fffdf6"/>
<g text-anchor="middle" fill="#2b2b2b"><text x="120" y="52" font-size="22" font-weight="700">RECIBO</text>
<text x="120" y="76" font-size="13">Jardins &amp; Cia</text></g>
<path d="M48 102h144M48 120h144M48 138h144M48 156h84M84 206h108" stroke="#b5b2a8" stroke-width="3"/>
<path d="M92 198c14-34 20-6 26-4s14-22 20-8 22 4 44-4" fill="none" stroke="#2a4b9b" stroke-width="2"/></svg>`;

/** The transactions of the past year and the coming month. All that were due are paid, except two old ones and one of today. */
export function addFinances(store: Store, { _id: condo }: Condo, admin: User) {
  const common = { condo, createdBy: admin._id };
  // The names on the left depend on the order of this list: bank, reserve, cash.
  const [bank, reserve, cash] = [
    { name: 'Conta movimento', type: 'CHECKING', initialBalance: 12_480.35 },
    { name: 'Fundo de reserva', type: 'SAVING', initialBalance: 85_000 },
    { name: 'Caixa da portaria', type: 'CHECKOUT', initialBalance: 5000 },
  ].map(account => store.add('checkingAccounts', { ...common, ...account })._id);
  // By category; all others use the bank account.
  const accounts: Record<string, string | undefined> = { Rendimentos: reserve, Limpeza: cash };
  const contactOf = (service: string) => store.data.contacts.find(one => one['service'] === service)?._id;
  // The keys must match the category names of the entries exactly. A category without a key gets
  // no contact.
  const contacts: Record<string, string | undefined> = {
    Jardinagem: contactOf('Jardinagem'),
    Elevadores: contactOf('Elevadores'),
    Limpeza: contactOf('Material de limpeza'),
    Manutenção: contactOf('Encanador'),
  };
  // Stored once and shared by all the gardening transactions.
  const receipt = addPicture(store, 'recibo', RECEIPT);

  // In the condominium's time zone, a day starts at 3:00 UTC.
  const now = new Date(Date.now() - 3 * 3_600_000);
  // Date.UTC carries values out of range into the neighbouring month or year, so month -1 is last
  // December and day 0 is the last day of the month before.
  const dayOf = (months: number, day: number) =>
    new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + months, day, 3)).toISOString();
  const today = dayOf(0, now.getUTCDate());

  function add(
    direction: string,
    [day, category, description, reais, paymentType]: Entry,
    months: number,
    paid?: boolean,
  ) {
    const date = dayOf(months, day);
    // Up to six percent more or less than the usual amount, but the same at every start.
    const variation = (((months + 12) * 7919 + day * 104_729) % 1201) / 10_000 - 0.06;
    // For the monthly entries the variation depends on month and day: month 0 and day 5 leave a
    // remainder of 158, so 0.0158 - 0.06 = -0.0442, and 33,600 becomes 32,114.88. An explicit paid
    // value wins over the comparison with today.
    store.add('financeTransactions', {
      ...common,
      direction,
      category,
      description,
      paymentType,
      date,
      checkingAccount: accounts[category] ?? bank,
      condoContact: contacts[category],
      value: Math.round(reais * (1 + variation) * 100) / 100,
      paid: paid ?? date <= today,
      files: category === 'Jardinagem' ? [receipt] : [],
    });
  }

  for (const [direction, entries] of [
    ['IN', incomes],
    ['OUT', expenses],
  ] as const) {
    // The set removes repeated categories, such as the two entries for condominium fees.
    const values = [...new Set(entries.map(([, category]) => category))];
    store.add('customParams', { ...common, type: `FINANCE_TRANSACTION_CATEGORY_${direction}`, values });
    // From eleven months back to next month, whose entries are still unpaid because their dates
    // lie ahead.
    for (let months = -11; months <= 1; months++) {
      for (const entry of entries) add(direction, entry, months);
    }
  }
  // Early in the month, the subtractions below give zero or less, and dayOf then moves the date
  // into the previous month: on the 3rd, day - 4 is the last day but one of that month. The
  // explicit false keeps these three unpaid although they are due.
  const day = now.getUTCDate();
  add('OUT', [day, 'Jardinagem', 'Mudas para o canteiro da entrada', 420, 'BANK_SLIP'], 0, false);
  add('OUT', [day - 4, 'Manutenção', 'Troca da boia da caixa d’água', 380, 'BANK_SLIP'], 0, false);
  add('IN', [day - 12, 'Aluguel de áreas comuns', 'Salão de festas, 502B', 250, 'TRANSFER'], 0, false);
}
