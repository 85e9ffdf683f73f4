import { badRequest } from '../http-error.ts';
import { isObject, type JsonObject } from '../query.ts';
import { collections, text } from '../collections.ts';
import { manager, member, only, type Right } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, create, findOrThrow, resource } from './common.ts';

const ACCOUNTS = 'condos/:condo/checking-accounts';
const TRANSACTIONS = 'condos/:condo/finance-transactions';

/** Residents may read the finances where the condominium allows it. */
const allowedMember: Right = call =>
  member(call) && call.store.find('condos', call.params['condo'])?.params['finance'] === 'ANYONE';
const rights = { read: [manager, allowedMember], write: [manager] };

/** Amounts are added up in cents: sums of fractions such as 0.1 aren't exact. */
const toCents = (amount: unknown) => Math.round(Number(amount) * 100);

/** The initial balance and all paid transactions of an account. */
function balance(call: SignedInCall) {
  const { _id, initialBalance } = findOrThrow(call, 'checkingAccounts', call.params['id']);
  let cents = toCents(initialBalance);
  for (const { checkingAccount, paid, direction, value } of call.store.data.financeTransactions) {
    if (checkingAccount !== _id || !paid) continue;
    cents += direction === 'IN' ? toCents(value) : -toCents(value);
  }
  return { _id, balance: cents / 100 };
}

function checkTransaction(call: SignedInCall, transaction: unknown): JsonObject {
  if (!isObject(transaction)) throw badRequest('a transaction is required');
  const { value, date, checkingAccount } = transaction;
  if (typeof value !== 'number' || value < 0) throw badRequest('an amount is required');
  if (Number.isNaN(Date.parse(String(date)))) throw badRequest('a date is required');
  findOrThrow(call, 'checkingAccounts', checkingAccount);
  return transaction;
}

/** The length of each period, in days and months. */
const PERIODS = new Map<unknown, [days: number, months: number]>([
  ['P1W', [7, 0]],
  ['P15D', [15, 0]],
  ['P1M', [0, 1]],
  ['P2M', [0, 2]],
  ['P3M', [0, 3]],
  ['P6M', [0, 6]],
  ['P1Y', [0, 12]],
]);

/** In a month without that day, it is the month's last day: a month after 31 January is 28 or 29 February. */
function addPeriod(start: string, days: number, months: number): string {
  const date = new Date(start);
  const lastDay = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + months + 1, 0)).getUTCDate();
  date.setUTCMonth(date.getUTCMonth() + months, Math.min(date.getUTCDate(), lastDay) + days);
  return date.toISOString();
}

function createSeries(call: SignedInCall) {
  const { transaction, period, numberOfTimes } = bodyOf(call, {
    transaction: collections.financeTransactions,
    period: text,
    numberOfTimes: text,
  });
  const first = checkTransaction(call, transaction);
  const [days, months] = PERIODS.get(period) ?? [];
  if (days === undefined || months === undefined) throw badRequest('unknown period');
  if (!/^0*[1-9]\d{0,2}$/.test(String(numberOfTimes))) throw badRequest('from 1 to 999 times');
  return Array.from({ length: Number(numberOfTimes) }, (_, index) =>
    create(call, 'financeTransactions', first, {
      condo: call.params['condo'],
      date: addPeriod(String(first['date']), days * index, months * index),
    }),
  );
}

const transactions = resource(TRANSACTIONS, 'financeTransactions', rights);

/** Runs one of the usual routes after a check of the transaction as it would be stored. */
const checked = (route: string): Handler =>
  only(manager)(call => {
    const stored = call.store.find('financeTransactions', call.params['id']);
    checkTransaction(call, { ...stored, ...bodyOf(call, 'financeTransactions') });
    return transactions[route]!(call);
  });

export const financeRoutes: Routes = {
  ...resource(ACCOUNTS, 'checkingAccounts', { ...rights, softDelete: true }),
  [`GET ${ACCOUNTS}/:id/balance`]: only(...rights.read)(balance),
  ...transactions,
  [`POST ${TRANSACTIONS}`]: checked(`POST ${TRANSACTIONS}`),
  [`PUT ${TRANSACTIONS}/:id`]: checked(`PUT ${TRANSACTIONS}/:id`),
  [`POST ${TRANSACTIONS}/recurrent`]: only(manager)(createSeries),
  ...resource('condos/:condo/custom-params', 'customParams', rights),
};
