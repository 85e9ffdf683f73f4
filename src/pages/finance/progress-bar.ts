/*
 * Draws the track on the host element and the filled part in an inner div, whose width is the
 * progress in per cent. The animation grows the bar from zero when it first appears, and the
 * transition carries it to later values; both are left out for users who prefer reduced motion.
 */
import { Component, input } from '@angular/core';

/** A progress bar that fills within a second, so that the user sees it move. */
@Component({
  selector: 'progress-bar-component',
  template: `<div [style.width.%]="progress()" [style.background]="fillColor()"></div>`,
  styles: `
    :host {
      display: block;
    }
    div {
      height: 100%;
      border-radius: inherit;
    }
    @media (prefers-reduced-motion: no-preference) {
      div {
        transition: width 1s ease-in-out;
        animation: fill 1s ease-in-out;
      }
    }
    @keyframes fill {
      from {
        width: 0;
      }
    }
  `,
  host: {
    role: 'progressbar',
    '[attr.aria-valuenow]': 'progress().toFixed()',
    '[style.height]': 'height()',
    '[style.background]': 'backgroundColor()',
    '[style.border-radius]': 'borderRadius()',
  },
})
export class ProgressBarComponent {
  /** In per cent. */
  readonly progress = input(0);
  readonly fillColor = input('#f8c336');
  readonly backgroundColor = input('#bdbdbd');
  readonly height = input('12px');
  /**
   * The inner div inherits this radius, so track and filling keep the same corners.
   */
  readonly borderRadius = input('6px');
}
