import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { expect } from './app';

const OPEN_OVERLAYS = ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet):not(.overlay-hidden)';

/**
 * What is on the screen serves those who don't see it and those who see it badly: axe finds nothing serious, and with
 * text at twice its size no word is cut off or split.
 */
export async function expectAccessible(page: Page) {
  await expect(page.locator('state-row.busy:visible, .placeholder:empty:visible, ion-loading')).toHaveCount(
    0,
  );
  await page.evaluate(markWhatIsOnShow, OPEN_OVERLAYS);
  const { violations } = await new AxeBuilder({ page }).setLegacyMode().include('[data-on-show]').analyze();
  const grave = violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
  expect.soft(grave, 'what axe finds').toEqual([]);
  expect.soft(await page.evaluate(wordsThatDontFit), 'with text at 200 %').toEqual([]);
}

/** The topmost dialog, else the page on top of the stack. */
async function markWhatIsOnShow(overlays: string) {
  // Halfway through its fading in, nothing has its contrast.
  const fading = document.getAnimations().filter(each => each.effect?.getTiming().iterations !== Infinity);
  await Promise.allSettled(fading.map(({ finished }) => finished));
  document.querySelector('[data-on-show]')?.removeAttribute('data-on-show');
  const shown = document.querySelectorAll(`ion-nav > :not(.ion-page-hidden), ${overlays}`);
  shown[shown.length - 1].setAttribute('data-on-show', '');
}

function wordsThatDontFit() {
  const parentOf = (element: Element) =>
    element.assignedSlot ?? element.parentElement ?? (element.getRootNode() as ShadowRoot).host;

  function* textsIn(node: Node): Generator<Text> {
    if (node instanceof Text) yield node;
    // An ellipsis is meant where it ends a name that somebody typed.
    if (node instanceof Element && node.matches('.unseen, [data-may-be-cut]')) return;
    if (node instanceof Element && node.shadowRoot) yield* textsIn(node.shadowRoot);
    for (const child of node.childNodes) yield* textsIn(child);
  }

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
  const faults = new Set<string>();
  const range = new Range();
  for (const text of textsIn(document.querySelector('[data-on-show]')!)) {
    const holder = text.parentElement;
    if (
      !holder?.checkVisibility({
        contentVisibilityAuto: true,
        visibilityProperty: true,
        opacityProperty: true,
      })
    )
      continue;
    // What is longer than any word is an address or a code, and may break anywhere.
    for (const { 0: word, index } of text.data.matchAll(
      /(?<![\p{L}\d@.])[\p{L}\d]{2,15}(?![\p{L}\d@]|\.\w)/gu,
    )) {
      range.setStart(text, index);
      range.setEnd(text, index + word.length);
      const [first, second] = [...range.getClientRects()].filter(({ width }) => width);
      const where = `"${word}" of "${text.data.trim().slice(0, 40)}"`;
      if (second && second.top > first.top) faults.add(`split: ${where}`);
      else if (first && isCut(first, holder)) faults.add(`cut: ${where}`);
    }
  }
  style.fontSize = '';
  return [...faults];
}
