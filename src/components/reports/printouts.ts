/*
 * Builds HTML for two kinds of printout, writes it into a new window and lets that window open its
 * print dialog. Content is put together from nested parts: plain strings are escaped when they
 * enter an element, and finished `Markup` passes through unchanged, so each text is escaped
 * exactly once. Both exported functions hand one finished block to `print`.
 */
import type { Condo } from '../../models/condo';
import type { GateOccurrence } from '../../models/occurrence';

/** Markup in which every text is escaped already. */
interface Markup {
  readonly markup: string;
}

type Part = string | Markup | readonly Part[];

/**
 * Turns a part into HTML, going through nested lists in order. A string such as "<b>" becomes
 * "&#60;b&#62;"; an empty string or list adds nothing.
 */
function written(part: Part): string {
  if (typeof part === 'string') return part.replace(/[&<>"']/g, sign => `&#${sign.charCodeAt(0)};`);
  return 'markup' in part ? part.markup : part.map(written).join('');
}

/**
 * Only the parts are escaped. `name` and `kind` go into the tag as they are, so pass constants,
 * never data. An empty `kind` leaves out the class attribute.
 */
const element = (name: string, kind: string, ...parts: Part[]): Markup => ({
  markup: `<${name}${kind && ` class="${kind}"`}>${written(parts)}</${name}>`,
});
const block = (kind: string, ...parts: Part[]) => element('div', kind, parts);
const field = (label: string, value: string) => block('item', element('span', 'item-title', label), value);
const row = (...fields: Markup[]) => block('row', fields);
const blank = (length: number) => '_'.repeat(length);
const BLANK_DATE = '_____/_____/_______';

/** Cards of deliveries and other notices of the gate, to be cut apart, filled in by hand and signed. */
export function printOccurrences(occurrences: readonly GateOccurrence[]) {
  print(block('occurrence-report-print', occurrences.map(buildCard)), 'width=800,height=600');
}

function buildCard({ subType, title, description, protocol, sendTo, trackingNumbers }: GateOccurrence): Part {
  // The frame that both kinds of card share: title and protocol above the given rows, signature
  // and cut line below.
  const card = (...rows: Markup[]) =>
    block(
      'occurrence-wrapper',
      block('row card-title', title),
      row(field('Protocolo: ', protocol)),
      rows,
      block('signature', block('', blank(71)), 'Assinatura'),
      block('cut-line'),
    );
  if (subType === 'DELIVERY') {
    return card(
      row(field('Destinatário:', blank(36)), field('Residência:', sendTo)),
      row(field('Data de recebimento:', BLANK_DATE), field('Data de entrega:', BLANK_DATE)),
      row(field('Código(s) de rastreio:', trackingNumbers.join(' - '))),
      row(field('Retirado por:', blank(47))),
    );
  }
  // Any other subtype yields an empty string, so it leaves no gap in the printout.
  if (subType !== 'OTHER') return '';
  return card(
    row(field('Residência:', sendTo), field('Data ', BLANK_DATE)),
    row(field('Título:', title)),
    row(field('Descrição:', description)),
  );
}

/** The table of the people who were imported into a condominium. The first entry of a row is not shown. */
export function printImportReport(rows: readonly (readonly string[])[], name: string, condo: Condo) {
  const label = condo.label('condo');
  const heads = [
    ...['Nome', 'E-mail', 'CPF', 'Telefone', `Perfil no ${label}`, 'É proprietário?', 'É condômino?'],
    ...['Tipo da Residência', 'Número', 'Bloco', 'Rua', 'CEP'],
  ];
  const line = (tag: string, cells: readonly string[]) =>
    element('tr', 'report-table', ...cells.map(cell => element(tag, '', cell || '---')));
  // Only data rows lose their first entry; the heads have no counterpart for it. The entry at
  // index 1 therefore stands under "Nome", and the one at index 12 under "CEP".
  const lines = [line('th', heads), ...rows.map(cells => line('td', cells.slice(1)))];
  const title = block('report-title', `Relatório de importação de usuários no ${label} ${name}`);
  print(
    block('import-report-print', title, element('table', 'report-table', lines)),
    'width=1000,height=800',
  );
}

/** Fails where no window may be opened. */
function print(content: Markup, size: string) {
  // `window.open` returns null when the browser blocks the window, for example if the call doesn't
  // come from a tap.
  const sheet = window.open('', '_blank', size)?.document;
  if (!sheet) throw new Error('No window to print from');
  const head = '<meta charset="utf-8"><link rel="stylesheet" href="assets/css/reports.css">';
  // `print()` in the `onload` attribute is the new window's own method, not this function. It
  // waits for the load event, and so for the stylesheet.
  sheet.write(
    `<!doctype html><html lang="pt-BR">${head}<body onload="print()">${content.markup}</body></html>`,
  );
  // Ends the written document. Without this the load event would not fire, and the print dialog
  // would not open.
  sheet.close();
}
