import Squire from 'squire-rte';
import { findFile, fromEditable, toEditable } from './editable';
import { Cell, NEW_TABLE } from './table';

/** The formatting at the cursor, or of the selected text, and whether there is something to undo. */
export interface SelectionState {
  readonly formats: ReadonlySet<string>;
  readonly align: string;
  /** These three are empty where the text has the default. */
  readonly color: string;
  readonly background: string;
  readonly size: string;
  readonly link?: HTMLAnchorElement | null;
  readonly cell?: Cell | null;
  readonly canUndo: boolean;
  readonly canRedo: boolean;
}

export const INITIAL_STATE: SelectionState = {
  formats: new Set(),
  align: 'left',
  color: '',
  background: '',
  size: '',
  canUndo: false,
  canRedo: false,
};

const TOGGLED_FORMATS = ['B', 'I', 'U'] as const;
export type ToggledFormat = (typeof TOGGLED_FORMATS)[number];

const REMOVABLE_FORMATS = [...TOGGLED_FORMATS, 'S', 'SUB', 'SUP', 'SMALL', 'CODE', 'SPAN'];
const EMPTY_LINE = '<p><br></p>';

/** Makes an element of the page an editor for formatted text. Wraps the library Squire. */
export class RichText {
  private readonly editor: Squire;
  private history = { canUndo: false, canRedo: false };
  private lastHtml = '';

  constructor(
    private readonly root: HTMLElement,
    listener: {
      readonly textChanged: (html: string) => void;
      readonly selectionChanged: (state: SelectionState) => void;
    },
  ) {
    const reportSelection = () => listener.selectionChanged(this.readSelection());
    this.editor = new Squire(root, {
      blockTag: 'P',
      addLinks: false,
      tagAttributes: { a: { target: '_blank' } },
      sanitizeToDOMFragment: toEditable,
      willCutCopy: fromEditable,
    });
    this.editor.addEventListener('cursor', reportSelection);
    this.editor.addEventListener('select', reportSelection);
    this.editor.addEventListener('undoStateChange', event => {
      this.history = (event as CustomEvent).detail;
      reportSelection();
    });
    this.editor.addEventListener('input', () => {
      const { html } = this;
      if (html === this.lastHtml) return;
      this.lastHtml = html;
      listener.textChanged(html);
    });
    this.editor.addEventListener('beforeinput', event => {
      if (/^insert(Paragraph|LineBreak)$/.test((event as InputEvent).inputType)) this.scrollToCursor();
    });
    // The editor would answer a tap on a picture with resize handles that are too small for a finger.
    root.addEventListener('click', event => event.stopPropagation());
    root.parentElement!.addEventListener('keydown', this.leaveDeletionToBrowser, true);
  }

  destroy() {
    this.root.parentElement?.removeEventListener('keydown', this.leaveDeletionToBrowser, true);
    this.editor.destroy();
  }

  get html(): string {
    return fromEditable(this.editor.getHTML());
  }

  set html(html: string) {
    const endsWithTable = /<\/table>\s*$/i.test(html);
    // Without a line below it, nobody could write after the table.
    this.editor.setHTML(endsWithTable ? html + EMPTY_LINE : html).moveCursorToEnd();
    this.lastHtml = this.html;
  }

  get plainText(): string {
    return this.root.innerText.replaceAll('\u200B', '').replaceAll('\u00A0', ' ').trim();
  }

  undo() {
    this.editor.undo();
  }

  redo() {
    this.editor.redo();
  }

  toggle(tag: ToggledFormat) {
    if (this.editor.hasFormat(tag)) this.editor.changeFormat(null, { tag });
    else this.editor.changeFormat({ tag });
  }

  align(side: string) {
    this.editor.setTextAlignment(side);
  }

  /** An empty value goes back to the default. */
  setStyle(style: 'color' | 'background' | 'size', value: string) {
    if (style === 'color') this.editor.setTextColor(value || null);
    else if (style === 'background') this.editor.setHighlightColor(value || null);
    else this.editor.setFontSize(value || null);
  }

  /** Links, lists, tables and the alignment stay. */
  clearFormatting() {
    const { collapsed } = this.editor.getSelection();
    for (const tag of REMOVABLE_FORMATS) {
      if (!collapsed || this.editor.hasFormat(tag)) this.editor.changeFormat(null, { tag });
    }
    this.editor.forEachBlock(({ style }) => {
      for (const property of ['color', 'background', 'font', 'text-decoration']) {
        style.removeProperty(property);
      }
    }, true);
  }

  /**
   * Changes the link at the cursor, or else links the selected text. Where nothing is selected, the address itself becomes
   * the text. An empty address removes the link.
   */
  setLink(address: string) {
    const { link } = this.readSelection();
    if (link) {
      const range = document.createRange();
      range.selectNodeContents(link);
      this.editor.setSelection(range);
    }
    if (address) this.editor.makeLink(address);
    else this.editor.removeLink();
  }

  insertTable() {
    const existing = new Set(this.root.querySelectorAll('table'));
    this.editor.insertHTML(NEW_TABLE + EMPTY_LINE);
    const inserted = [...this.root.querySelectorAll('table')].find(table => !existing.has(table));
    if (inserted) this.moveCursorInto(inserted.rows[0].cells[0]);
  }

  /** Runs a change on the cell at the cursor. If that removes the cell, the cursor moves to the one that follows. */
  changeTable(change: (cell: Cell) => void) {
    const { cell } = this.readSelection();
    if (!cell) return;
    const table = cell.closest('table')!;
    const index = [...table.querySelectorAll('td, th')].indexOf(cell);
    this.editor.saveUndoState();
    change(cell);
    const cells = table.isConnected ? table.querySelectorAll<Cell>('td, th') : [];
    if (cells.length) this.moveCursorInto(cell.isConnected ? cell : cells[Math.min(index, cells.length - 1)]);
    else this.editor.focus().moveCursorToEnd();
  }

  /** Adds the HTML of an attached file at the end of the text, without moving the cursor. */
  appendFile(html: string) {
    this.editor.saveUndoState();
    const last = this.root.lastElementChild;
    const isEmpty = last?.matches('p, div') && !last.textContent && !last.querySelector('img');
    const line = isEmpty ? last! : this.root.appendChild(this.editor.createDefaultBlock());
    line.replaceChildren(toEditable(html));
  }

  /** Removes what `appendFile` has added, and its line if nothing else is in it. */
  removeFile(file: { readonly _id: string; readonly url: string }) {
    const element = findFile(this.root, file);
    if (!element) return;
    this.editor.saveUndoState();
    const line = element.closest('p');
    if (element.nextSibling instanceof HTMLBRElement) element.nextSibling.remove();
    element.remove();
    if (line && !line.textContent?.trim() && !line.firstElementChild) line.remove();
    if (!this.root.firstElementChild) this.root.append(this.editor.createDefaultBlock());
  }

  private readSelection(): SelectionState {
    const { startContainer } = this.editor.getSelection();
    const element =
      startContainer instanceof HTMLElement ? startContainer : (startContainer.parentElement ?? this.root);
    const { textAlign } = getComputedStyle(element);
    // The editor marks the elements that it makes for a colour or a size by these classes.
    const styleOf = (selector: string) => element.closest<HTMLElement>(selector)?.style;
    return {
      ...this.history,
      formats: new Set(TOGGLED_FORMATS.filter(tag => this.editor.hasFormat(tag))),
      align: textAlign === 'start' ? 'left' : textAlign,
      color: styleOf('.color')?.color ?? '',
      background: styleOf('.highlight')?.backgroundColor ?? '',
      size: styleOf('.size')?.fontSize ?? '',
      link: element.closest('a'),
      cell: element.closest<Cell>('td, th'),
    };
  }

  private moveCursorInto(cell: Cell) {
    const range = document.createRange();
    range.setStart(cell, 0);
    this.editor.focus().setSelection(range);
  }

  /** Browsers scroll to the cursor when a letter is typed, but not when the editor begins a new line. */
  private scrollToCursor() {
    const { startContainer } = this.editor.getSelection();
    const element = startContainer instanceof Element ? startContainer : startContainer.parentElement;
    element?.scrollIntoView({ block: 'nearest' });
  }

  /** In a table, the editor's own handling of these keys would merge the cells. */
  private readonly leaveDeletionToBrowser = (event: KeyboardEvent) => {
    const isDeletion = event.key === 'Backspace' || event.key === 'Delete';
    if (isDeletion && this.readSelection().cell) event.stopPropagation();
  };
}
