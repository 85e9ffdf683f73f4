import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { add, remove } from 'ionicons/icons';
import { MASKS } from '../../util/masks';
import { formatAmount, parseCurrency } from '../../util/money';
import { IconButton } from '../ui/icon-button';
import { NumberField, NumberFormat } from './number-field';

/** An amount in reais, typed from the cents on: "5", "0", "0" give R$ 5,00. Its value is null while it is empty. */
@Component({
  selector: 'money-field',
  imports: [IconButton, NumberField],
  template: `
    <number-field
      [format]="reais"
      [field]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [maxlength]="maxlength()"
    >
      @if (signed()) {
        <icon-button
          slot="end"
          [label]="negative() ? 'Tornar positivo' : 'Tornar negativo'"
          [icon]="negative() ? icons.remove : icons.add"
          [color]="negative() ? 'danger' : 'success'"
          (click)="toggleSign()"
        />
      }
    </number-field>
  `,
})
export class MoneyField {
  readonly field = input.required<FieldTree<number | null>>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('R$ 0,00');
  /** The amount may be negative: a button changes its sign. */
  readonly signed = input(false);
  /** The greatest length of the formatted text; by default that of "R$ 999.999.999,99". */
  readonly maxlength = input(17);

  protected readonly icons = { add, remove };
  protected readonly negative = computed(() => (this.field()().value() ?? 0) < 0);
  protected readonly reais: NumberFormat = {
    inputmode: 'numeric',
    mask: typed => MASKS.money(this.signed() ? typed : typed.replaceAll('-', '')),
    parse: text => (text ? parseCurrency(text) : null),
    format: formatAmount,
  };

  protected toggleSign() {
    const { value, controlValue } = this.field()();
    const amount = value();
    if (amount) controlValue.set(-amount);
  }
}
