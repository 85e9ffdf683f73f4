import { afterNextRender, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/** Emits true when the element is scrolled into view, and false when it leaves it: `<div (seen)="$event && log()">`. */
@Directive({ selector: '[seen]' })
export class Seen {
  /** Counts the element as visible at this distance from the visible area, such as "400px". */
  readonly within = input('0px');
  readonly seen = output<boolean>();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void this.watch());
  }

  private async watch() {
    const root = await this.element.closest('ion-content')?.getScrollElement();
    if (this.destroyed.destroyed) return;
    const observer = new IntersectionObserver(
      changes => this.seen.emit(changes[changes.length - 1].isIntersecting),
      { root, rootMargin: this.within() },
    );
    observer.observe(this.element);
    this.destroyed.onDestroy(() => observer.disconnect());
  }
}
