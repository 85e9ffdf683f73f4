/*
 * Draws faces, buildings, identity cards and a water stain as SVG text, and stores such drawings
 * as files. A number fixes every colour and size by remainders, so the same number gives the same
 * drawing on each run. The exported helpers first build the text and then pass it to addPicture,
 * which puts the content into the store's media and a record into its files. Callers keep only the
 * returned identifier. The stain is exported as bare text, so it has to go through addPicture
 * before a record can refer to it.
 */
import type { Store } from '../store.ts';

const skins = ['#f3d2b8', '#e0ac82', '#c68a5d', '#9c6442', '#6f452d'];
const hairs = ['#2a211c', '#4b3122', '#7a4a28', '#b98544', '#8d8f96', '#1c1c22'];

/** A simple face on a coloured background. Each number gives another one. */
function portrait(number: number): string {
  // The number must be a whole number from 0 up, or the lookup finds no colour. Number 942 gives
  // skin 942 % 5 = 2 and hair 4712 % 6 = 2. All remainders repeat after 360, so the numbers 1 and
  // 361 draw the same face.
  const skin = skins[number % skins.length];
  const hair = hairs[(number * 5 + 2) % hairs.length];
  // Odd numbers get long hair, which matches addPerson, where odd numbers pick from the women's
  // names. It is drawn before the neck and the face, so that it lies behind them.
  const longHair = number % 2 ? `<path d="M30 46c0-34 60-34 60 0v34H30z" fill="${hair}"/>` : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120">
<rect width="120" height="120" fill="hsl(${(number * 47) % 360} 42% 72%)"/>${longHair}
<path d="M18 120c2-28 20-36 42-36s40 8 42 36z" fill="hsl(${(number * 83) % 360} 38% 42%)"/>
<rect x="51" y="70" width="18" height="22" rx="8" fill="${skin}"/><ellipse cx="60" cy="53" rx="21" ry="25" fill="${skin}"/>
<path d="M38 50c-2-32 46-32 44 0-8-4-12-10-14-16-8 8-20 12-30 16z" fill="${hair}"/>
<circle cx="52" cy="55" r="2.4" fill="#2b2b2b"/><circle cx="68" cy="55" r="2.4" fill="#2b2b2b"/>
<path d="M52 65c5 5 11 5 16 0" fill="none" stroke="#8a4b3c" stroke-width="2.4" stroke-linecap="round"/></svg>`;
}

/** Buildings between trees. Each number gives other colours. */
function view(number: number): string {
  const sky = (number * 61 + 190) % 360;
  const towers = [0, 1, 2].map(tower => {
    // The height is between 90 and 179. For number 3 the three towers are 111, 164 and 127 high.
    const height = 90 + ((number * 37 + tower * 53) % 90);
    // Three windows fill each full 26 units of height. A tower of 111 has four rows, so 12
    // windows. The first row starts 12 below the roof, and rounding down keeps the last one above
    // the tower's foot at 250.
    const windows = Array.from({ length: Math.floor(height / 26) * 3 }, (_, index) => {
      const x = 60 + tower * 130 + (index % 3) * 26;
      const y = 262 - height + Math.floor(index / 3) * 26;
      return `<rect x="${x}" y="${y}" width="14" height="14" fill="#fff6d6"/>`;
    });
    return `<rect x="${48 + tower * 130}" y="${250 - height}" width="92" height="${height}" rx="3" fill="hsl(${sky + tower * 25} 25% ${46 + tower * 8}%)"/>${windows.join('')}`;
  });
  const trees = [20, 160, 300, 440].map(
    x => `<circle cx="${x}" cy="248" r="${22 + ((x + number) % 12)}" fill="#4f8a4c"/>`,
  );
  // Later shapes cover earlier ones: the trees stand before the towers, and the lawn comes last to
  // hide the lower part of the trees.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="960" height="640" viewBox="0 0 480 320">
<rect width="480" height="320" fill="hsl(${sky} 60% 82%)"/><circle cx="${80 + ((number * 90) % 320)}" cy="60" r="26" fill="#ffe08a"/>
${towers.join('')}${trees.join('')}<rect y="252" width="480" height="68" fill="#86b56b"/></svg>`;
}

/** An identity card with the face of the same number. */
function identityCard(number: number): string {
  // The face is nested as an inner SVG, and its viewBox scales it down to 84 units. The
  // replacement needs the exact size attributes that portrait writes. If they change there,
  // nothing is replaced, and the face covers the card at its full size.
  const face = portrait(number).replace('width="240" height="240"', 'x="24" y="62" width="84" height="84"');
  const lines = [96, 72, 84].map(
    (width, line) =>
      `<rect x="122" y="${72 + line * 26}" width="${width}" height="10" rx="5" fill="#9bb39c"/>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="960" height="720" viewBox="0 0 240 180">
<rect width="240" height="180" fill="#d9d2c5"/><rect x="10" y="20" width="220" height="140" rx="10" fill="#e9f2e4"/>
<rect x="24" y="34" width="194" height="16" rx="4" fill="#4f8a4c"/>${face}${lines.join('')}</svg>`;
}

/** A dripping stain on the ceiling over a tiled wall. */
export const leak = `<svg xmlns="http://www.w3.org/2000/svg" width="960" height="640" viewBox="0 0 480 320">
<rect width="480" height="320" fill="#f4f1ea"/><rect y="170" width="480" height="150" fill="#cfe3e8"/>
<path d="M0 170h480M0 245h480M80 170v150M160 170v150M240 170v150M320 170v150M400 170v150" stroke="#fff" stroke-width="4"/>
<path d="M130 90c0-50 70-70 120-50s110 10 100 60-70 40-110 44-110-4-110-54z" fill="#d9c49a" stroke="#b89b62" stroke-width="4"/>
<ellipse cx="240" cy="98" rx="52" ry="26" fill="#b89b62"/>
<path d="M240 150c-22 34 22 34 0 0zM240 215c-22 34 22 34 0 0z" fill="#4a90c2"/></svg>`;

/** Stores an SVG drawing as a file, and returns the identifier of its record. */
export function addPicture(store: Store, name: string, content: string): string {
  // The identifier is made before the record, because the address under which the content is
  // stored contains it.
  const _id = store.newId();
  const url = `/media/${_id}.svg`;
  store.media.set(url, { type: 'image/svg+xml', content });
  // The url must equal the key in the media, or the record points to nothing. The drawing also
  // serves as its own thumbnail, as SVG scales.
  store.add('files', {
    _id,
    name: `${name}.svg`,
    url,
    thumbnail: url,
    type: 'image/svg+xml',
    format: 'svg',
    publicId: _id,
    bytes: content.length,
  });
  return _id;
}

export const addPortrait = (store: Store, number: number) => addPicture(store, 'retrato', portrait(number));
export const addIdentityCard = (store: Store, number: number) =>
  addPicture(store, 'documento', identityCard(number));
export const addView = (store: Store, name: string, number: number) => addPicture(store, name, view(number));
