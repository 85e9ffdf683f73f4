import { linkedSignal } from '@angular/core';
import { FieldState } from '@angular/forms/signals';
import { applyMask, Mask } from '../../util/masks';

interface Settings<Value> {
  readonly field: () => () => Pick<FieldState<Value>, 'value' | 'controlValue'>;
  readonly mask: () => Mask | undefined;
  /** The greatest length of the text after the mask was applied. */
  readonly maxlength: () => number | undefined;
  readonly parse: (text: string) => Value;
  readonly format: (value: Value) => string;
}

/** An `ionInput` event, or `compositionend`: no `ionInput` follows when the keyboard has finished a composed word. */
type TypingEvent = CustomEvent<{ event?: Event }> | CompositionEvent;

/**
 * Connects the text of an `ion-input` with the value of its form field. Every key updates both at once, and a mask formats
 * the text while it is typed.
 *
 *     <ion-input [value]="formatted.text()" (ionInput)="formatted.update($event)" (compositionend)="formatted.update($event)" />
 */
export class FormattedInput<Value> {
  /** What the `ion-input` shows. A text that is still being typed ("1,") stays as it is while it stands for the field's value. */
  readonly text = linkedSignal<Value, string>({
    source: () => this.settings.field()().value(),
    computation: (value, previous) => {
      const isUnchanged = previous && this.parse(previous.value) === value;
      return isUnchanged ? previous.value : this.settings.format(value);
    },
  });

  constructor(private readonly settings: Settings<Value>) {}

  update(event: TypingEvent) {
    const text = this.format(event);
    this.settings.field()().controlValue.set(this.parse(text));
    this.text.set(text);
  }

  /** Formats the text from the field's value. Call it when the user has left the input. */
  finish() {
    this.text.set(this.settings.format(this.settings.field()().value()));
  }

  private parse(text: string) {
    const mask = this.settings.mask();
    return this.settings.parse(mask ? mask(text) : text);
  }

  /** Applies the mask to the text in the input, and returns the result. */
  private format(event: TypingEvent): string {
    const { target, isComposing, inputType } = (
      event instanceof CompositionEvent ? event : event.detail.event
    ) as InputEvent;
    const input = target as HTMLInputElement;
    const mask = this.settings.mask();
    // An Android keyboard composes whole words. If the text changed before a word is finished, it would insert it twice.
    if (!mask || isComposing) return input.value;

    const typed = { text: input.value, caret: input.selectionEnd ?? input.value.length };
    const masked = applyMask(mask, this.text(), typed, inputType, this.settings.maxlength());
    if (masked.text !== typed.text) {
      input.value = masked.text;
      input.setSelectionRange(masked.caret, masked.caret);
      input.closest('ion-input')!.value = masked.text;
    }
    return masked.text;
  }
}
