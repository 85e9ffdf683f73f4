/*
 * Draws a simple picture of a named item and stores it as an SVG file. The outlines hold just
 * shapes, without colours or line widths; addItemPicture wraps the chosen one in a group that
 * supplies them, so a new item needs no styling of its own.
 */
import type { Store } from '../store.ts';
import { addPicture } from './pictures.ts';

/** SVG outlines of items, in a square of 100 by 100. */
const OUTLINES = {
  bicycle:
    '<circle cx="24" cy="62" r="17"/><circle cx="78" cy="62" r="17"/><path d="M24 62l16-28h28L50 62H24M50 62L36 26m-6 0h13m35 36L65 22h10"/>',
  sofa: '<path d="M20 50V36q0-8 8-8h44q8 0 8 8v14M50 28v28M16 50h6q4 0 4 6h48q0-6 4-6h6q4 0 4 6v16H12V56q0-6 4-6zM20 72v7m60-7v7"/>',
  cake: '<path d="M20 76V52q0-6 6-6h48q6 0 6 6v24M12 76h76M20 58q10 10 20 0 10 10 20 0 10 10 20 0M50 46V32m0-8v-2"/>',
  laptop: '<rect x="22" y="26" width="56" height="38" rx="4"/><path d="M12 72h76"/>',
  key: '<circle cx="30" cy="50" r="16"/><path d="M46 50h42v14M74 50v10"/>',
  glasses:
    '<circle cx="30" cy="56" r="15"/><circle cx="70" cy="56" r="15"/><path d="M45 54q5-5 10 0M15 54l6-24h6m58 24l-6-24h-6"/>',
  umbrella: '<path d="M14 50a36 32 0 0 1 72 0zM50 50v26a8 8 0 0 1-16 0"/>',
  balloons:
    '<ellipse cx="33" cy="34" rx="15" ry="18"/><ellipse cx="68" cy="42" rx="15" ry="18"/><path d="M33 52q2 20 16 34M68 60q-4 16-19 26"/>',
  stove:
    '<rect x="24" y="22" width="52" height="60" rx="4"/><rect x="33" y="50" width="34" height="22" rx="2"/><path d="M24 40h52M36 31h1m12 0h1m13 0h1"/>',
  grill:
    '<path d="M22 42h56a28 24 0 0 1-56 0zM40 65l-9 21m29-21l9 21M35 78h30M38 32q-5-7 0-14m12 14q-5-7 0-14m12 14q-5-7 0-14"/>',
  court:
    '<rect x="2" y="22" width="96" height="56" rx="2"/><circle cx="50" cy="50" r="11"/><path d="M50 22v56M2 36a14 14 0 0 1 0 28m96-28a14 14 0 0 0 0 28"/>',
  steam:
    '<path d="M28 54h44l-5 28H33zM31 68h38M36 44q-7-7 0-13t0-13m14 26q-7-7 0-13t0-13m14 26q-7-7 0-13t0-13"/>',
};

/** Draws an item in a colour, given as its hue from 0 to 360. Returns the identifier of the picture's file. */
export function addItemPicture(store: Store, item: keyof typeof OUTLINES, hue: number) {
  // The view box adds 61 units on the left and right, 12 above and 13 below, which centres the
  // square of 100 in a wide frame of nearly 960 by 540. One hue gives both colours: pale at 86%
  // lightness for the background, dark at 32% for the lines.
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="960" height="540" viewBox="-61 -12 222 125">
<rect x="-61" y="-12" width="222" height="125" fill="hsl(${hue} 45% 86%)"/>
<g fill="none" stroke="hsl(${hue} 35% 32%)" stroke-width="3.5" stroke-linecap="round" stroke-linejoin="round">${OUTLINES[item]}</g></svg>`;
  // The item's key also serves as the name for the picture.
  return addPicture(store, item, drawing);
}
