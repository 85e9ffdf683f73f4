/*
 * Clips its content to a window 240 pixels high and offers a button to open or close it. A
 * `ResizeObserver` measures the content and sets `isLong`, which decides whether the fade and the
 * button appear; the button switches `isOpen`.
 */
import { afterNextRender, Component, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';

/** Shows the beginning of a long text, and the rest when asked. */
@Component({
  selector: 'folded-text',
  template: `
    <div class="window" [class.open]="isOpen()" [class.long]="isLong()">
      <div #whole><ng-content /></div>
    </div>
    @if (isLong()) {
      <button type="button" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
        {{ isOpen() ? 'Ver menos' : 'Ver mais' }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .window {
      max-height: 240px;
      overflow: hidden;
    }
    .long {
      mask-image: linear-gradient(#000 170px, transparent);
    }
    .open {
      max-height: none;
      mask-image: none;
    }
    button {
      min-height: 44px;
      padding: 0;
      background: none;
      color: inherit;
      font: inherit;
      font-weight: 600;
      text-decoration: underline;
      text-underline-offset: 3px;
    }
  `,
})
export class FoldedText {
  private readonly whole = viewChild.required<ElementRef<HTMLElement>>('whole');
  protected readonly isOpen = signal(false);
  protected readonly isLong = signal(false);

  constructor() {
    const destroyed = inject(DestroyRef);
    // The content element exists only after rendering. `inject` no longer works in this callback,
    // so `destroyed` is fetched before it.
    afterNextRender(() => {
      // Pictures in the text make it longer once they are here.
      const observer = new ResizeObserver(([{ contentRect }]) => this.isLong.set(contentRect.height > 240));
      // Observes the inner element, because the window around it is never higher than 240 pixels
      // while closed. Content of 300 pixels counts as long, exactly 240 does not.
      observer.observe(this.whole().nativeElement);
      destroyed.onDestroy(() => observer.disconnect());
    });
  }
}
