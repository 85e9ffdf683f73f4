import { inject } from '@angular/core';
import { Dialogs } from '../../navigation/dialogs';

/** For a list's `failed`: a further page that didn't come is told in a toast, beside the row that tries again. */
export function tellMissingPage(words = 'Erro', duration = 2500) {
  const dialogs = inject(Dialogs);
  return (_: unknown, missing: 'first' | 'next') => {
    if (missing === 'next') void dialogs.toast(words, duration);
  };
}
