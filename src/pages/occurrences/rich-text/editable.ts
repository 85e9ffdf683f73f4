import { sanitizedFragment } from '../../../components/text/formatted-text';

/** The sizes of <font size="1"> to <font size="7">. */
const FONT_SIZES = ['x-small', 'small', 'medium', 'large', 'x-large', 'xx-large', 'xxx-large'];

/** In the editor, a picture with this attribute stands for a video or audio player, whose HTML the attribute holds. */
const PLAYER_PICTURE = 'img[data-player]';

/**
 * Prepares stored HTML for the editor, so that nothing visible is lost when the notice is changed and saved again. The
 * editor would drop the elements of older editors, such as `<font>`: they become styles. It can't hold players: they become
 * pictures.
 */
export function toEditable(html: string): DocumentFragment {
  const fragment = sanitizedFragment(html);
  const forEach = <T extends HTMLElement>(selector: string, change: (element: T) => void) =>
    fragment.querySelectorAll<T>(selector).forEach(change);
  forEach('font', replaceFont);
  forEach('big', big => replaceElement(big, 'span', { 'font-size': 'larger' }));
  forEach('mark', mark => replaceElement(mark, 'span', { 'background-color': 'yellow', color: 'black' }));
  // The attribute `align` also centres tables, which the style `text-align` doesn't.
  forEach('center', center => replaceElement(center, 'div', {}).setAttribute('align', 'center'));
  forEach('span', separateStyles);
  forEach('p:empty', paragraph => paragraph.remove());
  forEach('video, audio', player => player.replaceWith(pictureOf(player)));
  return fragment;
}

/** The reverse of `toEditable`: turns the editor's HTML into what is saved or copied. */
export function fromEditable(editorHtml: string): string {
  const html = editorHtml
    // Remove empty lines at the end.
    .replace(/(<(p|div)[^>]*><br><\/\2>)+$/, '')
    // The editor writes a space before formatted text as &nbsp;, where the line could not break.
    .replace(/([^\s>])&nbsp;(?=<[a-z])/g, '$1 ');
  if (!html.includes('data-player')) return html;
  const template = document.createElement('template');
  template.innerHTML = html;
  template.content
    .querySelectorAll<HTMLElement>(PLAYER_PICTURE)
    .forEach(picture => picture.replaceWith(playerOf(picture)));
  return template.innerHTML;
}

/** The link or the player picture that shows an attached file: by its identifier, else by its address. */
export function findFile(root: HTMLElement, { _id, url }: { readonly _id: string; readonly url: string }) {
  const elements = [...root.querySelectorAll<HTMLElement>(`a, ${PLAYER_PICTURE}`)];
  return (
    elements.find(({ id }) => id === _id) ?? elements.find(element => addressesOf(element).includes(url))
  );
}

function replaceFont(font: HTMLFontElement) {
  const { face, size, color } = font;
  // "+1" is relative to the normal size, which is 3.
  const isRelative = /^[+-]/.test(size);
  const step = isRelative ? Number(size) + 3 : Number(size);
  const isHexWithoutHash = /^([\da-f]{3}|[\da-f]{6})$/i.test(color);
  replaceElement(font, 'span', {
    'font-family': face,
    'font-size': size && FONT_SIZES[Math.min(Math.max(step, 1), 7) - 1],
    color: isHexWithoutHash ? `#${color}` : color,
  });
}

/** Puts an element with another tag and these styles in the place of the old one. Its inline styles win over these. */
function replaceElement(old: HTMLElement, tag: string, styles: Readonly<Record<string, string | undefined>>) {
  const element = document.createElement(tag);
  for (const [property, value] of Object.entries(styles)) element.style.setProperty(property, value ?? '');
  element.style.cssText += old.style.cssText;
  element.append(...old.childNodes);
  old.replaceWith(element);
  return element;
}

/**
 * The editor recognises a text colour, or a background colour, only on a `<span>` that has no other style: each one moves
 * to an element of its own. Of underline and line-through on the same element the editor would keep only one.
 */
function separateStyles(span: HTMLElement) {
  const { color, backgroundColor, textDecorationLine } = span.style;
  if (color) {
    span.style.color = '';
    const outer = document.createElement('span');
    span.replaceWith(outer);
    outer.append(span);
    outer.className = 'color';
    outer.style.color = color;
  }
  if (backgroundColor) {
    span.style.background = '';
    const inner = wrapContent(span, 'span');
    inner.className = 'highlight';
    inner.style.backgroundColor = backgroundColor;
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

function pictureOf(player: HTMLElement) {
  const isVideo = player.tagName === 'VIDEO';
  const picture = document.createElement('img');
  picture.id = player.id;
  picture.alt = isVideo ? 'Vídeo' : 'Áudio';
  picture.src = `data:image/svg+xml,${encodeURIComponent(isVideo ? playerSvg(180, 160) : playerSvg(54, 32))}`;
  picture.dataset['player'] = player.outerHTML;
  return picture;
}

/** A grey box with a white triangle, `x` pixels from its left edge. */
const playerSvg = (height: number, x: number) => `
  <svg xmlns="http://www.w3.org/2000/svg" width="320" height="${height}">
    <rect width="320" height="${height}" rx="8" fill="#4c4c4c"/>
    <path transform="translate(${x} ${height / 2})" d="M-8-12v24l20-12z" fill="#fff"/>
  </svg>`;

function playerOf(picture: HTMLElement) {
  return sanitizedFragment(picture.dataset['player'] ?? '');
}

function addressesOf(element: HTMLElement) {
  if (element instanceof HTMLAnchorElement) return [element.getAttribute('href')];
  return [...playerOf(element).querySelectorAll('[src]')].map(source => source.getAttribute('src'));
}
