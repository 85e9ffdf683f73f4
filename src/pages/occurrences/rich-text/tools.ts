import { arrowRedo, arrowUndo, attach, expand, gridOutline, link } from 'ionicons/icons';
import type { RichText, SelectionState, ToggledFormat } from './rich-text';
import { TABLE_TOOLS } from './table';

/** What a tool can act on: the text, and what the field around it does. */
export interface ToolContext {
  readonly text: RichText;
  readonly attachFile: () => void;
  readonly editLink: () => void;
  readonly toggleFullScreen: () => void;
}

export type ToolState = SelectionState & { readonly isFullScreen: boolean };

/** A button of the toolbar. It shows its icon, its letter or its colour; without any of them, its name. */
export interface Tool {
  readonly name: string;
  readonly icon?: string;
  readonly letter?: string;
  /** The CSS class of the letter, which shows what the tool does: a bold "N" makes text bold. */
  readonly letterClass?: string;
  readonly swatch?: string;
  readonly run?: (context: ToolContext) => void;
  /** Opens these tools in a second row. */
  readonly menu?: ToolMenu;
  /** Without this function, the button is no toggle button. */
  readonly isPressed?: (state: ToolState) => boolean;
  readonly isDisabled?: (state: ToolState) => boolean;
}

export interface ToolMenu {
  readonly name: string;
  readonly tools: (state: ToolState) => readonly Tool[];
}

/** All of them can be read on white, and on each of the background colours. */
const colorMenu = styleMenu('Cor do texto', 'color', {
  'Cor automática': '',
  Cinza: 'rgb(99, 99, 99)',
  Vermelho: 'rgb(179, 38, 30)',
  Laranja: 'rgb(168, 79, 0)',
  Verde: 'rgb(31, 122, 68)',
  Azul: 'rgb(26, 95, 180)',
  Roxo: 'rgb(123, 63, 160)',
});

const backgroundMenu = styleMenu('Cor de fundo', 'background', {
  'Sem cor de fundo': '',
  Amarelo: 'rgb(255, 243, 163)',
  'Verde-claro': 'rgb(212, 245, 220)',
  'Azul-claro': 'rgb(218, 234, 255)',
  Rosa: 'rgb(255, 226, 233)',
  'Cinza-claro': 'rgb(236, 236, 233)',
});

const sizeMenu = styleMenu('Tamanho da fonte', 'size', {
  Pequena: '13px',
  Normal: '',
  Média: '20px',
  Grande: '26px',
  Enorme: '34px',
});

const tableMenu: ToolMenu = {
  name: 'Tabela',
  tools: ({ cell }) =>
    cell
      ? TABLE_TOOLS.map(({ name, run }) => ({ name, run: ({ text }) => text.changeTable(run) }))
      : [{ name: 'Inserir tabela', run: ({ text }) => text.insertTable() }],
};

/** The toolbar, in groups. */
export const TOOLS: readonly (readonly Tool[])[] = [
  [
    {
      name: 'Desfazer',
      icon: arrowUndo,
      run: ({ text }) => text.undo(),
      isDisabled: state => !state.canUndo,
    },
    { name: 'Refazer', icon: arrowRedo, run: ({ text }) => text.redo(), isDisabled: state => !state.canRedo },
  ],
  [formatTool('Negrito', 'N', 'B'), formatTool('Itálico', 'I', 'I'), formatTool('Sublinhado', 'S', 'U')],
  [
    alignmentTool('Alinhar à esquerda', 'left', { start: 80, length: 224 }),
    alignmentTool('Centralizar', 'center', { start: 144, length: 224 }),
    alignmentTool('Alinhar à direita', 'right', { start: 208, length: 224 }),
    alignmentTool('Justificar', 'justify', { start: 80, length: 352 }),
  ],
  [
    { name: colorMenu.name, letter: 'A', letterClass: 'color', menu: colorMenu },
    { name: backgroundMenu.name, letter: 'A', letterClass: 'background', menu: backgroundMenu },
    {
      name: 'Remover formatação',
      letter: 'T',
      letterClass: 'crossed-out',
      run: ({ text }) => text.clearFormatting(),
    },
    { name: 'Anexar arquivo', icon: attach, run: context => context.attachFile() },
  ],
  [{ name: 'Link', icon: link, run: context => context.editLink(), isPressed: state => !!state.link }],
  [{ name: sizeMenu.name, letter: 'A', letterClass: 'size', menu: sizeMenu }],
  [
    {
      name: 'Tela cheia',
      icon: expand,
      run: context => context.toggleFullScreen(),
      isPressed: state => state.isFullScreen,
    },
  ],
  [{ name: tableMenu.name, icon: gridOutline, menu: tableMenu, isPressed: state => !!state.cell }],
];

/** One tool for each value that a style can have. */
function styleMenu(
  name: string,
  style: 'color' | 'background' | 'size',
  values: Readonly<Record<string, string>>,
): ToolMenu {
  const tools = Object.entries(values).map(([name, value]): Tool => ({
    name,
    swatch: style === 'size' ? undefined : value || '#fff',
    run: ({ text }) => text.setStyle(style, value),
    isPressed: state => state[style] === value,
  }));
  return { name, tools: () => tools };
}

function formatTool(name: string, letter: string, tag: ToggledFormat): Tool {
  return {
    name,
    letter,
    letterClass: tag,
    run: ({ text }) => text.toggle(tag),
    isPressed: ({ formats }) => formats.has(tag),
  };
}

/** Its icon is a paragraph of four lines, of which the second and the fourth are `shortLine`. */
function alignmentTool(name: string, side: string, shortLine: { start: number; length: number }): Tool {
  const { start, length } = shortLine;
  const path = `M80 124h352M${start} 212h${length}M80 300h352M${start} 388h${length}`;
  const icon =
    "data:image/svg+xml;utf8,<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 512 512' class='ionicon'>" +
    `<path d='${path}' stroke-linecap='round' class='ionicon-fill-none ionicon-stroke-width'/></svg>`;
  return { name, icon, run: ({ text }) => text.align(side), isPressed: ({ align }) => align === side };
}
