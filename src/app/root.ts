/*
 * Connects the app's shell to the rest of the program: the page stack, the back button, links,
 * pushes and start-up. The constructor keeps the address from the URL, and after the first render
 * everything is attached to the rendered nav before start-up opens a page there. From then on each
 * change of the nav writes the current page's segment back to the URL.
 */
import { afterNextRender, Component, ElementRef, inject, viewChild } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonNav } from '@ionic/angular/ion-nav';
import { Dialogs } from '../navigation/dialogs';
import { closeTopOverlay } from '../navigation/open-overlays';
import { OverlayControllers } from '../navigation/overlay-controllers';
import { PageStack } from '../navigation/page-stack';
import { exitApp, onBackButton } from '../platform/app';
import { screen } from '../platform/screen';
import { BUILD_SETTINGS } from '../services/build-settings';
import { Links } from './links';
import { Pushes } from './pushes';
import { StartUp } from './start-up';

/** Milliseconds in which a second press of the back button closes the app. */
const EXIT_WINDOW = 2000;

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav],
  template: `
    <ion-app>
      <ion-nav [swipeGesture]="false" (ionNavDidChange)="showAddress()" />
    </ion-app>
  `,
})
export class AppRootComponent {
  private readonly stack = inject(PageStack);
  private readonly dialogs = inject(Dialogs);
  private readonly overlays = inject(OverlayControllers);
  private readonly startUp = inject(StartUp);
  private readonly pushes = inject(Pushes);
  private readonly links = inject(Links);
  private readonly nav = viewChild.required<IonNav, ElementRef<HTMLIonNavElement>>(IonNav, {
    read: ElementRef,
  });
  private wantToLeaveApp = false;

  constructor() {
    document.title = inject(BUILD_SETTINGS).title;
    // Read before the first page opens, because showAddress then overwrites the hash. For example,
    // '#/abc' gives 'abc'.
    const address = location.hash.replace(/^#\/?/, '');
    afterNextRender(() => {
      this.stack.attach(this.nav().nativeElement);
      onBackButton(() => void this.back());
      void screen.prepare();
      this.links.listen();
      this.pushes.listen();
      // Load the dialogs in advance, but after the first page.
      void this.startUp.run(address).then(() => setTimeout(() => this.overlays.load(), 500));
    });
  }

  /**
   * Replaces the history entry instead of adding one, so the browser's history doesn't grow with
   * the pages.
   */
  protected async showAddress() {
    const segment = await this.stack.segment();
    if (segment) history.replaceState(history.state, '', `#/${segment}`);
  }

  private async back() {
    if (this.wantToLeaveApp) return exitApp();
    // Otherwise it would close the page below the one that opens.
    if (this.stack.isOpening()) return;
    // An overlay lies above the pages, so it is closed first. The page stack is asked only if no
    // overlay was closed.
    if ((await closeTopOverlay()) || (await this.stack.back())) return;
    this.wantToLeaveApp = true;
    setTimeout(() => (this.wantToLeaveApp = false), EXIT_WINDOW);
    await this.dialogs.toast('Pressione novamente para sair', { duration: EXIT_WINDOW });
  }
}
