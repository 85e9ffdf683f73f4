/*
 * Runs the finance routes against a mock server started before each test and closed after it. The
 * setup opens an account and prepares one paid expense, which the tests send as it is or with a
 * field changed. They then judge dates, balances and refusals from the replies.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type MockServer, startMockServer } from './server.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
let condo: string;
let expense: object;
let account: string;
const as = (name: string) => requestAs(server, `${name}@lotmira.test`);

beforeEach(async () => {
  server = await startMockServer();
  condo = `condos/${server.data.condos[0]!._id}`;
  const made = await as('helena')(`POST ${condo}/checking-accounts`, { name: 'Obras', initialBalance: 0.7 });
  account = String(made.body['_id']);
  expense = {
    checkingAccount: account,
    direction: 'OUT',
    paid: true,
    value: 0.1,
    date: '2024-01-31T03:00:00Z',
  };
});
afterEach(() => server.close());

test.each([
  ['P1W', '01-31 02-07 02-14'],
  ['P1M', '01-31 02-29 03-31'],
])('a series of %s falls on %s and is counted to the cent', async (period, days) => {
  const series = { transaction: expense, period, numberOfTimes: '3' };
  const { body } = await as('helena')<{ date: string }[]>(
    `POST ${condo}/finance-transactions/recurrent`,
    series,
  );
  // Months count from the first date: 31 January becomes 29 February in 2024, yet March has the
  // 31st again. Stepping from the previous date would give 03-29.
  expect(body.map(({ date }) => date.slice(5, 10)).join(' ')).toBe(days);
  await as('helena')(`POST ${condo}/finance-transactions`, { ...expense, paid: false });
  const balance = await as('julia')(`GET ${condo}/checking-accounts/${account}/balance`);
  // 0.7 less three payments of 0.1; the unpaid fourth doesn't count. `toEqual` allows no drift,
  // and 0.1 + 0.1 + 0.1 is 0.30000000000000004 in floating point.
  expect(balance.body).toEqual({ _id: account, balance: 0.4 });
});

test('refuses an amount that is a text, residents who write, and residents who read without permission', async () => {
  const path = `${condo}/finance-transactions`;
  expect((await as('helena')(`POST ${path}`, { ...expense, value: 'R$ 5' })).status).toBe(400);
  expect((await as('julia')(`POST ${path}`, expense)).status).toBe(403);
  // Changed directly in the running server's data, so it applies to the next request.
  server.data.condos[0]!.params['finance'] = 'ONLY_ADMINS';
  expect((await as('julia')(`GET ${path}`)).status).toBe(403);
});
