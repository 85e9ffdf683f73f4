import { FieldTree } from '@angular/forms/signals';

/** The error message under a field. There is none until the user has left the field once. */
export function problemOf(field: FieldTree<unknown>): string | undefined {
  const state = field();
  return state.touched() ? state.errors()[0]?.message : undefined;
}
