import { Component, computed, inject, signal } from '@angular/core';
import { bookOutline, informationCircleOutline, starOutline } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { PageNavigator } from '../../navigation/page-navigator';
import { appInfo } from '../../platform/app';
import { rateApp } from '../../platform/app-review';
import { isIosPlatform } from '../../platform/platform';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { Translations } from '../../services/translations';
import { BrandLogo } from './brand-logo';

/** The app's version, with links to the manual, the terms, the store and the support. */
@Component({
  selector: 'about-page',
  templateUrl: './about.page.html',
  styles: `
    header {
      display: grid;
      place-items: center;
      padding: 24px 16px 64px;
      border-radius: var(--radius-l);
      background: var(--brand-dark) url('/assets/img/skyline.svg') center bottom / auto 64px repeat-x;
    }
  `,
  imports: [BrandLogo, plainPage],
})
export class AboutPage {
  private readonly pages = inject(PageNavigator);
  protected readonly settings = inject(BUILD_SETTINGS);
  protected readonly text = inject(Translations).text;

  protected readonly app = signal({ version: '', id: '' });
  /** Google's store finds the app by its identifier. Apple's needs a number instead, so that page is in the settings. */
  protected readonly storePage = computed(() =>
    this.app().id && !isIosPlatform()
      ? `https://play.google.com/store/apps/details?id=${this.app().id}`
      : this.settings.appDownloadUrl,
  );
  protected readonly year = new Date().getFullYear();
  protected readonly rateApp = rateApp;
  protected readonly icons = { bookOutline, informationCircleOutline, starOutline };

  constructor() {
    void appInfo().then(this.app.set);
  }

  protected showFaqPage() {
    void this.pages.push('FaqPage');
  }
}
