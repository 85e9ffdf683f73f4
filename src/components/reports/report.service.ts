/*
 * Builds HTML for printing and hands it to the browser's print page. Small functions nest their
 * pieces from item to row to card, and the `markup` template escapes plain strings on the way but
 * inserts nested `Markup` as it is. Both public methods end in `print`, which alerts the user if
 * the page can't be opened.
 */
import { inject } from '@angular/core';
import type { GateOccurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { printPage } from '../../platform/print';
import { type Markup, markup } from '../../util/markup';

/**
 * Prints from a computer; for PDF files see `Reports`. No page uses it yet. It is meant for the gate, where printed
 * cards are filled in by hand and signed, and for the import of users. Create it as a field of the page.
 */
export class ReportService {
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);

  /** Prints a card for each occurrence of the sub-types DELIVERY and OTHER. */
  printOccurrences(occurrences: readonly GateOccurrence[]) {
    // Other sub-types give empty markup, so they leave no gap between the cards.
    const cards = occurrences.map(buildCard);
    this.print(markup`<div class="occurrence-report-print">${cards}</div>`, 800, 600);
  }

  /** Leaves out the first text of each row. */
  printImportReport(rows: readonly (readonly string[])[], name: string) {
    const condo = this.here.label('condo');
    // Cells are matched to these twelve headings by position alone. A row therefore needs 13 texts
    // in this order, the first of which is dropped; a missing one in the middle would shift the
    // rest to the left.
    const heads = [
      ...['Nome', 'E-mail', 'CPF', 'Telefone', `Perfil no ${condo}`, 'É proprietário?', 'É condômino?'],
      ...['Tipo da Residência', 'Número', 'Bloco', 'Rua', 'CEP'],
    ];
    const table = markup`<table class="report-table">
      <thead><tr>${heads.map(head => markup`<th>${head}</th>`)}</tr></thead>
      <tbody>${rows.map(([, ...cells]) => buildImportReportLine(cells))}</tbody>
    </table>`;
    const title = `Relatório de importação de usuários no ${condo} ${name}`;
    this.print(
      markup`<div class="import-report-print"><h1 class="report-title">${title}</h1>${table}</div>`,
      1000,
      800,
    );
  }

  private print(content: Markup, width: number, height: number) {
    // A falsy result means that no window was opened. The alert is not awaited, and the caller is
    // not told of the failure.
    if (printPage(content, width, height)) return;
    void this.dialogs.alert({ title: 'Ops...', message: 'Não foi possível abrir a janela de impressão.' });
  }
}

export function buildCard(occurrence: GateOccurrence): Markup {
  if (occurrence.subType === 'DELIVERY') return generateDeliveryCard(occurrence);
  return occurrence.subType === 'OTHER' ? generateOtherCard(occurrence) : markup``;
}

/**
 * Uses `||` rather than `??`, because a missing value arrives as an empty string. A text such as
 * "0" is kept.
 */
export const buildImportReportLine = (cells: readonly string[]) =>
  markup`<tr class="report-table">${cells.map(cell => markup`<td>${cell || '---'}</td>`)}</tr>`;

const generateDeliveryCard = (delivery: GateOccurrence) =>
  card(delivery, [
    row(item('Destinatário:', blank(36)), item('Residência:', unitsOf(delivery))),
    row(item('Data de recebimento:', BLANK_DATE), item('Data de entrega:', BLANK_DATE)),
    row(item('Código(s) de rastreio:', delivery.trackingNumbers.join(' - '))),
    row(item('Retirado por:', blank(47))),
  ]);

const generateOtherCard = (occurrence: GateOccurrence) =>
  card(occurrence, [
    row(item('Residência:', unitsOf(occurrence)), item('Data', BLANK_DATE)),
    row(item('Título:', occurrence.title)),
    row(item('Descrição:', occurrence.description)),
  ]);

/**
 * The frame that both kinds of card share. The rows come between the protocol and the signature
 * line.
 */
const card = ({ title, protocol }: GateOccurrence, rows: readonly Markup[]) =>
  markup`<div class="occurrence-wrapper">
    <div class="row card-title">${title}</div>
    ${row(item('Protocolo:', protocol))}${rows}
    <div class="signature">${blank(71)}<br>Assinatura</div>
    <div class="cut-line"></div>
  </div>`;

/**
 * Residences 1A and 2B give "1A - 2B"; none gives an empty text.
 */
const unitsOf = ({ viewers }: GateOccurrence) =>
  viewers.residences.map(unit => unit.identification).join(' - ');

const row = (...items: Markup[]) => markup`<div class="row">${items}</div>`;
/**
 * `value` must stay a string: this is where typed titles and descriptions get escaped.
 */
const item = (title: string, value: string) =>
  markup`<div class="item"><span class="item-title">${title}</span> ${value}</div>`;
const blank = (length: number) => '_'.repeat(length);
const BLANK_DATE = '_____/_____/_______';
