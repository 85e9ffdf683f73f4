import { booleanAttribute, Component, input } from '@angular/core';

/**
 * A label and its value: `<value-row label="Placa" [value]="car.plate" />`. It is hidden if it has no value and no content.
 * Content marked `end` is shown at the end of the row. Inside an `item-card`, label and value are on one line.
 */
@Component({
  selector: 'value-row',
  template: `
    <div class="text">
      <span class="label">{{ label() }}</span>&ngsp;<span class="value">{{ value() }}<ng-content /></span>
    </div>
    <ng-content select="[end]" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding: calc(var(--row-inset, 0px) * 0.625) var(--row-inset, 0);
      border-bottom: var(--row-line, 0) solid var(--line);
    }
    :host:has(.value:empty) {
      display: none;
    }
    :host ::ng-deep > :not(.text) {
      flex: none;
    }
    :host ::ng-deep > :last-child:not(.text) {
      margin-inline-end: -8px;
    }
    .text {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-width: 0;
      overflow-wrap: break-word;
    }
    .label {
      color: var(--quiet);
      font-size: var(--text-s);
    }
    .value {
      min-width: 0;
      white-space: pre-line;
    }
    :host-context(item-card) .text {
      display: block;
      font-size: var(--text-s);
    }
    :host(.spread) div.text {
      display: flex;
      flex-flow: row wrap;
      align-items: baseline;
      gap: 0 12px;
    }
    :host(.spread) .value {
      margin-inline-start: auto;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
      text-align: end;
    }
  `,
  host: { '[class.spread]': 'spread()' },
})
export class ValueRow {
  readonly label = input.required<string>();
  readonly value = input<string | number | null>();
  /** Shows the value at the right end of the label's line, as for amounts of money. */
  readonly spread = input(false, { transform: booleanAttribute });
}
