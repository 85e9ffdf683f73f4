import { Component, computed, input, linkedSignal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { add, remove } from 'ionicons/icons';
import { MASKS } from '../../text/masks';
import { formatAmount, parseCurrency } from '../../text/money';
import { IconButton } from '../icon-button';
import { FieldBox } from './field-box';
import { typedText, Typing } from './typed-text';

const amountOf = (text: string) => (text ? parseCurrency(text) : null);
const textOf = (amount: number | null) => (amount === null ? '' : formatAmount(amount));

/** An amount in reais, typed cents first; null while the box is empty. The field has it as soon as the key is down. */
@Component({
  selector: 'money-field',
  imports: [FieldBox, IconButton, IonInput],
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
      (ionBlur)="tidy()"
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
    </ion-input>
  `,
  styleUrl: './box.css',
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
  private readonly amount = computed(() => this.field()().value());
  protected readonly negative = computed(() => (this.amount() ?? 0) < 0);
  /** What is being typed ("R$ 5") stays for as long as it is the field's amount. */
  protected readonly text = linkedSignal<number | null, string>({
    source: this.amount,
    computation: (amount, shown) =>
      shown && amountOf(shown.value) === amount ? shown.value : textOf(amount),
  });

  protected write(typing: Typing) {
    const mask = (typed: string) => MASKS.money(this.signed() ? typed : typed.replaceAll('-', ''));
    const text = typedText(typing, this.text(), mask);
    this.field()().controlValue.set(amountOf(text));
    this.text.set(text);
  }

  protected tidy() {
    this.text.set(textOf(this.amount()));
  }

  protected toggleSignal() {
    const amount = this.amount();
    if (amount) this.field()().controlValue.set(-amount);
  }
}
