/**
 * Moves the focus with each change of page: to the heading of a page that opens, so that screen readers read it, and
 * on the way back to the control that had opened it. Ionic does the same for its overlays.
 */
export function moveFocusBetweenPages(stack: HTMLElement) {
  const used = new WeakMap<Element, HTMLElement>();

  // Remember what was tapped, since a tap doesn't focus a button on an iPhone.
  const remember = (event: Event) => {
    const control = event
      .composedPath()
      .filter(part => part instanceof HTMLElement)
      .find(part => part.matches('button, a, .tappable'));
    const page = (event.target as Element).closest('ion-nav > *');
    if (control && page) used.set(page, control.querySelector('button') ?? control);
  };

  const arrive = () => {
    // Leave the focus where it is if the page has focused a field, or if an overlay has it.
    const { activeElement } = document;
    if (activeElement !== document.body && !activeElement?.closest('.ion-page-hidden')) return;
    const page = [...stack.children].findLast(page => !page.matches('.ion-page-hidden'));
    const heading = page?.querySelector('h1');
    if (heading) heading.tabIndex = -1;
    for (const each of [heading, page && used.get(page)]) each?.focus({ preventScroll: true });
  };

  stack.addEventListener('click', remember, true);
  // An element can be focused only after the page's first frame has been laid out.
  stack.addEventListener('ionNavDidChange', () => requestAnimationFrame(() => setTimeout(arrive)));
}
