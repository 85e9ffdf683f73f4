import { FieldTree } from '@angular/forms/signals';

/** The words under a field: what is wrong with it, once the person has been there. */
export function problemOf(field: FieldTree<unknown>): string | undefined {
  const state = field();
  return state.touched() ? state.errors()[0]?.message : undefined;
}
