import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Milliseconds; nobody does it in passing. */
const HOLD = 500;
/** Pixels a finger may stray. */
const STRAY = 10;
const KEYS = ['Enter', ' '];

/**
 * `<button (longPress)="showActions()" (click)="open()">`: a finger held in place, or Enter or Space held on its button.
 * Letting go then is no tap. Meanwhile the element has the class `holding`.
 */
@Directive({ selector: '[longPress]', host: { style: 'user-select: none; -webkit-touch-callout: none' } })
export class LongPressDirective {
  readonly longPress = output();

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    const gone = new AbortController();
    let timer: ReturnType<typeof setTimeout>;
    let place = { x: 0, y: 0 };
    let pressed = false;

    const release = () => {
      clearTimeout(timer);
      element.classList.remove('holding');
    };
    const hold = () => {
      release();
      element.classList.add('holding');
      pressed = false;
      timer = setTimeout(() => {
        pressed = true;
        this.longPress.emit();
      }, HOLD);
    };
    const press = ({ x, y }: PointerEvent) => {
      place = { x, y };
      hold();
    };
    const pressKey = (event: KeyboardEvent) => {
      const { key, target: button } = event;
      if (event.repeat || !KEYS.includes(key) || !(button instanceof HTMLButtonElement)) return;
      // Enter would click at once, before it is known whether it is held.
      event.preventDefault();
      hold();
      const released = new AbortController();
      const onWindow = { capture: true, signal: released.signal };
      // A held key repeats itself, also on the first button of a menu that it has just opened.
      addEventListener('keydown', again => again.repeat && again.preventDefault(), onWindow);
      addEventListener(
        'keyup',
        up => {
          if (up.key !== key) return;
          released.abort();
          release();
          if (!pressed && document.activeElement === button) button.click();
          pressed = false;
        },
        onWindow,
      );
    };
    const move = ({ x, y }: PointerEvent) => {
      if (Math.hypot(x - place.x, y - place.y) > STRAY) release();
    };
    const swallow = (click: Event) => {
      if (!pressed) return;
      pressed = false;
      click.stopImmediatePropagation();
      click.preventDefault();
    };
    inject(DestroyRef).onDestroy(() => {
      release();
      gone.abort();
    });

    // Listened to outside the template: each move of a finger would have the page drawn again.
    const { signal } = gone;
    element.addEventListener('pointerdown', press, { signal });
    element.addEventListener('keydown', pressKey, { signal });
    element.addEventListener('pointermove', move, { signal });
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) {
      element.addEventListener(end, release, { signal });
    }
    element.addEventListener('click', swallow, { signal, capture: true });
    // The phone's own answer: a menu, or text marked.
    element.addEventListener('contextmenu', event => event.preventDefault(), { signal });
  }
}
