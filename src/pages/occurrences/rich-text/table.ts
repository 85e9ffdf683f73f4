export type Cell = HTMLTableCellElement;

/** What can be done with the table around a cell. */
export const TABLE_TOOLS = [
  { name: 'Inserir linha', run: addRow },
  { name: 'Inserir coluna', run: addColumn },
  { name: 'Remover linha', run: removeRow },
  { name: 'Remover coluna', run: removeColumn },
  { name: 'Remover tabela', run: (cell: Cell) => tableOf(cell).remove() },
] as const;

const EMPTY_CELL = '<td><br></td>';
const EMPTY_ROW = `<tr>${EMPTY_CELL.repeat(2)}</tr>`;

/** Brings its styles along: the service's other clients, which show the notice too, don't have the app's. */
export const NEW_TABLE = `<table border="1" style="width: 100%; table-layout: fixed; border-collapse: collapse"><tbody>${EMPTY_ROW.repeat(2)}</tbody></table>`;

const tableOf = (cell: Cell) => cell.closest('table')!;
const rowOf = (cell: Cell) => cell.parentElement as HTMLTableRowElement;

/** An empty cell with the styles of another one. */
function emptyCopyOf(cell: Cell, tag = cell.tagName) {
  const copy = document.createElement(tag) as Cell;
  copy.style.cssText = cell.style.cssText;
  copy.append(document.createElement('br'));
  return copy;
}

function addRow(cell: Cell) {
  const row = document.createElement('tr');
  for (const cellAbove of rowOf(cell).cells) {
    // Below a heading there is a plain cell.
    const newCell = emptyCopyOf(cellAbove, 'td');
    newCell.colSpan = cellAbove.colSpan;
    row.append(newCell);
  }
  rowOf(cell).after(row);
}

function addColumn(cell: Cell) {
  const index = cell.cellIndex;
  for (const { cells } of tableOf(cell).rows) {
    const neighbour = cells[Math.min(index, cells.length - 1)];
    neighbour?.after(emptyCopyOf(neighbour));
  }
}

function removeRow(cell: Cell) {
  const table = tableOf(cell);
  rowOf(cell).remove();
  if (!table.rows.length) table.remove();
}

function removeColumn(cell: Cell) {
  const table = tableOf(cell);
  const index = cell.cellIndex;
  for (const { cells } of table.rows) cells[index]?.remove();
  if (!table.querySelector('td, th')) table.remove();
}
