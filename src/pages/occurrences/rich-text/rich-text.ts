import Squire from 'squire-rte';
import { editable, findFile, written } from './editable';
import { Cell, NEW_TABLE } from './table';

/** How the text at the caret looks, and what can be done there. */
export interface Look {
  readonly marks: ReadonlySet<string>;
  readonly align: string;
  readonly color: string;
  readonly ground: string;
  readonly size: string;
  readonly link?: HTMLAnchorElement | null;
  readonly cell?: Cell | null;
  readonly canUndo: boolean;
  readonly canRedo: boolean;
}

export const NOTHING_WRITTEN: Look = {
  marks: new Set(),
  align: 'left',
  color: '',
  ground: '',
  size: '',
  canUndo: false,
  canRedo: false,
};

const MARKS = ['B', 'I', 'U'] as const;
export type Mark = (typeof MARKS)[number];

const FORMATS = [...MARKS, 'S', 'SUB', 'SUP', 'SMALL', 'CODE', 'SPAN'];
const LINE = '<p><br></p>';

/** A formatted text that is being written, in an element of the page. */
export class RichText {
  private readonly editor: Squire;
  private history = { canUndo: false, canRedo: false };
  private saved = '';

  constructor(
    private readonly root: HTMLElement,
    listener: { readonly changed: (markup: string) => void; readonly moved: (look: Look) => void },
  ) {
    const moved = () => listener.moved(this.look());
    this.editor = new Squire(root, {
      blockTag: 'P',
      addLinks: false,
      tagAttributes: { a: { target: '_blank' } },
      sanitizeToDOMFragment: editable,
      willCutCopy: written,
    });
    this.editor
      .addEventListener('cursor', moved)
      .addEventListener('select', moved)
      .addEventListener('undoStateChange', event => {
        this.history = (event as CustomEvent).detail;
        moved();
      })
      .addEventListener('input', () => {
        const markup = this.markup;
        if (markup !== this.saved) listener.changed((this.saved = markup));
      })
      .addEventListener('beforeinput', event => {
        if (/^insert(Paragraph|LineBreak)$/.test((event as InputEvent).inputType)) this.showCaret();
      });
    // The editor would answer a tap on a picture with handles too small for a finger.
    root.addEventListener('click', event => event.stopPropagation());
    // The editor would join the cells of a table; the browser knows better.
    root.parentElement!.addEventListener('keydown', this.leaveCellsAlone, true);
  }

  destroy() {
    this.root.parentElement?.removeEventListener('keydown', this.leaveCellsAlone, true);
    this.editor.destroy();
  }

  get markup(): string {
    return written(this.editor.getHTML());
  }

  /** A table at the end leaves a line below it to write on. */
  set markup(markup: string) {
    this.editor.setHTML(/<\/table>\s*$/i.test(markup) ? markup + LINE : markup).moveCursorToEnd();
    this.saved = this.markup;
  }

  /** Without its formatting. */
  get plain(): string {
    return this.root.innerText.replaceAll('\u200B', '').replaceAll('\u00A0', ' ').trim();
  }

  undo() {
    this.editor.undo();
  }

  redo() {
    this.editor.redo();
  }

  toggle(tag: Mark) {
    if (this.editor.hasFormat(tag)) this.editor.changeFormat(null, { tag });
    else this.editor.changeFormat({ tag });
  }

  align(side: string) {
    this.editor.setTextAlignment(side);
  }

  /** Gives the selection a colour, a ground or a size; an empty one leaves it the text's own. */
  paint(part: 'color' | 'ground' | 'size', value: string) {
    if (part === 'color') this.editor.setTextColor(value || null);
    else if (part === 'ground') this.editor.setHighlightColor(value || null);
    else this.editor.setFontSize(value || null);
  }

  /** Takes away how the letters look; links, lists and tables stay. */
  clear() {
    const { collapsed } = this.editor.getSelection();
    for (const tag of FORMATS) {
      if (!collapsed || this.editor.hasFormat(tag)) this.editor.changeFormat(null, { tag });
    }
    this.editor.forEachBlock(({ style }) => {
      for (const property of ['color', 'background', 'font', 'text-decoration']) {
        style.removeProperty(property);
      }
    }, true);
  }

  /** Links what is selected, or the link at the caret, or else writes the address. An empty one ends the link. */
  link(address: string) {
    const { link } = this.look();
    if (link) {
      const range = document.createRange();
      range.selectNodeContents(link);
      this.editor.setSelection(range);
    }
    if (address) this.editor.makeLink(address);
    else this.editor.removeLink();
  }

  insertTable() {
    const others = new Set(this.root.querySelectorAll('table'));
    this.editor.insertHTML(NEW_TABLE + LINE);
    const table = [...this.root.querySelectorAll('table')].find(each => !others.has(each));
    if (table) this.writeIn(table.rows[0].cells[0]);
  }

  /** Changes the table that the caret is in. */
  changeTable(change: (cell: Cell) => void) {
    const { cell } = this.look();
    if (!cell) return;
    const table = cell.closest('table')!;
    const place = [...table.querySelectorAll('td, th')].indexOf(cell);
    this.editor.saveUndoState();
    change(cell);
    const cells = table.isConnected ? table.querySelectorAll<Cell>('td, th') : [];
    if (cells.length) this.writeIn(cell.isConnected ? cell : cells[Math.min(place, cells.length - 1)]);
    else this.editor.focus().moveCursorToEnd();
  }

  /** Shows a stored file at the end of the text; the caret stays where it is. */
  append(markup: string) {
    this.editor.saveUndoState();
    const last = this.root.lastElementChild;
    const isEmpty = last?.matches('p, div') && !last.textContent && !last.querySelector('img');
    const line = isEmpty ? last! : this.root.appendChild(this.editor.createDefaultBlock());
    line.replaceChildren(editable(markup));
  }

  /** Takes a stored file out of the text. */
  removeFile(file: { readonly _id: string; readonly url: string }) {
    const shown = findFile(this.root, file);
    if (!shown) return;
    this.editor.saveUndoState();
    const line = shown.closest('p');
    if (shown.nextSibling instanceof HTMLBRElement) shown.nextSibling.remove();
    shown.remove();
    if (line && !line.textContent?.trim() && !line.firstElementChild) line.remove();
    if (!this.root.firstElementChild) this.root.append(this.editor.createDefaultBlock());
  }

  private look(): Look {
    const { startContainer: at } = this.editor.getSelection();
    const element = at instanceof HTMLElement ? at : (at.parentElement ?? this.root);
    const styleOf = (painted: string) => element.closest<HTMLElement>(painted)?.style;
    const { textAlign } = getComputedStyle(element);
    return {
      ...this.history,
      marks: new Set(MARKS.filter(tag => this.editor.hasFormat(tag))),
      align: textAlign === 'start' ? 'left' : textAlign,
      color: styleOf('.color')?.color ?? '',
      ground: styleOf('.highlight')?.backgroundColor ?? '',
      size: styleOf('.size')?.fontSize ?? '',
      link: element.closest('a'),
      cell: element.closest<Cell>('td, th'),
    };
  }

  private writeIn(cell: Cell) {
    const range = document.createRange();
    range.setStart(cell, 0);
    this.editor.focus().setSelection(range);
  }

  /** Browsers follow the caret while letters come, not when the editor itself begins a new line. */
  private showCaret() {
    const { startContainer: at } = this.editor.getSelection();
    const element = at instanceof Element ? at : at.parentElement;
    element?.scrollIntoView({ block: 'nearest' });
  }

  private readonly leaveCellsAlone = (event: KeyboardEvent) => {
    if (/^(Backspace|Delete)$/.test(event.key) && this.look().cell) event.stopPropagation();
  };
}
