import pdfMake from 'pdfmake/build/pdfmake';
import fonts from 'pdfmake/build/vfs_fonts';
import { extractText } from 'unpdf';
import { expect, test } from 'vitest';
import { layOut } from './layout';
import type { Report } from './report';

pdfMake.addVirtualFileSystem(fonts);

async function pagesOf(report: Report) {
  const bytes = await pdfMake.createPdf(layOut(report)).getBuffer();
  return (await extractText(new Uint8Array(bytes))).text;
}

const columns = [{ head: 'Descrição' }, { head: 'Valor', width: 60 }];
const rows = Array.from({ length: 60 }, (_, place) => [`Łódź ${place}`, `R$ ${place},00`]);

test('a long table runs over numbered pages, each naming the columns, and loses no row', async () => {
  const pages = await pagesOf({ title: 'Acácias', columns, rows, total: ['TOTAL', 'R$ 1,00'], footer: 'Pé' });
  expect(pages).toHaveLength(2);
  expect(pages[0]).toMatch(/^Acácias\nDescrição Valor\n[^]*Pé 1 de 2$/);
  expect(pages[1]).toMatch(/^Descrição Valor\n[^]*TOTAL R\$ 1,00\nPé 2 de 2$/);
  expect(pages.join().match(/Łódź \d+ R\$ \d+,00/g)).toEqual(rows.map(row => row.join(' ')));
});

test('the columns can be named once', async () => {
  const pages = await pagesOf({ columns, rows, headsOnce: true });
  expect(pages.map(page => page.includes('Descrição'))).toEqual([true, false]);
});

test.each([
  [[], 'Descrição Valor\n1 de 1'],
  [[['Só uma célula']], 'Descrição Valor\nSó uma célula\n1 de 1'],
])('a table with rows or cells missing is still made: %j', async (few, text) => {
  expect(await pagesOf({ title: '', columns, rows: few })).toEqual([text]);
});
