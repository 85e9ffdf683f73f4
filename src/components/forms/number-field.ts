import { Component, computed, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { onlyDigits } from '../../text/digits';
import { FieldBox } from './field-box';
import { typedText, Typing } from './typed-text';

const wholeNumber = (typed: string) => onlyDigits(typed).replace(/^0+(?=\d)/, '');

/** A whole number from 0 on; null while the box is empty. */
@Component({
  selector: 'number-field',
  imports: [FieldBox, IonInput],
  template: `
    <ion-input
      inputmode="numeric"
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

  protected readonly text = computed(() => String(this.field()().value() ?? ''));

  protected write(typing: Typing) {
    const text = typedText(typing, this.text(), wholeNumber);
    this.field()().controlValue.set(text ? Number(text) : null);
  }
}
