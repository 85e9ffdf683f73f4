import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { closeCircle } from 'ionicons/icons';

/** One tile in a row of files, with a button that removes the file. */
@Component({
  selector: 'file-tile',
  imports: [IonIcon],
  template: `
    <div><ng-content /></div>
    @if (removeLabel(); as label) {
      <button type="button" [attr.aria-label]="label" (click)="removed.emit()">
        <ion-icon [icon]="closeCircle" aria-hidden="true" />
      </button>
    }
  `,
  styleUrl: './tile.css',
  host: { '[class.removable]': 'removeLabel()' },
})
export class FileTile {
  /** The remove button's label for screen readers. Without a label there is no button. */
  readonly removeLabel = input<string | false>();
  readonly removed = output();

  protected readonly closeCircle = closeCircle;
}
