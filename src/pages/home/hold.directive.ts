import { DestroyRef, Directive, inject, output } from '@angular/core';

/** Milliseconds; long enough that nobody does it in passing. */
const HOLD = 600;

/** `<button (held)="call()" (tapped)="explain()">`: tells pressing and holding from a mere tap. */
@Directive({
  selector: '[held]',
  host: {
    '(pointerdown)': 'press()',
    '(pointerup)': 'release()',
    '(pointerleave)': 'release()',
    '(pointercancel)': 'release()',
    '(click)': 'click()',
    // The phone's own answer to a long press: a menu, or text marked.
    '(contextmenu)': '$event.preventDefault()',
  },
})
export class HoldDirective {
  readonly held = output();
  readonly tapped = output();

  private timer?: ReturnType<typeof setTimeout>;
  private wasHeld = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.release());
  }

  protected press() {
    this.wasHeld = false;
    this.timer = setTimeout(() => {
      this.wasHeld = true;
      this.held.emit();
    }, HOLD);
  }

  protected release() {
    clearTimeout(this.timer);
  }

  protected click() {
    if (!this.wasHeld) this.tapped.emit();
  }
}
