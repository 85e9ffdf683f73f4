import { sanitizedFragment } from '../../../components/text/formatted-text';

/** The sizes of <font size="1"> to <font size="7">. */
const FONT_SIZES = ['x-small', 'small', 'medium', 'large', 'x-large', 'xx-large', 'xxx-large'];

/**
 * Markup as the editor can work on it without losing anything that shows. It knows styles, not the elements that older
 * editors wrote, and no players: these stand in it as pictures.
 */
export function editable(markup: string): DocumentFragment {
  const fragment = sanitizedFragment(markup);
  const each = <T extends HTMLElement>(selector: string, change: (element: T) => void) =>
    fragment.querySelectorAll<T>(selector).forEach(change);
  each<HTMLFontElement>('font', font => {
    const { face, size, color } = font;
    const step = /^[+-]/.test(size) ? Number(size) + 3 : Number(size);
    restyle(font, 'span', {
      'font-family': face,
      'font-size': size && FONT_SIZES[Math.min(Math.max(step, 1), 7) - 1],
      color: /^([\da-f]{3}|[\da-f]{6})$/i.test(color) ? `#${color}` : color,
    });
  });
  each('big', big => restyle(big, 'span', { 'font-size': 'larger' }));
  each('mark', mark => restyle(mark, 'span', { 'background-color': 'yellow', color: 'black' }));
  // Unlike the style, the attribute also moves tables to the middle.
  each('center', center => restyle(center, 'div', {}).setAttribute('align', 'center'));
  each('span', setStylesApart);
  each('p:empty', paragraph => paragraph.remove());
  each('video, audio', player => player.replaceWith(stillOf(player)));
  return fragment;
}

/** The other way round, for what is saved or copied. */
export function written(text: string): string {
  const markup = text
    // Empty lines at the end show nothing.
    .replace(/(<(p|div)[^>]*><br><\/\2>)+$/, '')
    // A space typed just before other formatting; as it is, the line could not break there.
    .replace(/([^\s>])&nbsp;(?=<[a-z])/g, '$1 ');
  if (!markup.includes('data-player')) return markup;
  const template = document.createElement('template');
  template.innerHTML = markup;
  template.content.querySelectorAll<HTMLElement>(STILL).forEach(still => still.replaceWith(playerOf(still)));
  return template.innerHTML;
}

/** The link, the video or the sound that shows a stored file. */
export function findFile(root: HTMLElement, { _id, url }: { readonly _id: string; readonly url: string }) {
  const shown = [...root.querySelectorAll<HTMLElement>(`a, ${STILL}`)];
  return shown.find(({ id }) => id === _id) ?? shown.find(each => addresses(each).includes(url));
}

const STILL = 'img[data-player]';

function restyle(old: HTMLElement, tag: string, styles: Readonly<Record<string, string | undefined>>) {
  const element = document.createElement(tag);
  for (const [name, value] of Object.entries(styles)) element.style.setProperty(name, value ?? '');
  // What the old element said in a style of its own goes over its attributes.
  element.style.cssText += old.style.cssText;
  element.append(...old.childNodes);
  old.replaceWith(element);
  return element;
}

/** The editor knows a colour again, and takes it away, by an element that has nothing else; of two lines it keeps one. */
function setStylesApart(span: HTMLElement) {
  const { color, backgroundColor, textDecorationLine } = span.style;
  if (color) {
    span.style.color = '';
    const outer = document.createElement('span');
    span.replaceWith(outer);
    outer.append(span);
    paint(outer, 'color', { color });
  }
  if (backgroundColor) {
    span.style.background = '';
    paint(wrapContent(span, 'span'), 'highlight', { backgroundColor });
  }
  if (/underline.*line-through/.test(textDecorationLine)) {
    span.style.textDecoration = 'underline';
    wrapContent(span, 's');
  }
}

function wrapContent(element: HTMLElement, tag: string) {
  const inner = document.createElement(tag);
  inner.append(...element.childNodes);
  element.append(inner);
  return inner;
}

function paint(element: HTMLElement, className: string, style: Partial<CSSStyleDeclaration>) {
  element.className = className;
  Object.assign(element.style, style);
}

function stillOf(player: HTMLElement) {
  const isVideo = player.tagName === 'VIDEO';
  const still = document.createElement('img');
  still.id = player.id;
  still.alt = isVideo ? 'Vídeo' : 'Áudio';
  still.src = `data:image/svg+xml,${encodeURIComponent(drawing(isVideo ? 180 : 54))}`;
  still.dataset['player'] = player.outerHTML;
  return still;
}

const drawing = (height: number) => `
  <svg xmlns="http://www.w3.org/2000/svg" width="320" height="${height}">
    <rect width="320" height="${height}" rx="8" fill="#4c4c4c"/>
    <path transform="translate(${height > 100 ? 160 : 32} ${height / 2})" d="M-8-12v24l20-12z" fill="#fff"/>
  </svg>`;

function playerOf(still: HTMLElement) {
  return sanitizedFragment(still.dataset['player'] ?? '');
}

function addresses(element: HTMLElement) {
  if (element instanceof HTMLAnchorElement) return [element.getAttribute('href')];
  return [...playerOf(element).querySelectorAll('[src]')].map(source => source.getAttribute('src'));
}
