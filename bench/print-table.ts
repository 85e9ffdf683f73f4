type Row = Readonly<Record<string, string | number>>;

/** Prints measurements. All figures of the benchmark are rounded here, and only here. */
export function printTable(rows: readonly Row[]) {
  console.table(rows.map(row => Object.fromEntries(Object.entries(row).map(roundEntry))));
}

const roundEntry = ([name, value]: [string, string | number]) => [
  name,
  typeof value === 'number' ? round(value) : value,
];

/** To a whole number from 100 on, and else to three digits: 1234, 12.3, 1.23. */
const round = (value: number) => (Math.abs(value) >= 100 ? Math.round(value) : Number(value.toPrecision(3)));
