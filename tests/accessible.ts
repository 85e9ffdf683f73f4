import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { expect } from './app';

const OPEN_OVERLAYS = ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)';

/**
 * Checks the page or dialog on top: axe finds no serious problem, and no word is cut off or split when the text size is
 * doubled.
 */
export async function expectAccessible(page: Page) {
  await expect(page.locator('state-row.busy:visible, .placeholder:empty:visible, ion-loading')).toHaveCount(
    0,
  );
  await page.evaluate(markTopmostView, OPEN_OVERLAYS);
  const { violations } = await new AxeBuilder({ page })
    // Without `preload`, axe doesn't wait for videos, which only a less serious rule needs.
    .options({ resultTypes: ['violations'], preload: false })
    .setLegacyMode()
    .include('[data-on-top]')
    .analyze();
  const serious = violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
  expect.soft(serious, 'problems found by axe').toEqual([]);
  expect.soft(await page.evaluate(findCutWords), 'with text at 200 %').toEqual([]);
}

/** Marks the topmost dialog, or else the page on top of the stack. */
async function markTopmostView(overlays: string) {
  // Wait for animations to end: text that is still fading in has too little contrast.
  const animations = document
    .getAnimations()
    .filter(each => each.effect?.getTiming().iterations !== Infinity);
  await Promise.allSettled(animations.map(({ finished }) => finished));
  document.querySelector('[data-on-top]')?.removeAttribute('data-on-top');
  const views = document.querySelectorAll(`ion-nav > :not(.ion-page-hidden), ${overlays}`);
  views[views.length - 1].setAttribute('data-on-top', '');
}

/** Doubles the text size, and returns the words that are cut off by a box or split over two lines. */
function findCutWords() {
  const parentOf = (element: Element) =>
    element.assignedSlot ?? element.parentElement ?? (element.getRootNode() as ShadowRoot).host;

  function* textsIn(node: Node): Generator<Text> {
    if (node instanceof Text) yield node;
    // A long name that a user has typed may end in an ellipsis.
    if (node instanceof Element && node.matches('.visually-hidden, [data-may-be-cut]')) return;
    if (node instanceof Element && node.shadowRoot) yield* textsIn(node.shadowRoot);
    for (const child of node.childNodes) yield* textsIn(child);
  }

  const isVisible = (element: Element) =>
    element.checkVisibility({
      contentVisibilityAuto: true,
      visibilityProperty: true,
      opacityProperty: true,
    });

  function isCut(word: DOMRect, from: Element) {
    for (let box = from; box; box = parentOf(box)) {
      const { overflowX, overflowY, clipPath } = getComputedStyle(box);
      const { left, right, bottom, width } = box.getBoundingClientRect();
      const scrolls = (overflow: string) => overflow === 'auto' || overflow === 'scroll';
      if (scrolls(overflowX) || clipPath !== 'none' || (overflowX !== 'visible' && width <= 1)) return false;
      if (overflowX !== 'visible' && (word.left < left - 1 || word.right > right + 1)) return true;
      if (scrolls(overflowY)) return false;
      if (overflowY !== 'visible' && word.top + word.height / 2 > bottom) return true;
    }
    return false;
  }

  const { style } = document.documentElement;
  style.fontSize = '200%';
  const problems = new Set<string>();
  const range = new Range();
  for (const text of textsIn(document.querySelector('[data-on-top]')!)) {
    const parent = text.parentElement;
    if (!parent || !isVisible(parent)) continue;
    // Longer strings are addresses or codes, not words, and may break anywhere.
    for (const { 0: word, index } of text.data.matchAll(
      /(?<![\p{L}\d@.])[\p{L}\d]{2,15}(?![\p{L}\d@]|\.\w)/gu,
    )) {
      range.setStart(text, index);
      range.setEnd(text, index + word.length);
      const [first, second] = [...range.getClientRects()].filter(({ width }) => width);
      const where = `"${word}" of "${text.data.trim().slice(0, 40)}"`;
      if (second && second.top > first.top) problems.add(`split: ${where}`);
      else if (first && isCut(first, parent)) problems.add(`cut: ${where}`);
    }
  }
  style.fontSize = '';
  return [...problems];
}
