import { inject, Injectable } from '@angular/core';
import { Config } from '@ionic/angular/common';
import { openOverlays } from './open-overlays';

/** Prefixes of the events that Ionic's overlays send. */
const OVERLAYS = ['ionActionSheet', 'ionAlert', 'ionLoading', 'ionModal', 'ionPopover'];
/** Two taps are a double tap if so many milliseconds and pixels at most are between them. */
const DOUBLE_TAP = { duration: 300, distance: 40 };
/** Milliseconds in which taps come that were made before an overlay was seen. */
const LATE_TAPS = 100;
/** Milliseconds in which a page takes over the result of an overlay. */
const UPDATE = 5;
/** Milliseconds after which a change counts as ended, since one that never ends must not lock the app. */
const LIMITS = { animation: 3000, loading: 10_000 };

/**
 * Keeps taps, Enter and the space bar away from all pages while one of them or an overlay opens or closes: the tap would
 * reach a button that the user doesn't see yet, or a form that still lacks what was chosen for it.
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
  /** When the last overlay came into sight. */
  private overlayTime = 0;
  private lastTap = { time: -Infinity, x: 0, y: 0 };
  private secondTap?: ReturnType<typeof setTimeout>;

  attach(app: HTMLElement) {
    this.layer.className = 'tap-guard';
    this.layer.hidden = true;
    app.append(this.layer);
    for (const kind of OVERLAYS) {
      for (const change of ['Present', 'Dismiss']) {
        document.addEventListener(`${kind}Will${change}`, ({ target }) => {
          this.begin(target, LIMITS.animation);
          if (change === 'Present' && kind !== 'ionLoading') this.uncover();
        });
        document.addEventListener(`${kind}Did${change}`, ({ target }) => this.end(target));
      }
    }
    // By then, the code of the page has been loaded.
    app.addEventListener('ionNavWillChange', () => this.layer.classList.remove('loading'), true);
    addEventListener('click', event => this.onTap(event), true);
    addEventListener('keydown', event => this.onKey(event), true);
  }

  /** Opens or closes a page or an overlay. This includes the time in which its code is loaded. */
  async during<T>(change: () => Promise<T>): Promise<T> {
    this.begin(change, LIMITS.loading);
    try {
      return await change();
    } finally {
      this.end(change);
    }
  }

  private onTap(event: MouseEvent) {
    const { target, detail, timeStamp, clientX: x, clientY: y } = event;
    // Clicks by the browser or by code have no `detail`, and no place.
    if (target === this.layer || !detail) return;
    const time = performance.now();
    // While a slow phone is busy, taps wait. One that was meant for the page comes right after an overlay has opened.
    const hasWaited = timeStamp < this.overlayTime && time < this.overlayTime + LATE_TAPS;
    if (this.isAnimated && hasWaited) ignore(event);
    else this.lastTap = { time, x, y };
  }

  private onKey(event: KeyboardEvent) {
    const target = event.target as Element;
    if (event.key !== 'Enter' && (event.key !== ' ' || target.matches(':read-write'))) return;
    // An overlay gets the focus only once it is open.
    const isCovered = openOverlays().at(-1)?.contains(target) === false;
    if (this.layer.hidden && !isCovered) this.lastTap.time = performance.now();
    else ignore(event);
  }

  private begin(change: unknown, limit: number) {
    clearTimeout(this.secondTap);
    this.layer.hidden = false;
    this.layer.style.clipPath = '';
    this.layer.classList.toggle('loading', limit === LIMITS.loading);
    this.endAfter(limit, change);
  }

  /** An opening overlay covers the page itself, and takes taps as soon as it is seen: after its first frame. */
  private uncover() {
    const uncover = () => {
      this.overlayTime = performance.now();
      this.awaitSecondTap();
    };
    requestAnimationFrame(() => requestAnimationFrame(uncover));
  }

  private end(change: unknown) {
    this.endAfter(UPDATE, change);
  }

  private endAfter(duration: number, change: unknown) {
    clearTimeout(this.changes.get(change));
    const end = () => {
      this.changes.delete(change);
      if (!this.changes.size) this.awaitSecondTap();
    };
    this.changes.set(change, setTimeout(end, duration));
  }

  /** If the changes were quicker than a double tap, its second tap is still to come. Taps at other places count. */
  private awaitSecondTap() {
    clearTimeout(this.secondTap);
    const { time, x, y } = this.lastTap;
    const rest = this.isAnimated ? time + DOUBLE_TAP.duration - performance.now() : 0;
    this.layer.hidden = rest <= 0;
    this.layer.style.clipPath = `circle(${DOUBLE_TAP.distance}px at ${x}px ${y}px)`;
    this.secondTap = setTimeout(() => (this.layer.hidden = true), rest);
  }
}

function ignore(event: Event) {
  event.preventDefault();
  event.stopImmediatePropagation();
}
