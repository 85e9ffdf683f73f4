import { booleanAttribute, Component, computed, input, linkedSignal } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonInput } from '@ionic/angular/ion-input';
import { onlyDigits } from '../../text/digits';
import { Mask } from '../../text/masks';
import { FieldBox } from './field-box';
import { typedText, Typing } from './typed-text';

/** How a number is typed and shown. */
export interface Notation {
  readonly keyboard: 'numeric' | 'decimal';
  readonly mask: Mask;
  readonly read: (text: string) => number | null;
  readonly write: (number: number) => string;
}

const WHOLE: Notation = {
  keyboard: 'numeric',
  mask: typed => onlyDigits(typed).replace(/^0+(?=\d)/, ''),
  read: text => (/\d/.test(text) ? Number(text.replace(',', '.')) : null),
  write: number => String(number).replace('.', ','),
};

const WITH_FRACTIONS: Notation = {
  ...WHOLE,
  keyboard: 'decimal',
  mask: typed =>
    typed
      .split(/[.,]/, 2)
      .map((part, place) => (place ? onlyDigits : WHOLE.mask)(part))
      .join(','),
};

/** A number, whole and from 0 on unless told; null while the box is empty. The field has it as soon as the key is down. */
@Component({
  selector: 'number-field',
  imports: [FieldBox, IonInput],
  template: `
    <ion-input
      [inputmode]="notation().keyboard"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [maxlength]="maxlength()"
      [readonly]="field()().readonly()"
      [value]="text()"
      (ionInput)="write($event)"
      (ionBlur)="text.set(textOf(field()().value()))"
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
  /** What is being typed ("1,", "R$ 5") stays for as long as it is the field's number, and the person is in the box. */
  protected readonly text = linkedSignal<number | null, string>({
    source: () => this.field()().value(),
    computation: (held, shown) =>
      shown && this.notation().read(shown.value) === held ? shown.value : this.textOf(held),
  });

  protected textOf(held: number | null) {
    return held === null ? '' : this.notation().write(held);
  }

  protected write(typing: Typing) {
    const { mask, read } = this.notation();
    const text = typedText(typing, this.text(), mask);
    this.field()().controlValue.set(read(text));
    this.text.set(text);
  }
}
