import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** How long the finger must stay, in milliseconds. */
const HOLD_TIME = 500;
/** How many pixels the finger may move meanwhile. */
const MAX_MOVE = 10;
const KEYS = ['Enter', ' '];

/**
 * Emits when the user holds a finger on the element, or holds Enter or Space on a button in it. Releasing it causes no click
 * then. The element has the class `holding` while it is pressed.
 *
 *     <button (longPress)="showActions()" (click)="open()">
 */
@Directive({ selector: '[longPress]', host: { style: 'user-select: none; -webkit-touch-callout: none' } })
export class LongPressDirective {
  readonly longPress = output();

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    const destroyed = new AbortController();
    let timer: ReturnType<typeof setTimeout>;
    let start = { x: 0, y: 0 };
    /** The long press was emitted, and the click that follows must be ignored. */
    let hasEmitted = false;

    const release = () => {
      clearTimeout(timer);
      element.classList.remove('holding');
    };
    const hold = () => {
      release();
      element.classList.add('holding');
      hasEmitted = false;
      timer = setTimeout(() => {
        hasEmitted = true;
        this.longPress.emit();
      }, HOLD_TIME);
    };
    const onPointerDown = ({ x, y }: PointerEvent) => {
      start = { x, y };
      hold();
    };
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target: button } = event;
      if (event.repeat || !KEYS.includes(key) || !(button instanceof HTMLButtonElement)) return;
      // By default Enter clicks at once, before it is known whether the key is held.
      event.preventDefault();
      hold();
      const released = new AbortController();
      const onWindow = { capture: true, signal: released.signal };
      // A held key repeats. That must not click the first button of a menu that the long press has just opened.
      addEventListener('keydown', repeated => repeated.repeat && repeated.preventDefault(), onWindow);
      addEventListener(
        'keyup',
        up => {
          if (up.key !== key) return;
          released.abort();
          release();
          if (!hasEmitted && document.activeElement === button) button.click();
          hasEmitted = false;
        },
        onWindow,
      );
    };
    const onPointerMove = ({ x, y }: PointerEvent) => {
      if (Math.hypot(x - start.x, y - start.y) > MAX_MOVE) release();
    };
    const ignoreClick = (click: Event) => {
      if (!hasEmitted) return;
      hasEmitted = false;
      click.stopImmediatePropagation();
      click.preventDefault();
    };
    inject(DestroyRef).onDestroy(() => {
      release();
      destroyed.abort();
    });

    // Not as host listeners, where each move of the finger would start a change detection.
    const { signal } = destroyed;
    element.addEventListener('pointerdown', onPointerDown, { signal });
    element.addEventListener('keydown', onKeyDown, { signal });
    element.addEventListener('pointermove', onPointerMove, { signal });
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) {
      element.addEventListener(end, release, { signal });
    }
    element.addEventListener('click', ignoreClick, { signal, capture: true });
    // Suppress what the phone does on a long press: open a menu or select text.
    element.addEventListener('contextmenu', event => event.preventDefault(), { signal });
  }
}
