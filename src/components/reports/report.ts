/** What a PDF report says, as plain data: it is laid out in a worker, and only plain data can be sent there. */
export interface Report {
  /** In large type, usually the condominium's name. */
  readonly title?: string;
  /** What the report is about. */
  readonly subtitle?: string;
  /** Further lines of the heading: a period, a filter, counts. */
  readonly lines?: readonly string[];
  /** A square PNG as a data URL, shown above the table. */
  readonly picture?: string;
  readonly columns: readonly Column[];
  readonly rows: readonly (readonly Cell[])[];
  /** The table's last row, set off from the others. */
  readonly total?: readonly Cell[];
  /** Small print under the table. */
  readonly note?: string;
  /** At the foot of each page, beside its number. */
  readonly footer?: string;
  readonly landscape?: boolean;
  /** The columns are named on the first page only. */
  readonly headsOnce?: boolean;
}

export interface Column {
  readonly head: string;
  /** In points. Columns without one share what is left. */
  readonly width?: number;
  readonly align?: 'left' | 'center' | 'right';
}

/** A dot in the colour of a chart's slice makes the table its legend. */
export type Cell = string | { readonly text: string; readonly dot: string };
