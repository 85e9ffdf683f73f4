import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** A line of a card with an icon in place of a label: `<icon-line label="Local" [icon]="icons.pin">Garagem</icon-line>` */
@Component({
  selector: 'icon-line',
  imports: [IonIcon],
  template: '<ion-icon role="img" [icon]="icon()" [attr.aria-label]="label()" /><span><ng-content /></span>',
  styles: `
    :host {
      display: flex;
      gap: 8px;
      font-size: var(--text-s);
    }
    ion-icon {
      flex: none;
      height: 1lh;
      color: var(--quiet);
      font-size: var(--text-m);
      line-height: 1.25;
    }
    span {
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class IconLine {
  /** What the icon means, for screen readers. */
  readonly label = input.required<string>();
  /** From ionicons/icons. */
  readonly icon = input.required<string>();
}
