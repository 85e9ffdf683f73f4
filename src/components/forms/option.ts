import { FieldTree } from '@angular/forms/signals';
import { sameId } from '../../models/read';

/** An option of a select field, or of a group of radio buttons or checkboxes. */
export interface Option<Value> {
  readonly value: Value;
  readonly text: string;
  /** A smaller line under the text; a select field doesn't show it. */
  readonly note?: string;
  readonly disabled?: boolean;
}

/** Whether two values are the same option. Records are compared by their `_id`. */
export const sameValue = (one: unknown, other: unknown) => one === other || sameId(one, other);

/** Sets the value that the user has selected. `undefined`, from a dialog closed without a selection, would remove the field. */
export function choose(field: FieldTree<unknown>, value: unknown) {
  const state = field();
  state.markAsTouched();
  if (value !== undefined) state.controlValue.set(value);
}

/** Makes options of an object with a label for each value: `{ DOG: 'Cachorro' }`. */
export function optionsOf<Value extends string>(labels: Readonly<Record<Value, string>>): Option<Value>[] {
  return Object.entries<string>(labels).map(([value, text]) => ({ value: value as Value, text }));
}
