import { inject, Injectable } from '@angular/core';
import { Config } from '@ionic/angular/common';

/** Prefixes of the events that Ionic's overlays send. */
const OVERLAYS = ['ionActionSheet', 'ionAlert', 'ionLoading', 'ionModal', 'ionPopover'];
/** Milliseconds from the first to the second tap of a slow double tap. */
const DOUBLE_TAP = 400;
/** Milliseconds in which a page takes over the result of an overlay. */
const UPDATE = 5;
/** Longer than any animation. A change that never ends must not lock the app. */
const LIMIT = 3000;

/**
 * Keeps taps and the Enter key away from all pages while one of them or an overlay opens or closes: the tap would reach
 * a button that the user doesn't see yet, or a form that still lacks what was chosen for it.
 *
 * The pages are under a clear layer meanwhile. `inert` or `pointer-events` would take longer on a long list, since the
 * browser computes the style of each row anew.
 */
@Injectable({ providedIn: 'root' })
export class TapGuard {
  private readonly isAnimated = inject(Config).getBoolean('animated', true);
  private readonly layer = document.createElement('div');
  /** What opens or closes now, with the timer that ends it. */
  private readonly changes = new Map<unknown, ReturnType<typeof setTimeout>>();
  private lastTap = -Infinity;

  attach(app: HTMLElement) {
    this.layer.className = 'tap-guard';
    this.layer.hidden = true;
    app.append(this.layer);
    for (const kind of OVERLAYS) {
      for (const change of ['Present', 'Dismiss']) {
        document.addEventListener(`${kind}Will${change}`, ({ target }) => this.begin(target));
        document.addEventListener(`${kind}Did${change}`, ({ target }) => this.end(target));
      }
    }
    const onInput = (event: Event) => {
      if (event instanceof KeyboardEvent && event.key !== 'Enter') return;
      if (!this.changes.size) this.lastTap = performance.now();
      else if (event instanceof KeyboardEvent) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
    };
    addEventListener('click', onInput, true);
    addEventListener('keydown', onInput, true);
  }

  /** Opens or closes a page or an overlay. This includes the time in which its code is loaded. */
  async during<T>(change: () => Promise<T>): Promise<T> {
    this.begin(change);
    try {
      return await change();
    } finally {
      this.end(change);
    }
  }

  private begin(change: unknown) {
    this.hold(change, LIMIT);
  }

  /** If the change was quicker than a double tap, its second tap is still to come. */
  private end(change: unknown) {
    const untilSecondTap = this.isAnimated ? this.lastTap + DOUBLE_TAP - performance.now() : 0;
    this.hold(change, Math.max(untilSecondTap, UPDATE));
  }

  private hold(change: unknown, duration: number) {
    clearTimeout(this.changes.get(change));
    const release = () => {
      this.changes.delete(change);
      this.layer.hidden = !this.changes.size;
    };
    this.changes.set(change, setTimeout(release, duration));
    this.layer.hidden = false;
  }
}
