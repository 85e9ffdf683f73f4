/*
 * Runs the print functions against a fake window and compares the texts they write, in order,
 * without the tags. No browser is needed, since `printed` replaces the global `window` and the
 * hook after each test restores it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Condo } from '../../models/condo';
import { GateOccurrence } from '../../models/occurrence';
import { printImportReport, printOccurrences } from './printouts';

/** The texts that were written into the window. */
function printed(print: () => void) {
  let markup = '';
  const document = { write: (more: string) => (markup += more), close: vi.fn() };
  vi.stubGlobal('window', { open: () => ({ document }) });
  print();
  // Splitting at the tags leaves empty strings and the lines to be filled in by hand; both consist
  // of nothing but "_" and "/" at most, so the filter drops them.
  return markup.split(/<[^>]*>/).filter(text => /[^_/]/.test(text));
}

afterEach(() => vi.unstubAllGlobals());

test('deliveries and other notices get a card, and what people typed stays text', () => {
  // The second entry is neither a delivery nor "OTHER", so "Barulho" must not show up in the
  // result.
  const occurrences = [
    { subType: 'DELIVERY', title: 'Caixa', protocolSeq: 7, trackingNumbers: ['A1', 'B2'] },
    { subType: 'NOISE', title: 'Barulho' },
    { subType: 'OTHER', title: 'Aviso', description: '<img src=x>' },
  ].map(sent => new GateOccurrence(sent));
  expect(printed(() => printOccurrences(occurrences))).toEqual([
    ...['Caixa', 'Protocolo: ', '7', 'Destinatário:', 'Residência:', 'Data de recebimento:'],
    ...['Data de entrega:', 'Código(s) de rastreio:', 'A1 - B2', 'Retirado por:', 'Assinatura'],
    ...['Aviso', 'Protocolo: ', 'Residência:', 'Data ', 'Título:', 'Aviso'],
    ...['Descrição:', '&#60;img src=x&#62;', 'Assinatura'],
  ]);
});

test("an import's rows are printed without their first entry", () => {
  const condo = new Condo({ customLabels: { condo: { singular: 'clube', plural: 'clubes' } } });
  const texts = printed(() => printImportReport([['1', 'Ana', '', '123']], 'Sol', condo));
  expect(texts[0]).toBe('Relatório de importação de usuários no clube Sol');
  // Index 0 is the title and 1 to 12 are the column heads, so the slice starts at the last head.
  // The "1" is gone, and the empty cell has become "---".
  expect(texts.slice(12)).toEqual(['CEP', 'Ana', '---', '123']);
});
