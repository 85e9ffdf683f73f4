import type { FieldTree } from '@angular/forms/signals';
import { type Day, dayOf } from '../../util/days';

/**
 * Lets the last day of a list's filter be today, also when the page is left open past midnight, until the user chooses
 * another. To be called whenever the list is loaded, before its filter is read.
 */
export function followToday(lastDay: FieldTree<Day>) {
  const { value, dirty } = lastDay();
  if (value() && !dirty()) value.set(dayOf());
}
