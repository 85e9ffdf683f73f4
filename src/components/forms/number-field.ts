import { booleanAttribute, Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { Mask } from '../../util/masks';
import { formatNumber, parseNumber } from '../../util/numbers';
import { FieldBox } from './field-box';
import { TypedBox } from './typed-box';

/** How a number is typed and shown. */
export interface Notation {
  readonly keyboard: 'numeric' | 'decimal';
  readonly mask: Mask;
  readonly read: (text: string) => number | null;
  readonly write: (number: number) => string;
}

const WITH_FRACTIONS: Notation = {
  keyboard: 'decimal',
  mask: typed => {
    const figures = typed.replace(/[^\d.,]/g, '').replace(/^0+(?=\d)/, '');
    return /^\D*[-−]/.test(typed) ? `-${figures}` : figures;
  },
  read: parseNumber,
  write: formatNumber,
};

const WHOLE: Notation = {
  ...WITH_FRACTIONS,
  keyboard: 'numeric',
  read: text => {
    const number = parseNumber(text);
    return number && Math.trunc(number);
  },
};

/**
 * A number; null while the box is empty. The field has it as soon as the key is down. Unless fractions are asked for, it
 * has the whole part, which the box shows once the person has left it. What else is refused, the form's rules say.
 */
@Component({
  selector: 'number-field',
  imports: [FieldBox, IonInput],
  template: `
    <ion-input
      [inputmode]="notation().keyboard"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [readonly]="field()().readonly()"
      [value]="box.text()"
      (ionInput)="box.take($event)"
      (compositionend)="box.take($event)"
      (ionBlur)="box.leave()"
    >
      <ng-content />
    </ion-input>
  `,
  styleUrl: './box.css',
})
export class NumberField {
  readonly field = input.required<FieldTree<number | null>>();
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('');
  readonly maxlength = input(9);
  readonly fractions = input(false, { transform: booleanAttribute });
  /** For another kind of number. */
  readonly writtenAs = input<Notation>();

  protected readonly notation = computed(
    () => this.writtenAs() ?? (this.fractions() ? WITH_FRACTIONS : WHOLE),
  );
  protected readonly box = new TypedBox<number | null>({
    field: this.field,
    mask: () => this.notation().mask,
    longest: this.maxlength,
    read: text => this.notation().read(text),
    write: number => (number === null ? '' : this.notation().write(number)),
  });
}
