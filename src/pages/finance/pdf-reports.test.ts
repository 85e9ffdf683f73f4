/*
 * Compares the output of both report builders with literal cells and texts. The transactions
 * report reads the clock, so its test fixes the time first, and the hook after each test restores
 * the real one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CheckingAccount } from './checking-account';
import { buildFinanceReport, buildFinanceTransactionsReport } from './pdf-reports';
import type { FinanceReportFilter } from './queries';
import { FinanceTransaction } from './transaction';

afterEach(() => vi.useRealTimers());

test('a bill is overdue once its day has begun, and what it lacks is an empty cell', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 19, 14, 42, 8) });
  // Each date is local midnight. At 14:42 on the 19th, the bill of that day has therefore passed,
  // while that of the 20th has not.
  const on = (day: number, paid: boolean) =>
    new FinanceTransaction({
      date: new Date(2026, 11, day).toISOString(),
      paid,
      value: 1234.5,
      condoContact: 'gone',
    });
  const { rows, lines, footer } = buildFinanceTransactionsReport({
    condoName: '',
    month: '2026-12',
    accounts: ['A', 'B'].map(name => new CheckingAccount({ name })),
    transactions: [on(19, false), on(20, false), on(1, true)],
  });
  expect(rows[0]).toEqual(['Despesa', '19/12/2026', '', '-', 'R$ 1.234,50', '', 'Em atraso']);
  expect(rows.map(row => row.at(-1))).toEqual(['Em atraso', 'Não pago', 'Pago']);
  expect([lines, footer]).toEqual([
    ['Contas: A, B'],
    'Gerado através do Lotmira mobile em 19/12/2026 ás 14:42:08.',
  ]);
});

// 1 of 3 is rounded to 33,33% and 2 of 3 to 66,67%. A lone 0 leaves a total of zero, so its share
// is a dash, yet the total row keeps its 100,00%.
test.each([
  [[1, 2], ['33,33%', '66,67%'], 'R$ 3,00'],
  [[0], ['-'], 'R$ 0,00'],
])('groups of %j have the shares %j of %s', (values, shares, sum) => {
  const { title, rows, total } = buildFinanceReport({
    condoName: '',
    filter: { accounts: [], status: 'ALL' } as unknown as FinanceReportFilter,
    groups: values.map(value => ({ label: '', value, color: '' })),
  });
  expect([title, rows.map(row => row[2]), total]).toEqual([
    'Relatório financeiro',
    shares,
    ['Total', sum, '100,00%'],
  ]);
});
