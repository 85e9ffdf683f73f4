import { inject } from '@angular/core';
import { Dialogs } from '../../navigation/dialogs';

interface Messages {
  /** When the next page has failed to load. */
  readonly next?: string;
  /** When a reload has failed, so that the visible rows may be outdated. */
  readonly stale?: { readonly message: string; readonly duration: number };
}

/** For the `failed` option of a list: shows a toast when a page fails to load, in addition to the error row in the list. */
export function tellMissingPage({ next = 'Erro', stale }: Messages = {}) {
  const dialogs = inject(Dialogs);
  return (_: unknown, missing: 'first' | 'next', hasRows: boolean) => {
    if (missing === 'next') void dialogs.toast(next, { duration: 2500, color: 'danger' });
    else if (stale && hasRows)
      void dialogs.toast(stale.message, { duration: stale.duration, color: 'danger' });
  };
}
