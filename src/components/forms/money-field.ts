import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { add, remove } from 'ionicons/icons';
import { MASKS } from '../../util/masks';
import { formatAmount, parseCurrency } from '../../util/money';
import { IconButton } from '../ui/icon-button';
import { Notation, NumberField } from './number-field';

/** An amount in reais, typed cents first; null while the box is empty. */
@Component({
  selector: 'money-field',
  imports: [IconButton, NumberField],
  template: `
    <number-field
      [writtenAs]="reais"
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
          (click)="toggleSignal()"
        />
      }
    </number-field>
  `,
})
export class MoneyField {
  readonly field = input.required<FieldTree<number | null>>();
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('R$ 0,00');
  /** May be below zero, and has the button that turns the sign. */
  readonly signed = input(false);
  /** Of the text as it is shown: "R$ 999.999.999,99" unless told. */
  readonly maxlength = input(17);

  protected readonly icons = { add, remove };
  protected readonly negative = computed(() => (this.field()().value() ?? 0) < 0);
  protected readonly reais: Notation = {
    keyboard: 'numeric',
    mask: typed => MASKS.money(this.signed() ? typed : typed.replaceAll('-', '')),
    read: text => (text ? parseCurrency(text) : null),
    write: formatAmount,
  };

  protected toggleSignal() {
    const { value, controlValue } = this.field()();
    const amount = value();
    if (amount) controlValue.set(-amount);
  }
}
