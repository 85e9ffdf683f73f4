import { Component, computed, inject, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { book, informationCircle, star } from 'ionicons/icons';
import { pageFrame } from '../../components/page-frame';
import { Navigator } from '../../navigation/navigator';
import { appInfo } from '../../platform/app';
import { isIosPlatform } from '../../platform/platform';
import { rateApp } from '../../platform/store';
import { BUILD_SETTINGS } from '../../services/build-settings';

/** Which app this is, and where to read and write about it. */
@Component({
  selector: 'about-page',
  templateUrl: './about.page.html',
  styleUrl: './about.page.css',
  imports: [pageFrame, IonItem, IonLabel, IonList],
})
export class AboutPage {
  private readonly pages = inject(Navigator);
  protected readonly settings = inject(BUILD_SETTINGS);

  protected readonly app = signal({ version: '', id: '' });
  /** Google's store knows the app by its own name, Apple's only by a number. */
  protected readonly storePage = computed(() =>
    this.app().id && !isIosPlatform()
      ? `https://play.google.com/store/apps/details?id=${this.app().id}`
      : this.settings.appDownloadUrl,
  );
  protected readonly year = new Date().getFullYear();
  protected readonly rateApp = rateApp;
  protected readonly icons = { book, informationCircle, star };

  constructor() {
    void appInfo().then(this.app.set);
  }

  protected showFaqPage() {
    void this.pages.push('FaqPage');
  }
}
