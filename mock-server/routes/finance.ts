import { isObject, type JsonObject } from '../query.ts';
import { badRequest } from '../http-error.ts';
import { manager, member, only, type Right } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, create, findOrThrow, resource } from './common.ts';

const ACCOUNTS = 'condos/:condo/checking-accounts';
const TRANSACTIONS = 'condos/:condo/finance-transactions';

const invited: Right = call =>
  member(call) && call.store.find('condos', call.params['condo'])?.params['finance'] === 'ANYONE';
const rights = { read: [manager, invited], write: [manager] };

const cents = (amount: unknown) => Math.round(Number(amount) * 100);

/** What it began with, and all that has been paid since. */
function balance(call: SignedInCall) {
  const { _id, initialBalance } = findOrThrow(call, 'checkingAccounts', call.params['id']);
  const moved = call.store.data.financeTransactions
    .filter(({ checkingAccount, paid }) => checkingAccount === _id && paid)
    .reduce((sum, { direction, value }) => sum + (direction === 'IN' ? cents(value) : -cents(value)), 0);
  return { _id, balance: (cents(initialBalance) + moved) / 100 };
}

function check(call: SignedInCall, transaction: unknown): JsonObject {
  if (!isObject(transaction)) throw badRequest('a transaction is due');
  const { value, date, checkingAccount } = transaction;
  if (typeof value !== 'number' || value < 0) throw badRequest('an amount is due');
  if (Number.isNaN(Date.parse(String(date)))) throw badRequest('a date is due');
  findOrThrow(call, 'checkingAccounts', checkingAccount);
  return transaction;
}

/** The days and months of each period. */
const PERIODS = new Map<unknown, [number, number]>([
  ['P1W', [7, 0]],
  ['P15D', [15, 0]],
  ['P1M', [0, 1]],
  ['P2M', [0, 2]],
  ['P3M', [0, 3]],
  ['P6M', [0, 6]],
  ['P1Y', [0, 12]],
]);

/** A month that lacks the day has it on its last. */
function later(start: string, days: number, months: number): string {
  const date = new Date(start);
  const lastDay = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + months + 1, 0)).getUTCDate();
  date.setUTCMonth(date.getUTCMonth() + months, Math.min(date.getUTCDate(), lastDay) + days);
  return date.toISOString();
}

function repeat(call: SignedInCall) {
  const { transaction, period, numberOfTimes } = bodyOf(call);
  const first = check(call, transaction);
  const [days, months] = PERIODS.get(period) ?? [];
  if (days === undefined || months === undefined) throw badRequest('unknown period');
  if (!/^0*[1-9]\d{0,2}$/.test(String(numberOfTimes))) throw badRequest('from 1 to 999 times');
  return Array.from({ length: Number(numberOfTimes) }, (_, turn) =>
    create(call, 'financeTransactions', first, {
      condo: call.params['condo'],
      date: later(String(first['date']), days * turn, months * turn),
    }),
  );
}

const transactions = resource(TRANSACTIONS, 'financeTransactions', rights);

/** The plain route, once the transaction has been found sound as it would be kept. */
const checked = (route: string): Handler =>
  only(manager)(call => {
    check(call, { ...call.store.find('financeTransactions', call.params['id']), ...bodyOf(call) });
    return transactions[route]!(call);
  });

export const financeRoutes: Routes = {
  ...resource(ACCOUNTS, 'checkingAccounts', { ...rights, softDelete: true }),
  [`GET ${ACCOUNTS}/:id/balance`]: only(...rights.read)(balance),
  ...transactions,
  [`POST ${TRANSACTIONS}`]: checked(`POST ${TRANSACTIONS}`),
  [`PUT ${TRANSACTIONS}/:id`]: checked(`PUT ${TRANSACTIONS}/:id`),
  [`POST ${TRANSACTIONS}/recurrent`]: only(manager)(repeat),
  ...resource('condos/:condo/custom-params', 'customParams', rights),
};
