import { arrowRedo, arrowUndo, attach, expand, gridOutline, link } from 'ionicons/icons';
import type { Look, Mark, RichText } from './rich-text';
import { TABLE_TOOLS } from './table';

/** Where the tools work: a text, and what the page around it does for them. */
export interface Desk {
  readonly text: RichText;
  readonly attachFile: () => void;
  readonly editLink: () => void;
  readonly fillScreen: () => void;
}

/** What the tools show: how the text at the caret looks, and whether it has the whole screen. */
export type State = Look & { readonly isFull: boolean };

/** A button with an icon, a letter, a colour or else its name on it. */
export interface Tool {
  readonly name: string;
  readonly icon?: string;
  readonly letter?: string;
  /** How the letter is drawn. */
  readonly drawn?: string;
  readonly swatch?: string;
  readonly run?: (desk: Desk) => void;
  /** Choices that unfold below the tools. */
  readonly opens?: Drawer;
  /** Lit while the text at the caret has it; what is never lit is no switch. */
  readonly isOn?: (state: State) => boolean;
  readonly isOff?: (state: State) => boolean;
}

export interface Drawer {
  readonly name: string;
  readonly tools: (state: State) => readonly Tool[];
}

/** Colours that can be read on white. */
const colors = drawer(
  'Cor do texto',
  {
    'Cor automática': '',
    Cinza: 'rgb(99, 99, 99)',
    Vermelho: 'rgb(179, 38, 30)',
    Laranja: 'rgb(168, 79, 0)',
    Verde: 'rgb(31, 122, 68)',
    Azul: 'rgb(26, 95, 180)',
    Roxo: 'rgb(123, 63, 160)',
  },
  'color',
);

/** Grounds on which all of them can be read. */
const grounds = drawer(
  'Cor de fundo',
  {
    'Sem cor de fundo': '',
    Amarelo: 'rgb(255, 243, 163)',
    'Verde-claro': 'rgb(212, 245, 220)',
    'Azul-claro': 'rgb(218, 234, 255)',
    Rosa: 'rgb(255, 226, 233)',
    'Cinza-claro': 'rgb(236, 236, 233)',
  },
  'ground',
);

const sizes = drawer(
  'Tamanho da fonte',
  { Pequena: '13px', Normal: '', Média: '20px', Grande: '26px', Enorme: '34px' },
  'size',
);

const table: Drawer = {
  name: 'Tabela',
  tools: ({ cell }) =>
    cell
      ? TABLE_TOOLS.map(({ name, run }) => ({ name, run: ({ text }) => text.changeTable(run) }))
      : [{ name: 'Inserir tabela', run: ({ text }) => text.insertTable() }],
};

export const TOOLS: readonly (readonly Tool[])[] = [
  [
    { name: 'Desfazer', icon: arrowUndo, run: ({ text }) => text.undo(), isOff: look => !look.canUndo },
    { name: 'Refazer', icon: arrowRedo, run: ({ text }) => text.redo(), isOff: look => !look.canRedo },
  ],
  [mark('Negrito', 'N', 'B'), mark('Itálico', 'I', 'I'), mark('Sublinhado', 'S', 'U')],
  [
    alignment('Alinhar à esquerda', 'left', 80),
    alignment('Centralizar', 'center', 144),
    alignment('Alinhar à direita', 'right', 208),
    alignment('Justificar', 'justify', 80, 352),
  ],
  [
    { name: colors.name, letter: 'A', drawn: 'color', opens: colors },
    { name: grounds.name, letter: 'A', drawn: 'ground', opens: grounds },
    { name: 'Remover formatação', letter: 'T', drawn: 'plain', run: ({ text }) => text.clear() },
    { name: 'Anexar arquivo', icon: attach, run: desk => desk.attachFile() },
  ],
  [{ name: 'Link', icon: link, run: desk => desk.editLink(), isOn: look => !!look.link }],
  [{ name: sizes.name, letter: 'A', drawn: 'size', opens: sizes }],
  [{ name: 'Tela cheia', icon: expand, run: desk => desk.fillScreen(), isOn: state => state.isFull }],
  [{ name: table.name, icon: gridOutline, opens: table, isOn: look => !!look.cell }],
];

function drawer(
  name: string,
  values: Readonly<Record<string, string>>,
  part: 'color' | 'ground' | 'size',
): Drawer {
  const tools = Object.entries(values).map(([name, value]): Tool => ({
    name,
    swatch: part === 'size' ? undefined : value || '#fff',
    run: ({ text }) => text.paint(part, value),
    isOn: look => look[part] === value,
  }));
  return { name, tools: () => tools };
}

function mark(name: string, letter: string, tag: Mark): Tool {
  return {
    name,
    letter,
    drawn: tag,
    run: ({ text }) => text.toggle(tag),
    isOn: ({ marks }) => marks.has(tag),
  };
}

/** Its icon is a paragraph, with two short lines that begin at `start`. */
function alignment(name: string, side: string, start: number, length = 224): Tool {
  const path = `M80 124h352M${start} 212h${length}M80 300h352M${start} 388h${length}`;
  const icon =
    "data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 512 512' class='ionicon'>" +
    `<path d='${path}' stroke-linecap='round' class='ionicon-fill-none ionicon-stroke-width'/></svg>`;
  return { name, icon, run: ({ text }) => text.align(side), isOn: ({ align }) => align === side };
}
