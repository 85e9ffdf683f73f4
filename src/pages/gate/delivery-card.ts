import { Component, computed, inject, input, output } from '@angular/core';
import { chatbubble } from 'ionicons/icons';
import { CountButton } from '../../components/occurrences/count-button';
import { OccurrenceCard } from '../../components/occurrences/occurrence-card';
import { STATUS_TONES } from '../../components/occurrences/status-tones';
import { uiComponents } from '../../components/page-imports';
import { GateOccurrence } from '../../models/occurrence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { addressOf, nameOf, recipientsOf } from './delivery';
import { GateFeed } from './gate-feed';
import { ParcelDetails } from './parcel-details';

/**
 * The card of a delivery, for staff and for residents. Its content is shown under the tracking codes, except the buttons
 * marked `footer`, which come last.
 */
@Component({
  selector: 'delivery-card',
  imports: [uiComponents, CountButton, OccurrenceCard, ParcelDetails],
  template: `
    @let forStaff = feed().forStaff;
    @let badge = feed().marks.of(delivery());
    <occurrence-card
      [occurrence]="delivery()"
      [authorName]="forStaff ? delivery().createdBy?.shortFullName : undefined"
      [tone]="TONES[delivery().status]"
      [badge]="badge?.isNew && 'NOVA'"
      [protocol]="forStaff ? delivery().protocol : undefined"
      [canOpenAuthor]="canOpenAuthor()"
      [hasMenu]="hasMenu()"
      (menu)="menu.emit()"
    >
      <value-row label="Enviado para:" [value]="addressOf(delivery())" />
      <value-row label="Destinatário:" [value]="recipients()" />
      <parcel-details [parcel]="delivery()" [keywords]="forStaff" />
      <ng-content />
      <span status class="small quiet">
        {{ forStaff ? 'Status:' : '' }}
        <status-chip [tone]="TONES[delivery().status]">{{ delivery().statusLabel }}</status-chip>
      </span>
      <count-button
        footer
        [icon]="icons.chatbubble"
        [hasNew]="!!badge?.newComments"
        (click)="showComments($event)"
      >
        <span [class.strong]="badge?.newComments"
          >{{ delivery().commentsTotal }} {{ forStaff ? 'mensagens' : 'Mensagens' }}</span
        >
      </count-button>
      @if (!here.condo().isDisabled('deliveriesTracking')) {
        <ion-button footer fill="clear" size="small" (click)="showHistory()">Rastrear</ion-button>
      }
      <div footer class="pair"><ng-content select="[footer]" /></div>
    </occurrence-card>
  `,
  styles: `
    .pair {
      width: 100%;
    }
    .pair:empty {
      display: none;
    }
  `,
  host: { '(click)': 'feed().marks.read(delivery())' },
})
export class DeliveryCard {
  readonly delivery = input.required<GateOccurrence>();
  readonly feed = input.required<GateFeed>();
  readonly canOpenAuthor = input(false);
  readonly hasMenu = input(false);
  readonly menu = output();

  protected readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  protected readonly icons = { chatbubble };
  protected readonly TONES = STATUS_TONES;
  protected readonly addressOf = addressOf;
  protected readonly recipients = computed(() => recipientsOf(this.delivery()).map(nameOf).join(', '));

  /** For the staff, reading the comments does not mark the delivery itself as read, as any other tap on the card does. */
  protected showComments(event: Event) {
    if (this.feed().forStaff) event.stopPropagation();
    void this.feed().showComments(this.delivery());
  }

  protected showHistory() {
    void this.pages.push('DeliveriesTrackingHistoryPage', { delivery: this.delivery() });
  }
}
