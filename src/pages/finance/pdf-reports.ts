/*
 * Turns finance data that is already loaded into Report objects, which describe titles, columns,
 * rows and footer. One builder makes a row for each group with its share of the sum, the other a
 * row for each transaction with its payment state. In both, the cells of a row must stand in the
 * order of the columns. Both read the clock while they build, so the same data can give a
 * different footer or state later.
 */
import type { Report } from '../../components/reports/report';
import { dayjs, formatDate } from '../../util/dates';
import { formatAmount } from '../../util/money';
import { type Month, monthRange } from '../../util/months';
import { joinWithDash } from '../../util/words';
import { accountNames, type CheckingAccount } from './checking-account';
import type { FinanceReportFilter } from './queries';
import { type Group, shareOf, totalOf } from './sums';
import type { FinanceTransaction } from './transaction';

interface FinanceReportData {
  readonly condoName: string;
  readonly filter: FinanceReportFilter;
  readonly groups: readonly Group[];
  /** The chart as a PNG data URL. */
  readonly picture?: string;
}

interface FinanceTransactionsReportData {
  readonly condoName: string;
  readonly month: Month;
  readonly accounts: readonly CheckingAccount[];
  readonly transactions: readonly FinanceTransaction[];
}

/**
 * Keyed by the status values of the filter, so a new status needs a label here too.
 */
const STATUS_LABEL = { ALL: 'Pagos e não pagos', PAID: 'Pagos', NOT_PAID: 'Não pagos' };

const period = (first: string, last: string) => `${formatDate(first)} até ${formatDate(last)}`;

function statusOf({ paid, date }: FinanceTransaction) {
  if (paid) return 'Pago';
  // Compares instants, not days: a bill dated at midnight counts as overdue from the start of its
  // day, one dated at 18:00 only from the evening on.
  return dayjs().isAfter(date) ? 'Em atraso' : 'Não pago';
}

const footer = () => `Gerado através do Lotmira mobile em ${dayjs().format('DD/MM/YYYY [ás] HH:mm:ss')}.`;

/**
 * A share is the group's value divided by the sum of all groups: 50 of 200 gives "25.00%", whose
 * only dot then becomes a comma. If the sum is zero there is no share, and the cell shows a dash.
 * The total row has a fixed 100,00%, although rounded shares can add up to less, such as three
 * times 33,33%.
 */
export function buildFinanceReport({ condoName, filter, groups, picture }: FinanceReportData): Report {
  const total = totalOf(groups);
  return {
    title: joinWithDash(condoName, 'Relatório financeiro'),
    lines: [
      `Tipo: ${filter.direction === 'IN' ? 'Recebimentos' : 'Despesas'}`,
      `Situação: ${STATUS_LABEL[filter.status]}`,
      `Período: ${period(filter.initialDate, filter.finalDate)}`,
      `Contas: ${accountNames(filter.accounts)}`,
    ],
    picture,
    columns: [
      { head: 'Identificação' },
      { head: 'Valor', width: 85, align: 'right' },
      { head: 'Percentual', width: 75, align: 'right' },
    ],
    rows: groups.map(({ label, value, color }) => [
      { text: label, dot: color },
      formatAmount(value),
      shareOf(value, total)?.replace('.', ',') ?? '-',
    ]),
    total: ['Total', formatAmount(total), '100,00%'],
    note: 'Obs: Valores com percetual menor que 0,01% são considerados como 0,00%.',
    footer: footer(),
  };
}

export function buildFinanceTransactionsReport(data: FinanceTransactionsReportData): Report {
  // Only the subtitle uses the month. The transactions are not filtered by it, so the caller has
  // to pass those of the same month.
  const { $gte, $lte } = monthRange(data.month);
  return {
    title: data.condoName,
    subtitle: `Relação das transações financeiras no período de ${period($gte, $lte)}`,
    lines: [`Contas: ${accountNames(data.accounts)}`],
    columns: [
      { head: 'Tipo', width: 60 },
      { head: 'Data', width: 55, align: 'center' },
      { head: 'Descrição' },
      { head: 'Recebido de/Pago a', width: 120 },
      { head: 'Valor', width: 75, align: 'right' },
      { head: 'Categoria', width: 80 },
      { head: 'Situação', width: 55 },
    ],
    rows: data.transactions.map(transaction => [
      transaction.directionLabel,
      formatDate(transaction.date),
      transaction.description,
      transaction.contactName || '-',
      formatAmount(transaction.value),
      transaction.category,
      statusOf(transaction),
    ]),
    landscape: true,
    headsOnce: true,
    footer: footer(),
  };
}
