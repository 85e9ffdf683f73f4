import { EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { OverlayKinds } from './overlay-kinds';

/** The toolkit's overlays. Their code is a sixth of the first download, and no first page needs it. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly injector = inject(EnvironmentInjector);
  private loading?: Promise<OverlayKinds>;

  /** Called ahead of use once the first page stands: without a network there must still be words. */
  load(): Promise<OverlayKinds> {
    this.loading ??= import('./overlay-kinds').then(
      ({ createKinds }) => createKinds(this.injector),
      error => {
        this.loading = undefined;
        throw error;
      },
    );
    return this.loading;
  }
}
