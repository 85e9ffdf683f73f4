import { booleanAttribute, Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { Mask } from '../../util/masks';
import { formatNumber, parseNumber } from '../../util/numbers';
import { FieldBox } from './field-box';
import { FormattedInput } from './formatted-input';

/** How a number is typed and shown in its field. */
export interface NumberFormat {
  readonly inputmode: 'numeric' | 'decimal';
  readonly mask: Mask;
  readonly parse: (text: string) => number | null;
  readonly format: (number: number) => string;
}

const WITH_FRACTIONS: NumberFormat = {
  inputmode: 'decimal',
  mask: typed => {
    const digits = typed.replace(/[^\d.,]/g, '').replace(/^0+(?=\d)/, '');
    return /^\D*[-−]/.test(typed) ? `-${digits}` : digits;
  },
  parse: parseNumber,
  format: formatNumber,
};

const WHOLE: NumberFormat = {
  ...WITH_FRACTIONS,
  inputmode: 'numeric',
  parse: text => {
    const number = parseNumber(text);
    return number && Math.trunc(number);
  },
};

/**
 * A number field; its value is null while it is empty. Without `fractions`, the value is the whole part of what was typed,
 * which the field shows as soon as the user leaves it. Other limits, such as a minimum, are rules of the form.
 */
@Component({
  selector: 'number-field',
  imports: [FieldBox, IonInput],
  template: `
    <ion-input
      [inputmode]="activeFormat().inputmode"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [readonly]="field()().readonly()"
      [value]="formatted.text()"
      (ionInput)="formatted.update($event)"
      (compositionend)="formatted.update($event)"
      (ionBlur)="formatted.finish()"
    >
      <ng-content />
    </ion-input>
  `,
  styleUrl: './field-buttons.css',
})
export class NumberField {
  readonly field = input.required<FieldTree<number | null>>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('');
  readonly maxlength = input(9);
  readonly fractions = input(false, { transform: booleanAttribute });
  /** For other numbers, such as an amount of money. */
  readonly format = input<NumberFormat>();

  protected readonly activeFormat = computed(
    () => this.format() ?? (this.fractions() ? WITH_FRACTIONS : WHOLE),
  );
  protected readonly formatted = new FormattedInput<number | null>({
    field: this.field,
    mask: () => this.activeFormat().mask,
    maxlength: this.maxlength,
    parse: text => this.activeFormat().parse(text),
    format: number => (number === null ? '' : this.activeFormat().format(number)),
  });
}
