import { DestroyRef, inject } from '@angular/core';
import { ScreenOrientation } from '@capacitor/screen-orientation';
import { isPhone } from './platform';

/** The screen stays turned as it is for as long as the calling component lives. A browser goes on turning. */
export function keepOrientation() {
  if (!isPhone) return;
  // Tablets may refuse, and nothing is lost by that.
  const locked = ScreenOrientation.orientation()
    .then(({ type }) => ScreenOrientation.lock({ orientation: type }))
    .catch(() => undefined);
  inject(DestroyRef).onDestroy(() => locked.then(() => ScreenOrientation.unlock()).catch(() => undefined));
}
