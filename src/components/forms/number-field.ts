import { booleanAttribute, Component, input, linkedSignal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { onlyDigits } from '../../text/digits';
import { FieldBox } from './field-box';
import { typedText, Typing } from './typed-text';

const wholeNumber = (typed: string) => onlyDigits(typed).replace(/^0+(?=\d)/, '');
const fraction = (typed: string) =>
  typed
    .split(/[.,]/, 2)
    .map((part, place) => (place ? onlyDigits : wholeNumber)(part))
    .join(',');
const numberOf = (text: string) => (/\d/.test(text) ? Number(text.replace(',', '.')) : null);

/** A number from 0 on, whole unless told; null while the box is empty. */
@Component({
  selector: 'number-field',
  imports: [FieldBox, IonInput],
  template: `
    <ion-input
      [inputmode]="fractions() ? 'decimal' : 'numeric'"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [maxlength]="maxlength()"
      [readonly]="field()().readonly()"
      [value]="text()"
      (ionInput)="write($event)"
    >
      <ng-content />
    </ion-input>
  `,
})
export class NumberField {
  readonly field = input.required<FieldTree<number | null>>();
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('');
  readonly maxlength = input(9);
  readonly fractions = input(false, { transform: booleanAttribute });

  /** What is being typed ("1,") stays for as long as it is the field's number. */
  protected readonly text = linkedSignal<number | null, string>({
    source: () => this.field()().value(),
    computation: (held, shown) =>
      shown && numberOf(shown.value) === held ? shown.value : String(held ?? '').replace('.', ','),
  });

  protected write(typing: Typing) {
    const text = typedText(typing, this.text(), this.fractions() ? fraction : wholeNumber);
    this.field()().controlValue.set(numberOf(text));
    this.text.set(text);
  }
}
