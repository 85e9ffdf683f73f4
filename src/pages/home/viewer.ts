import { computed, inject, Signal } from '@angular/core';
import type { Condo } from '../../models/condo';
import type { User } from '../../models/user';
import { BUILD_SETTINGS, type BuildSettings } from '../../services/build-settings';
import { SessionService } from '../../services/session.service';

/** The user, the condominium and the build of the app: together they decide which features the dashboard offers. */
export interface Viewer {
  readonly user: User;
  readonly condo: Condo;
  readonly settings: BuildSettings;
}

/** Follows the current user. Undefined after logging out. */
export function currentViewer(): Signal<Viewer | undefined> {
  const session = inject(SessionService);
  const settings = inject(BUILD_SETTINGS);
  return computed(() => {
    const user = session.user();
    const condo = session.condo();
    return user && condo ? { user, condo, settings } : undefined;
  });
}
