import { EnvironmentInjector, inject, Injectable } from '@angular/core';
import type { Controllers } from './create-controllers';

/**
 * Loads Ionic's overlay controllers on demand: they would be a sixth of the first download, and the first page doesn't
 * need them.
 */
@Injectable({ providedIn: 'root' })
export class OverlayControllers {
  private readonly injector = inject(EnvironmentInjector);
  private loading?: Promise<Controllers>;

  /** Also called once the first page is shown, so that errors can be shown when the network is gone. */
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
