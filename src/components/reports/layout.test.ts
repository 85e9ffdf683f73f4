/*
 * Renders reports to real PDF files with pdfmake and reads them back with unpdf, so the tests
 * check what ends up on the page and not the document definition. Most tests compare the text of
 * each page; the last one compares the positions of the text pieces.
 */
import pdfMake from 'pdfmake/build/pdfmake';
import fonts from 'pdfmake/build/vfs_fonts';
import { extractText, getDocumentProxy } from 'unpdf';
import { expect, test } from 'vitest';
import { layOut } from './layout';
import type { Report } from './report';

// Must run before the first PDF is created, because pdfmake looks up its fonts in this virtual
// file system.
pdfMake.addVirtualFileSystem(fonts);

/**
 * Copied into a plain `Uint8Array` because pdf.js, on which unpdf is built, refuses a Node
 * `Buffer`.
 */
const pdfOf = async (report: Report) => new Uint8Array(await pdfMake.createPdf(layOut(report)).getBuffer());

async function pagesOf(report: Report) {
  return (await extractText(await pdfOf(report))).text;
}

const columns = [{ head: 'Descrição' }, { head: 'Valor', width: 60 }];
/**
 * Sixty rows are too many for one A4 page, and "Łódź" has letters outside Latin-1, which the font
 * must cover too.
 */
const rows = Array.from({ length: 60 }, (_, index) => [`Łódź ${index}`, `R$ ${index},00`]);

test('a long table continues on the next page, with its header on each page and all of its rows', async () => {
  const pages = await pagesOf({ title: 'Acácias', columns, rows, total: ['TOTAL', 'R$ 1,00'], footer: 'Pé' });
  expect(pages).toHaveLength(2);
  expect(pages[0]).toMatch(/^Acácias\nDescrição Valor\n[^]*Pé 1 de 2$/);
  expect(pages[1]).toMatch(/^Descrição Valor\n[^]*TOTAL R\$ 1,00\nPé 2 de 2$/);
  // Joins both pages and compares all matches in order, so a row that is lost, repeated or moved
  // at the page break fails the test.
  expect(pages.join().match(/Łódź \d+ R\$ \d+,00/g)).toEqual(rows.map(row => row.join(' ')));
});

test('the table header can stand on the first page only', async () => {
  const pages = await pagesOf({ columns, rows, headsOnce: true });
  expect(pages.map(page => page.includes('Descrição'))).toEqual([true, false]);
});

test.each([
  [[], 'Descrição Valor\n1 de 1'],
  [[['Só uma célula']], 'Descrição Valor\nSó uma célula\n1 de 1'],
])('a table may have no rows, or rows with missing cells: %j', async (few, text) => {
  // With an empty title and no footer, only the header, the given cells and the page number
  // remain.
  expect(await pagesOf({ title: '', columns, rows: few })).toEqual([text]);
});

test.each([[false], [true]])(
  'a long word is broken, and the columns keep their positions (landscape: %s)',
  async landscape => {
    const pix =
      '00020126580014br.gov.bcb.pix0136123e4567e12b12d1a4564266554400005204000053039865802BR'.repeat(3);
    const report = { columns: [...columns, { head: 'Conta' }], landscape };
    const row = (text: string) => [text, 'R$ 10,00', { text, dot: '#f00' }];
    // Returns the left edges of the three header cells, which come first as there is no title, the
    // rightmost end of any text, and the whole text with its broken pieces rejoined. `edge` is the
    // page width less the layout's margin of 40.
    const measure = async (text: string) => {
      const page = await (await getDocumentProxy(await pdfOf({ ...report, rows: [row(text)] }))).getPage(1);
      const { items } = await page.getTextContent();
      const texts = items.flatMap(item => ('str' in item ? [{ ...item, left: item.transform[4] }] : []));
      return {
        heads: texts.slice(0, 3).map(({ left }) => left),
        right: Math.max(...texts.map(({ left, width }) => left + width)),
        text: texts.map(({ str }) => str.trim()).join(''),
        edge: page.view[2] - 40,
      };
    };
    const short = await measure('Obras');
    const long = await measure(pix);
    expect(long.heads).toEqual(short.heads);
    expect(long.right).toBeLessThanOrEqual(long.edge);
    expect(long.text).toContain(pix);
  },
);
