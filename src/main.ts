/*
 * Starts the app with its root component and gives the injector Ionic's settings, the page table
 * and the build settings. The page table is a ready object, while `buildSettings` runs when its
 * token is first injected. Only iOS gets the back button's text from here.
 */
import { bootstrapApplication } from '@angular/platform-browser';
import { pages } from './app/pages';
import { provideIonic } from './app/provide-ionic';
import { AppRootComponent } from './app/root';
import { buildSettings } from './app/settings';
import { PAGE_TABLE } from './navigation/page-table';
import { isIosPlatform } from './platform/platform';
import { BUILD_SETTINGS } from './services/build-settings';

void bootstrapApplication(AppRootComponent, {
  providers: [
    provideIonic({
      // Pages take their parameters as signal inputs.
      useSetInputAPI: true,
      // The root component handles the back button.
      hardwareBackButton: false,
      ...(isIosPlatform() ? { backButtonText: 'Voltar' } : {}),
    }),
    { provide: PAGE_TABLE, useValue: pages },
    { provide: BUILD_SETTINGS, useFactory: buildSettings },
  ],
});
