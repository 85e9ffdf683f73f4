import { Component, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { thisPage } from './this-page';

export interface PopoverMenuItem {
  readonly text: string;
  /** A second, smaller line under the text. */
  readonly detail?: string;
  readonly callback: () => unknown;
  readonly destructive?: boolean;
  /** An entry is left out while this is false. */
  readonly shouldShow?: boolean;
}

@Component({
  selector: 'popover-menu-component',
  imports: [IonList, IonItem],
  template: `
    <ion-list lines="none">
      @for (item of popoverItems(); track item) {
        @if (item.shouldShow !== false) {
          <ion-item button [detail]="false" (click)="page.close(item)">
            <div [class.toned]="item.destructive" data-tone="danger">
              {{ item.text }}
              @if (item.detail) {
                <div class="small quiet">{{ item.detail }}</div>
              }
            </div>
          </ion-item>
        }
      }
    </ion-list>
  `,
})
export class PopoverMenuComponent {
  readonly popoverItems = input<readonly PopoverMenuItem[]>([]);
  readonly page = thisPage<PopoverMenuItem>();
}
