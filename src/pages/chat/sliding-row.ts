import { Component, ElementRef, inject, input } from '@angular/core';

/**
 * A row that is swiped aside to reveal the buttons marked `behind`. A tap on one hides them again. The row simply scrolls
 * sideways, because a gesture for each row would be slow with thousands of them.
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
    /* From right to left, the row scrolls from its right end, so the buttons are hidden on the left. */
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
  /** Where the buttons are revealed. */
  readonly side = input.required<'left' | 'right'>();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  protected close() {
    this.element.scrollTo({ left: 0, behavior: 'smooth' });
  }
}
