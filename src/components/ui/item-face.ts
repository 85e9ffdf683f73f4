import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ellipsisVertical, imageOutline } from 'ionicons/icons';
import { PersonPicture } from '../people/person-picture';
import { Item } from './item';

/** The line that a row is, and that a card begins with: picture, heading, details, what stands at its end, options. */
@Component({
  selector: 'item-face',
  imports: [IonIcon, PersonPicture],
  templateUrl: './item-face.html',
  styleUrl: './item-face.css',
})
export class ItemFace {
  /** A card's heading is one for those who jump from heading to heading. */
  readonly level = input<number>();

  protected readonly item = inject(Item);
  protected readonly icons = { ellipsisVertical, imageOutline };
}
