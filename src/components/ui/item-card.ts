import { Component, inject } from '@angular/core';
import { Item, itemDirective } from './item';
import { ItemFace } from './item-face';

/**
 * A record as a card, for more content than an `item-row` has space for. `Item` has the inputs of its first line. An
 * attribute of each child says where it is shown: `cover` (a picture across the top), `start`, `line` (under the details),
 * `end` (a status) or `footer` (buttons); without one, it is in the body.
 *
 *     <item-card heading="Salão de festas" detail="12/03/2026" hasOptions (options)="offer(booking)">
 *       <status-chip end tone="success">Aprovada</status-chip>
 *       <value-row label="Valor:" [value]="booking.price | currencyPipe" />
 *       <ion-button footer fill="outline" size="small" (click)="checkIn(booking)">Check-in</ion-button>
 *     </item-card>
 */
@Component({
  selector: 'item-card',
  imports: [ItemFace],
  hostDirectives: [itemDirective],
  template: `
    <div class="cover"><ng-content select="[cover]" /></div>
    <item-face [level]="2">
      <ng-content select="[start]" ngProjectAs="[start]" />
      <ng-content select="[end]" ngProjectAs="[end]" />
      <ng-content select="[line]" />
    </item-face>
    <div class="body"><ng-content /></div>
    <div class="footer"><ng-content select="[footer]" /></div>
  `,
  styleUrl: './item-card.css',
  host: { class: 'box', '[class.edged]': 'item.tone()' },
})
export class ItemCard {
  protected readonly item = inject(Item);
}
