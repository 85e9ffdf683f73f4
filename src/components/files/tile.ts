import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { closeCircle } from 'ionicons/icons';

/** One place in a row of files, with its mark to take it away. */
@Component({
  selector: 'file-tile',
  imports: [IonIcon],
  template: `
    <div><ng-content /></div>
    @if (removal(); as name) {
      <button type="button" [attr.aria-label]="name" (click)="removed.emit()">
        <ion-icon [icon]="closeCircle" aria-hidden="true" />
      </button>
    }
  `,
  styleUrl: './tile.css',
  host: { '[class.removable]': 'removal()' },
})
export class FileTile {
  /** What the mark is called; without a name there is none. */
  readonly removal = input<string | false>();
  readonly removed = output();

  protected readonly closeCircle = closeCircle;
}
