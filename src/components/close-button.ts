import { Component, ElementRef, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { close } from 'ionicons/icons';
import { Navigator } from '../navigation/navigator';

/** Closes the page that it stands on, without a result. */
@Component({
  selector: 'close-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button aria-label="Fechar" (click)="pages.close(element)">
      <ion-icon slot="icon-only" [icon]="icon" aria-hidden="true" />
    </ion-button>
  `,
})
export class CloseButton {
  protected readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly pages = inject(Navigator);
  protected readonly icon = close;
}
