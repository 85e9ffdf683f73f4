import { linkedSignal } from '@angular/core';
import { FieldState } from '@angular/forms/signals';
import { applyMask, Mask } from '../../util/masks';

interface Settings<Value> {
  readonly field: () => () => Pick<FieldState<Value>, 'value' | 'controlValue'>;
  readonly mask: () => Mask | undefined;
  /** Of the text as it is laid out. */
  readonly longest: () => number | undefined;
  readonly read: (text: string) => Value;
  readonly write: (value: Value) => string;
}

/** An `ionInput`, or the end of a composition, after which none comes. */
type Typing = CustomEvent<{ event?: Event }> | CompositionEvent;

/**
 * What is typed into the `ion-input` of a field. The field has its value as soon as the key is down, and with a mask the
 * text is laid out in the box at once, before the next key or tap can come.
 *
 *     <ion-input [value]="box.text()" (ionInput)="box.take($event)" (compositionend)="box.take($event)" />
 */
export class TypedBox<Value> {
  /** What is being typed ("1,", "R$ 5") stays for as long as it stands for what the field holds. */
  readonly text = linkedSignal<Value, string>({
    source: () => this.settings.field()().value(),
    computation: (held, shown) =>
      shown && this.read(shown.value) === held ? shown.value : this.settings.write(held),
  });

  constructor(private readonly settings: Settings<Value>) {}

  take(typing: Typing) {
    const text = this.layOut(typing);
    this.settings.field()().controlValue.set(this.read(text));
    this.text.set(text);
  }

  /** The person has left the box. */
  leave() {
    this.text.set(this.settings.write(this.settings.field()().value()));
  }

  private read(text: string) {
    return this.settings.read(this.settings.mask()?.(text) ?? text);
  }

  private layOut(typing: Typing): string {
    const key = (typing instanceof CompositionEvent ? typing : typing.detail.event) as InputEvent;
    const box = key.target as HTMLInputElement;
    const mask = this.settings.mask();
    // An Android keyboard composes whole words, and would write them a second time into a box that changes meanwhile.
    if (!mask || key.isComposing) return box.value;
    const typed = { text: box.value, caret: box.selectionEnd ?? box.value.length };
    const { text, caret } = applyMask(mask, this.text(), typed, key.inputType, this.settings.longest());
    if (text !== typed.text) {
      box.value = text;
      box.setSelectionRange(caret, caret);
      box.closest('ion-input')!.value = text;
    }
    return text;
  }
}
