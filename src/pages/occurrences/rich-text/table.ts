/** What can be done with the table that a cell stands in. */
export const TABLE_TOOLS = [
  { name: 'Inserir linha', run: addRow },
  { name: 'Inserir coluna', run: addColumn },
  { name: 'Remover linha', run: removeRow },
  { name: 'Remover coluna', run: removeColumn },
  { name: 'Remover tabela', run: (cell: Cell) => tableOf(cell).remove() },
] as const;

export type Cell = HTMLTableCellElement;

const EMPTY = '<td><br></td>';
const ROW = `<tr>${EMPTY.repeat(2)}</tr>`;

/** Readers elsewhere know none of the app's styles. */
export const NEW_TABLE = `<table border="1" style="width: 100%; table-layout: fixed; border-collapse: collapse"><tbody>${ROW.repeat(2)}</tbody></table>`;

const tableOf = (cell: Cell) => cell.closest('table')!;
const rowOf = (cell: Cell) => cell.parentElement as HTMLTableRowElement;

/** A new cell looks like its neighbour; a heading has none below it. */
function emptied(cell: Cell, tag = cell.tagName) {
  const copy = document.createElement(tag);
  copy.style.cssText = cell.style.cssText;
  copy.append(document.createElement('br'));
  return copy;
}

function addRow(cell: Cell) {
  const row = document.createElement('tr');
  for (const each of rowOf(cell).cells) {
    row.append(Object.assign(emptied(each, 'td'), { colSpan: each.colSpan }));
  }
  rowOf(cell).after(row);
}

function addColumn(cell: Cell) {
  const place = cell.cellIndex;
  for (const { cells } of tableOf(cell).rows) {
    const neighbour = cells[Math.min(place, cells.length - 1)];
    neighbour?.after(emptied(neighbour));
  }
}

function removeRow(cell: Cell) {
  const table = tableOf(cell);
  rowOf(cell).remove();
  if (!table.rows.length) table.remove();
}

function removeColumn(cell: Cell) {
  const table = tableOf(cell);
  const place = cell.cellIndex;
  for (const { cells } of table.rows) cells[place]?.remove();
  if (!table.querySelector('td, th')) table.remove();
}
