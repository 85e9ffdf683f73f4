import { FieldTree } from '@angular/forms/signals';
import { sameId } from '../../models/read';

/** One of the things that a field offers. */
export interface Option<Value> {
  readonly value: Value;
  readonly text: string;
  /** A quiet line under the text, where all options are on show. */
  readonly note?: string;
  readonly disabled?: boolean;
}

/** Records are the same by their `_id`. */
export const sameValue = (one: unknown, other: unknown) => one === other || sameId(one, other);

/** A dialog that is closed without a choice gives `undefined`, which would take the field out of its form. */
export function choose(field: FieldTree<unknown>, value: unknown) {
  const state = field();
  state.markAsTouched();
  if (value !== undefined) state.controlValue.set(value);
}

/** The options of a table of stored words and their labels, in its order. */
export function optionsOf<Value extends string>(labels: Readonly<Record<Value, string>>): Option<Value>[] {
  return Object.entries<string>(labels).map(([value, text]) => ({ value: value as Value, text }));
}
