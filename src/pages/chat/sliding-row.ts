import { Component, ElementRef, inject, input } from '@angular/core';

/**
 * A row with buttons beside the screen, marked `behind`, which a finger slides in; a tap on one slides them out again.
 * It merely scrolls sideways: thousands of them need no gesture each.
 */
@Component({
  selector: 'sliding-row',
  template: `
    <div class="front"><ng-content /></div>
    <ng-content select="[behind]" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    /* Read from the right, a row starts with its left side out of sight. */
    :host(.left) {
      direction: rtl;
    }
    .front {
      flex: none;
      width: 100%;
      direction: ltr;
      scroll-snap-align: start;
    }
    :host ::ng-deep > :last-child {
      scroll-snap-align: end;
    }
  `,
  host: { '[class.left]': 'side() === "left"', '(click)': 'close()' },
})
export class SlidingRow {
  /** Where the buttons lie. */
  readonly side = input.required<'left' | 'right'>();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  protected close() {
    this.element.scrollTo({ left: 0, behavior: 'smooth' });
  }
}
