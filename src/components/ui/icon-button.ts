import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';

/** A button that shows only an icon: `<icon-button label="Remover" [icon]="icons.trash" (click)="remove()" />` */
@Component({
  selector: 'icon-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" [attr.aria-label]="label()" [color]="color()" [disabled]="disabled()">
      <ion-icon slot="icon-only" [icon]="icon()" aria-hidden="true" />
    </ion-button>
  `,
  host: { '[style.pointer-events]': 'disabled() ? "none" : null' },
})
export class IconButton {
  /** What it does, for screen readers. */
  readonly label = input.required<string>();
  /** From ionicons/icons. */
  readonly icon = input.required<string>();
  readonly color = input<string>();
  readonly disabled = input(false);
}
