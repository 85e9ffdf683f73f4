/** The content of a PDF report. It is plain data, because it is sent to a worker, which lays it out. */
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
  /** The last row of the table, highlighted like the header. */
  readonly total?: readonly Cell[];
  /** Small print under the table. */
  readonly note?: string;
  /** At the bottom of each page, beside the page number. */
  readonly footer?: string;
  readonly landscape?: boolean;
  /** Shows the table header on the first page only. */
  readonly headsOnce?: boolean;
}

export interface Column {
  readonly head: string;
  /** In points. Columns without a width share the rest of the page. */
  readonly width?: number;
  readonly align?: 'left' | 'center' | 'right';
}

/** A text, or a text after a coloured dot, as in the legend of a chart. */
export type Cell = string | { readonly text: string; readonly dot: string };
