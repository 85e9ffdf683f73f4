import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ellipsisVertical, imageOutline } from 'ionicons/icons';
import { PersonPicture } from '../people/person-picture';
import { Item } from './item';

/** The content of an `item-row` and the first line of an `item-card`: picture, heading, details, badge and options button. */
@Component({
  selector: 'item-face',
  imports: [IonIcon, PersonPicture],
  templateUrl: './item-face.html',
  styleUrl: './item-face.css',
})
export class ItemFace {
  /** The heading level for screen readers. Cards have one, rows don't. */
  readonly level = input<number>();

  protected readonly item = inject(Item);
  protected readonly icons = { ellipsisVertical, imageOutline };
}
