import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';

/** How many likes or comments a card has, as a button. A dot on its icon tells of new ones. */
@Component({
  selector: 'count-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" [disabled]="disabled()">
      <span slot="start" [class.new]="hasNew()" [style.color]="color()">
        <ion-icon [icon]="icon()" aria-hidden="true" />
      </span>
      <ng-content />
    </ion-button>
  `,
  styles: `
    /* They stand at the start of the card's last line. */
    :host(:last-of-type) {
      margin-inline-end: auto;
    }
    ion-button.button {
      --padding-start: 0;
      --padding-end: 8px;
      color: var(--quiet);
      font-weight: 500;
      /* It waits for an instant only: dimmed, it would flicker at each tap. */
      opacity: 1;
    }
    span {
      position: relative;
      display: flex;
      margin-inline-end: 8px;
      font-size: var(--text-xl);
    }
    .new::after {
      position: absolute;
      top: -2px;
      right: -4px;
      width: 10px;
      height: 10px;
      border: 2px solid #fff;
      border-radius: 50%;
      background: var(--ion-color-danger);
      content: '';
    }
  `,
})
export class CountButton {
  /** Drawing from ionicons/icons. */
  readonly icon = input.required<string>();
  readonly color = input('#90949c');
  readonly hasNew = input(false);
  readonly disabled = input(false);
}
