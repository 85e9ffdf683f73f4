import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Milliseconds; nobody does it in passing. */
const HOLD = 500;
/** Pixels a finger may stray. */
const STRAY = 10;

/** `<button (longPress)="showActions()" (click)="open()">`: a finger held in place. Lifting it then is no tap. */
@Directive({ selector: '[longPress]', host: { style: 'user-select: none; -webkit-touch-callout: none' } })
export class LongPressDirective {
  readonly longPress = output();

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    const gone = new AbortController();
    let timer: ReturnType<typeof setTimeout>;
    let place = { x: 0, y: 0 };
    let pressed = false;

    const release = () => clearTimeout(timer);
    const press = ({ x, y }: PointerEvent) => {
      release();
      place = { x, y };
      pressed = false;
      timer = setTimeout(() => {
        pressed = true;
        this.longPress.emit();
      }, HOLD);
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
    element.addEventListener('pointermove', move, { signal });
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) {
      element.addEventListener(end, release, { signal });
    }
    element.addEventListener('click', swallow, { signal, capture: true });
    // The phone's own answer: a menu, or text marked.
    element.addEventListener('contextmenu', event => event.preventDefault(), { signal });
  }
}
