import { EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { Controllers } from './create-controllers';

/** Ionic's overlays. Their code is a sixth of the first download, and no first page needs it. */
@Injectable({ providedIn: 'root' })
export class OverlayControllers {
  private readonly injector = inject(EnvironmentInjector);
  private loading?: Promise<Controllers>;

  /** Called ahead of use once the first page stands: without a network there must still be words. */
  load(): Promise<Controllers> {
    this.loading ??= import('./create-controllers').then(
      ({ createControllers }) => createControllers(this.injector),
      error => {
        this.loading = undefined;
        throw error;
      },
    );
    return this.loading;
  }
}
