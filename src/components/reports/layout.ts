import type {
  Content,
  ContentColumns,
  CustomTableLayout,
  TableCell,
  TDocumentDefinitions,
} from 'pdfmake/interfaces';
import type { Cell, Column, Report } from './report';

const MARGIN = 40;
const PADDING = 4;
/** The sides of an A4 page, in points. */
const SHORT = 595.28;
const LONG = 841.89;
const QUIET = '#636363';

/** The one look of all reports: A4, a heading, a table that runs over the pages, numbered feet. */
export function layOut(report: Report): TDocumentDefinitions {
  const { title, subtitle, lines = [], picture, note, footer = '' } = report;
  const parts: (Content | '' | undefined)[] = [
    title && { text: title, fontSize: 16, bold: true, marginBottom: 8 },
    subtitle && { text: subtitle, fontSize: 13, marginBottom: 6 },
    ...lines.map(text => ({ text, fontSize: 11, marginBottom: 4 })),
    picture && { image: picture, fit: [250, 250], alignment: 'center', marginTop: 12, marginBottom: 4 },
    tableOf(report),
    note && { text: note, fontSize: 8, alignment: 'right', color: QUIET },
  ];
  return {
    pageSize: 'A4',
    pageOrientation: report.landscape ? 'landscape' : 'portrait',
    pageMargins: MARGIN,
    language: 'pt-BR',
    defaultStyle: { fontSize: 9 },
    content: parts.flatMap(part => part || []),
    footer: (page, pages) => ({
      columns: [footer, { text: `${page} de ${pages}`, width: 'auto', italics: true }],
      margin: [MARGIN, 12],
      fontSize: 8,
      color: QUIET,
    }),
  };
}

function tableOf({ columns, rows, total, headsOnce, landscape }: Report): Content {
  const widths = widthsOf(columns, landscape ? LONG : SHORT);
  // Counted by the columns: one cell too few would fail the whole report.
  const rowOf = (cells: readonly Cell[], bold = false): TableCell[] =>
    columns.map(({ align }, place) => {
      const cell = cells[place] ?? '';
      return {
        ...(typeof cell === 'string' ? { text: cell } : dotted(cell, widths[place])),
        alignment: align,
        bold,
      };
    });
  const heads = columns.map(({ head }) => head);
  const body = [rowOf(heads, true), ...rows.map(row => rowOf(row)), ...(total ? [rowOf(total, true)] : [])];
  const isSetOff = (row: number) => row === 0 || row === rows.length + 1;
  const isStrong = (rule: number) => rule <= 1 || rule > rows.length;
  const layout: CustomTableLayout = {
    hLineWidth: rule => (isStrong(rule) ? 1 : 0.5),
    hLineColor: rule => (isStrong(rule) ? '#2b2b2b' : '#c9c9c6'),
    vLineWidth: () => 0,
    fillColor: row => (isSetOff(row) ? '#f3f3f1' : null),
    paddingLeft: column => leftPadding(columns, column),
    paddingRight: () => PADDING,
    paddingTop: () => PADDING,
    paddingBottom: () => PADDING,
  };
  return {
    table: { widths, body, headerRows: headsOnce ? 0 : 1, dontBreakRows: true },
    layout,
    margin: [0, 10],
  };
}

/** Figures that end at their column's edge would run into the words beside them. */
function leftPadding(columns: readonly Column[], place: number) {
  return columns[place - 1]?.align === 'right' && !columns[place].align ? 14 : PADDING;
}

/** All in points. A column that shares what is left would grow with a long word, and push the others off the page. */
function widthsOf(columns: readonly Column[], page: number): number[] {
  const taken = columns.map(({ width = 0 }, place) => leftPadding(columns, place) + width + PADDING);
  const left = page - 2 * MARGIN - taken.reduce((sum, width) => sum + width, 0);
  const sharing = columns.filter(({ width }) => width === undefined).length;
  return columns.map(({ width }) => width ?? left / sharing);
}

function dotted({ text, dot }: Exclude<Cell, string>, width: number): ContentColumns {
  const mark = 13;
  return {
    columns: [
      { width: mark, canvas: [{ type: 'ellipse', x: 4, y: 5, r1: 4, color: dot }] },
      { width: width - mark, text },
    ],
  };
}
