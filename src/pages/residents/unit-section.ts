/*
 * Lays out projected content in two places: elements with the `action` attribute go into the
 * header, and everything else falls through to the card. Projected elements don't carry this
 * component's style scope, so the rules for their buttons and last item need `::ng-deep`.
 */
import { Component, input } from '@angular/core';

/** A part of a unit's page: a heading, buttons marked `action` beside it, and a white card with the rest. */
@Component({
  selector: 'unit-section',
  template: `
    <header>
      <h2>{{ title() }}</h2>
      <ng-content select="[action]" />
    </header>
    <div><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
      margin: 16px 12px;
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      min-height: 44px;
      padding-inline: 4px;
    }
    /* Its words end where the card does. */
    header ::ng-deep ion-button {
      --padding-start: 8px;
      --padding-end: 4px;
      margin: 0;
      font-size: 0.9375rem;
    }
    h2 {
      margin: 0;
      font-size: 1rem;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    div {
      overflow: hidden;
      border-radius: 16px;
      background: #fff;
      box-shadow: 0 1px 3px rgb(0 0 0 / 12%);
    }
    div::ng-deep > ion-item:last-child {
      --inner-border-width: 0;
    }
  `,
})
export class UnitSection {
  /**
   * Angular rejects a template that leaves this out, so the heading needs no fallback.
   */
  readonly title = input.required<string>();
}
