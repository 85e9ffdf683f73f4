/*
 * Draws a form field as a row of plain buttons with the ARIA roles of a radio group. The selected
 * button is derived from the field's value on each render, and a click hands the field and the
 * option's value to `choose`. `aria-checked` serves screen readers and is also what the styles
 * select on, so changing it changes the look too.
 */
import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { FieldGroup } from './field-group';
import { choose, Option, sameValue } from './option';

/**
 * `color` becomes a class on the button: 'danger' gives `ion-color-danger`, and without one it is
 * `ion-color-secondary`. Ionic's class sets `--ion-color-base` and `--ion-color-contrast`, which
 * the styles read only for the checked button.
 */
export interface Segment<Value> extends Option<Value> {
  /** The colour while it is selected; the secondary colour by default. */
  readonly color?: 'success' | 'danger';
}

/** Radio buttons that look like a segmented control, for two or three short options. */
@Component({
  selector: 'segment-field',
  imports: [FieldGroup],
  template: `
    @let state = field()();
    <field-group [field]="field()" [label]="label()">
      <div role="radiogroup">
        @for (option of options(); track $index) {
          <button
            type="button"
            role="radio"
            [class]="'ion-color-' + (option.color ?? 'secondary')"
            [attr.aria-checked]="same(option.value, state.value())"
            [disabled]="state.disabled() || option.disabled"
            (click)="choose(field(), option.value)"
          >
            {{ option.text }}
          </button>
        }
      </div>
    </field-group>
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      overflow: hidden;
      border-radius: var(--radius-s);
      background: var(--surface);
      box-shadow: inset 0 0 0 1px var(--outline);
    }
    button {
      flex: 1;
      min-height: 44px;
      padding: 8px;
      border-radius: inherit;
      background: none;
      color: inherit;
      font: inherit;
      outline-offset: -2px;
    }
    [aria-checked='true'] {
      background: var(--ion-color-base);
      color: var(--ion-color-contrast);
      font-weight: 600;
    }
    :disabled {
      opacity: 0.4;
    }
  `,
})
export class SegmentField<Value> {
  readonly field = input.required<FieldTree<Value>>();
  readonly options = input.required<readonly Segment<NoInfer<Value>>[]>();
  readonly label = input<string>();

  protected readonly same = sameValue;
  /**
   * A template reaches only members of its class, so the imported function needs this field.
   */
  protected readonly choose = choose;
}
