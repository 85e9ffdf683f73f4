import type { Direction, FinanceTransaction } from './transaction';

/** Added up in cents, so that it is exact. */
export function sum(amounts: readonly number[]): number {
  return amounts.reduce((cents, amount) => cents + Math.round(amount * 100), 0) / 100;
}

export const totalOf = (entries: readonly { readonly value: number }[]) =>
  sum(entries.map(({ value }) => value));

/** How much is to go one way, and how much of it has been paid. */
export function forecast(transactions: readonly FinanceTransaction[], direction: Direction) {
  const due = transactions.filter(transaction => transaction.direction === direction);
  const expected = totalOf(due);
  const current = totalOf(due.filter(({ paid }) => paid));
  return { expected, current, progress: expected && (current / expected) * 100 };
}

/** A slice of the chart, and a row of its tables. */
export interface Group {
  readonly label: string;
  readonly value: number;
  readonly color: string;
}

export type Grouping = 'CATEGORY' | 'CONDO_CONTACT';

const PALETTE = [
  ...['#3F51B5', '#00BCD4', '#4CAF50', '#CDDC39', '#FFC107', '#FF5722', '#9E9E9E', '#E91E63', '#673AB7'],
  ...['#2196F3', '#009688', '#8BC34A', '#FFEB3B', '#FF9800', '#795548', '#607D8B', '#F44336', '#9C27B0'],
];
const NEUTRAL = '#757575';

/** In the order in which they first appear. By contact, those without one always make a last group. */
export function groupsOf(transactions: readonly FinanceTransaction[], type: Grouping): Group[] {
  const byName = new Map<string, FinanceTransaction[]>();
  for (const transaction of transactions) {
    const name = type === 'CATEGORY' ? transaction.category : transaction.contactName;
    if (!byName.has(name)) byName.set(name, []);
    byName.get(name)!.push(transaction);
  }
  const named =
    type === 'CATEGORY'
      ? [...byName]
      : [...[...byName].filter(([name]) => name), ['Não definidos', byName.get('') ?? []] as const];
  return named.map(([label, members], place) => ({
    label,
    value: totalOf(members),
    color: PALETTE[place] ?? NEUTRAL,
  }));
}

/** "25.00%", or nothing where there is no total to be a share of. */
export function shareOf(value: number, total: number): string | undefined {
  return total ? `${((value / total) * 100).toFixed(2)}%` : undefined;
}
