/** A text field would open the phone's keyboard again. */
const FIELDS = 'input:not([type=checkbox], [type=radio]), textarea, [contenteditable]';

/**
 * The focus goes with the person from page to page: to the heading of one that opens, which is read out, and on the way
 * back to the control that led away. The toolkit does the same for its overlays.
 */
export function moveFocusBetweenPages(stack: HTMLElement) {
  const leftAt = new WeakMap<Element, HTMLElement>();

  stack.addEventListener('ionNavWillChange', () => {
    const control = focused();
    const page = document.activeElement?.closest('ion-nav > *');
    if (page && control && !control.matches(FIELDS)) leftAt.set(page, control);
  });

  function arrive() {
    // A page may have given it to a field of its own, and what lies over the stack keeps it.
    if (focused() && !document.activeElement?.closest('.ion-page-hidden')) return;
    const page = [...stack.children].findLast(page => !page.matches('.ion-page-hidden'));
    const heading = page?.querySelector('h1');
    if (heading) heading.tabIndex = -1;
    for (const each of [heading, page && leftAt.get(page)]) each?.focus({ preventScroll: true });
  }
  // Moving the focus needs the layout, which the page's first frame brings.
  stack.addEventListener('ionNavDidChange', () => requestAnimationFrame(() => setTimeout(arrive)));
}

/** Inside the toolkit's controls it is their own button that has the focus. */
function focused(): HTMLElement | undefined {
  let at = document.activeElement;
  while (at?.shadowRoot?.activeElement) at = at.shadowRoot.activeElement;
  return at instanceof HTMLElement && at !== document.body ? at : undefined;
}
