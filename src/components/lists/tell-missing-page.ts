import { inject } from '@angular/core';
import { Dialogs } from '../../navigation/dialogs';

interface Words {
  readonly next?: string;
  /** Where a reload has failed, and the rows on show may be out of date. */
  readonly stale?: { readonly message: string; readonly duration: number };
}

/** For a list's `failed`: a page that didn't come is told in a toast, beside the row that tries again. */
export function tellMissingPage({ next = 'Erro', stale }: Words = {}) {
  const dialogs = inject(Dialogs);
  return (_: unknown, missing: 'first' | 'next', hasRows: boolean) => {
    if (missing === 'next') void dialogs.toast(next, { duration: 2500, color: 'danger' });
    else if (stale && hasRows)
      void dialogs.toast(stale.message, { duration: stale.duration, color: 'danger' });
  };
}
