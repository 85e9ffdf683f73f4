import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { attach } from 'ionicons/icons';

/** A line with a paper clip in the middle, above the attachments of a form. */
@Component({
  selector: 'separator',
  imports: [IonIcon],
  template: '<ion-icon [icon]="attach" aria-hidden="true" />',
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 8px;
      margin-block: 4px -8px;
    }
    :host::before,
    :host::after {
      content: '';
      flex: 1;
      border-top: 1px solid var(--line);
    }
    ion-icon {
      padding: 8px;
      border: 1px solid var(--line);
      border-radius: 50%;
      color: var(--quiet);
    }
  `,
})
export class SeparatorComponent {
  protected readonly attach = attach;
}
