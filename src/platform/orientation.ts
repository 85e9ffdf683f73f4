import { DestroyRef, inject } from '@angular/core';
import { ScreenOrientation } from '@capacitor/screen-orientation';
import { isPhone } from './platform';

/** Locks the screen's current orientation until the calling component is destroyed. Does nothing in a browser. */
export function keepOrientation() {
  if (!isPhone) return;
  // Tablets may refuse it, which does no harm.
  const locked = ScreenOrientation.orientation()
    .then(({ type }) => ScreenOrientation.lock({ orientation: type }))
    .catch(() => undefined);
  inject(DestroyRef).onDestroy(() => locked.then(() => ScreenOrientation.unlock()).catch(() => undefined));
}
