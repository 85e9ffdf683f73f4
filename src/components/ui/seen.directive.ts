import { afterNextRender, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/** Tells when the element comes into the visible part of its page, and when it leaves: `<div (seen)="$event && log()">`. */
@Directive({ selector: '[seen]' })
export class Seen {
  /** How far outside it counts as seen already, such as "400px". */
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
