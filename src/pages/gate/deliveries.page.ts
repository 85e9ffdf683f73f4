/*
 * Shows residents the parcels addressed to them, with a code for those in a locker and the closing
 * details for those already picked up. `GateFeed` supplies the list, the read marks and the way to
 * the details, while `GateList` draws the frame around the cards. Entering the page loads the
 * list, and pulling it down marks everything as read. The scanner is opened as a page of its own,
 * so coming back from it enters this page again.
 */
import { Component, inject, input } from '@angular/core';
import { cubeOutline, informationCircleOutline, qrCodeOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { QrCodeComponent } from '../../components/ui/qr-code';
import { Notification } from '../../models/notification';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { lockerCodeOf } from './delivery';
import { DeliveryCard } from './delivery-card';
import { GateFeed } from './gate-feed';
import { GateList } from './gate-list';
import { ownDeliveries } from './gate-query';

/** The deliveries for the user's own units. */
@Component({
  selector: 'page-deliveries',
  imports: [uiComponents, DeliveryCard, GateList, QrCodeComponent],
  template: `
    <gate-list
      heading="Encomendas"
      empty="Você ainda não recebeu encomendas"
      error="Não foi possível obter os dados, puxe para baixo para tentar novamente."
      ending="Não existem mais encomendas."
      [feed]="feed"
      [icon]="icons.cubeOutline"
      (pull)="feed.marks.readAll()"
    >
      <icon-button end label="Ler QR Code" [icon]="icons.qrCodeOutline" (click)="openQrCodeScanner()" />
      <delivery-card
        *row="let delivery of feed.list"
        [delivery]="delivery"
        [feed]="feed"
        [canOpenAuthor]="here.user().isManager()"
      >
        @if (lockerCodeOf(delivery); as code) {
          <app-qrcode qrc-element-type="canvas" [qrc-value]="code" [qrc-width]="128" />
        }
        @if (delivery.isClosed()) {
          <ion-button footer fill="outline" size="small" (click)="feed.showClosing(delivery)">
            <ion-icon slot="start" [icon]="icons.informationCircleOutline" aria-hidden="true" />
            DETALHES
          </ion-button>
        }
      </delivery-card>
    </gate-list>
  `,
})
export class DeliveriesPage {
  /**
   * Empty by default, so the page also opens without any notification.
   */
  readonly notifications = input<readonly Notification[]>([]);

  protected readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);

  protected readonly icons = { cubeOutline, informationCircleOutline, qrCodeOutline };
  /**
   * The template draws a QR code only when this gives a code, so a delivery without one shows just
   * its card.
   */
  protected readonly lockerCodeOf = lockerCodeOf;
  /**
   * Must come after `here` and `notifications`, which its options use. The notifications are
   * passed as a signal, so the feed can follow later changes.
   */
  protected readonly feed = new GateFeed({
    forStaff: false,
    // Reads the user at each query, not once at setup, so the filter is narrowed to the units of
    // whoever is the current user.
    query: filter => ownDeliveries(filter, this.here.user()),
    notifications: this.notifications,
  });

  /** Loads again each time: after a visit to the scanner, a parcel may have been picked up. */
  ionViewWillEnter() {
    this.feed.list.enter();
  }

  protected openQrCodeScanner() {
    // Passes no callback, unlike the page that registers a parcel, so the scanner does not hand
    // the code back here and handles it in its own way.
    void this.pages.push('QRCodeScannerPage');
  }
}
