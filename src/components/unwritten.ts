import { Component } from '@angular/core';
import { pageFrame } from './page-frame';

/** Stands in for each page that isn't written yet; it goes with the last of them. */
@Component({
  selector: 'unwritten-page',
  imports: [pageFrame],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button /></ion-buttons>
        <ion-title>Em construção</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding ion-text-center">
      <p>Esta página ainda não está pronta.</p>
    </ion-content>
  `,
})
export class UnwrittenPage {
  readonly acceptsAnything = true;
}
