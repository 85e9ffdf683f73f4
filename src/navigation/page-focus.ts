/**
 * The focus goes with the person from page to page: to the heading of one that opens, which is read out, and on the way
 * back to the control that led away. Ionic does the same for its overlays.
 */
export function moveFocusBetweenPages(stack: HTMLElement) {
  const used = new WeakMap<Element, HTMLElement>();

  // A tap gives the focus to no button on an iPhone, and beside a row's name to none at all.
  const remember = (event: Event) => {
    const control = event
      .composedPath()
      .filter(part => part instanceof HTMLElement)
      .find(part => part.matches('button, a, .tappable'));
    const page = (event.target as Element).closest('ion-nav > *');
    if (control && page) used.set(page, control.querySelector('button') ?? control);
  };

  const arrive = () => {
    // A page may have given it to a field of its own, and what lies over the stack keeps it.
    const { activeElement } = document;
    if (activeElement !== document.body && !activeElement?.closest('.ion-page-hidden')) return;
    const page = [...stack.children].findLast(page => !page.matches('.ion-page-hidden'));
    const heading = page?.querySelector('h1');
    if (heading) heading.tabIndex = -1;
    for (const each of [heading, page && used.get(page)]) each?.focus({ preventScroll: true });
  };

  stack.addEventListener('click', remember, true);
  // Moving the focus needs the layout, which the page's first frame brings.
  stack.addEventListener('ionNavDidChange', () => requestAnimationFrame(() => setTimeout(arrive)));
}
