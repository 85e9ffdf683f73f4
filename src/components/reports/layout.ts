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
const SHORT_SIDE = 595.28;
const LONG_SIDE = 841.89;
const GREY = '#636363';

/** Converts a report to pdfmake's document. All reports look the same: A4, a heading, a table and numbered pages. */
export function layOut(report: Report): TDocumentDefinitions {
  const { title, subtitle, lines = [], picture, note, footer = '' } = report;
  const parts: (Content | '' | undefined)[] = [
    title && { text: title, fontSize: 16, bold: true, marginBottom: 8 },
    subtitle && { text: subtitle, fontSize: 13, marginBottom: 6 },
    ...lines.map(text => ({ text, fontSize: 11, marginBottom: 4 })),
    picture && { image: picture, fit: [250, 250], alignment: 'center', marginTop: 12, marginBottom: 4 },
    tableOf(report),
    note && { text: note, fontSize: 8, alignment: 'right', color: GREY },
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
      color: GREY,
    }),
  };
}

function tableOf({ columns, rows, total, headsOnce, landscape }: Report): Content {
  const widths = widthsOf(columns, landscape ? LONG_SIDE : SHORT_SIDE);
  // Exactly one cell for each column: with a missing cell, pdfmake throws.
  const rowOf = (cells: readonly Cell[], bold = false): TableCell[] =>
    columns.map(({ align }, index) => {
      const cell = cells[index] ?? '';
      return {
        ...(typeof cell === 'string' ? { text: cell } : withDot(cell, widths[index])),
        alignment: align,
        bold,
      };
    });
  const header = columns.map(({ head }) => head);
  const body = [rowOf(header, true), ...rows.map(row => rowOf(row)), ...(total ? [rowOf(total, true)] : [])];
  const isHeaderOrTotal = (row: number) => row === 0 || row === rows.length + 1;
  /** The lines above and below the header and the total. */
  const isStrong = (line: number) => line <= 1 || line > rows.length;
  const layout: CustomTableLayout = {
    hLineWidth: line => (isStrong(line) ? 1 : 0.5),
    hLineColor: line => (isStrong(line) ? '#2b2b2b' : '#c9c9c6'),
    vLineWidth: () => 0,
    fillColor: row => (isHeaderOrTotal(row) ? '#f3f3f1' : null),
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

/** A text column beside a right-aligned one needs more room, or the numbers would touch the text. */
function leftPadding(columns: readonly Column[], index: number) {
  return columns[index - 1]?.align === 'right' && !columns[index].align ? 14 : PADDING;
}

/**
 * The width of each column in points; those without one share the rest of the page. pdfmake's own automatic widths
 * won't do: a long word would widen its column and push the others off the page.
 */
function widthsOf(columns: readonly Column[], pageWidth: number): number[] {
  const used = columns.map(({ width = 0 }, index) => leftPadding(columns, index) + width + PADDING);
  const rest = pageWidth - 2 * MARGIN - used.reduce((sum, width) => sum + width, 0);
  const flexible = columns.filter(({ width }) => width === undefined).length;
  return columns.map(({ width }) => width ?? rest / flexible);
}

/** A coloured dot before the text. */
function withDot({ text, dot }: Exclude<Cell, string>, width: number): ContentColumns {
  const dotWidth = 13;
  return {
    columns: [
      { width: dotWidth, canvas: [{ type: 'ellipse', x: 4, y: 5, r1: 4, color: dot }] },
      { width: width - dotWidth, text },
    ],
  };
}
