import type { Direction, FinanceTransaction } from './transaction';

/** Adds in whole cents, so that no rounding errors pile up. */
export function sum(amounts: readonly number[]): number {
  return amounts.reduce((cents, amount) => cents + Math.round(amount * 100), 0) / 100;
}

export const totalOf = (entries: readonly { readonly value: number }[]) =>
  sum(entries.map(({ value }) => value));

/** How much is due in one direction, how much of it is paid already, and the paid share in per cent. */
export function forecast(transactions: readonly FinanceTransaction[], direction: Direction) {
  const due = transactions.filter(transaction => transaction.direction === direction);
  const expected = totalOf(due);
  const current = totalOf(due.filter(({ paid }) => paid));
  return { expected, current, progress: expected && (current / expected) * 100 };
}

/** One slice of the chart, and one row of the report's table. */
export interface Group {
  readonly label: string;
  readonly value: number;
  readonly color: string;
}

export type Grouping = 'CATEGORY' | 'CONDO_CONTACT';

const PALETTE = [
  '#3F51B5',
  '#00BCD4',
  '#4CAF50',
  '#CDDC39',
  '#FFC107',
  '#FF5722',
  '#9E9E9E',
  '#E91E63',
  '#673AB7',
  '#2196F3',
  '#009688',
  '#8BC34A',
  '#FFEB3B',
  '#FF9800',
  '#795548',
  '#607D8B',
  '#F44336',
  '#9C27B0',
];
/** For all groups after the palette's last colour. */
const GREY = '#757575';

/** In the order in which the groups first appear. Grouped by contact, the last group is always that without a contact. */
export function groupsOf(transactions: readonly FinanceTransaction[], type: Grouping): Group[] {
  const byLabel = new Map<string, FinanceTransaction[]>();
  for (const transaction of transactions) {
    const label = type === 'CATEGORY' ? transaction.category : transaction.contactName;
    const group = byLabel.get(label) ?? [];
    group.push(transaction);
    byLabel.set(label, group);
  }
  let groups = [...byLabel];
  if (type === 'CONDO_CONTACT') {
    groups = groups.filter(([label]) => label !== '');
    groups.push(['Não definidos', byLabel.get('') ?? []]);
  }
  return groups.map(([label, members], index) => ({
    label,
    value: totalOf(members),
    color: PALETTE[index] ?? GREY,
  }));
}

/** Such as "25.00%"; undefined if the total is zero. */
export function shareOf(value: number, total: number): string | undefined {
  return total ? `${((value / total) * 100).toFixed(2)}%` : undefined;
}
