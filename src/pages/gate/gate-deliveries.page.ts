import { Component, computed, inject, viewChild } from '@angular/core';
import {
  createOutline,
  cubeOutline,
  informationCircleOutline,
  qrCodeOutline,
  settingsOutline,
} from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { GateOccurrence } from '../../models/occurrence';
import { Dialogs, MenuAction } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { DeliveryCard } from './delivery-card';
import { GateFeed, gateNotifications } from './gate-feed';
import { GateList } from './gate-list';
import { staffDeliveries } from './gate-query';

/** All deliveries of the condominium, for the staff. */
@Component({
  selector: 'gate-delivery-page',
  templateUrl: './gate-deliveries.page.html',
  imports: [uiComponents, DeliveryCard, GateList],
})
export class GateDeliveryPage {
  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  protected readonly dialogs = inject(Dialogs);
  private readonly frame = viewChild.required(GateList);
  private readonly unread = gateNotifications();

  protected readonly icons = { cubeOutline, qrCodeOutline, settingsOutline };
  protected readonly hasPermission = computed(() => this.here.user().keepsGate());
  protected readonly feed = new GateFeed({
    forStaff: true,
    query: staffDeliveries,
    notifications: computed(() =>
      this.unread().filter(({ occurrence }) => occurrence?.isGateType() && occurrence.isDeliveryType()),
    ),
    marksMissingAsRead: ({ unit }) => !unit,
  });

  ionViewWillEnter() {
    void this.feed.list.resume();
  }

  protected openForm(occurrence?: GateOccurrence) {
    void this.pages.push('GateNewDeliveryPage', { occurrence, VIEW_CALLBACK: this.frame().showNewest });
  }

  protected optionsFor(delivery: GateOccurrence): MenuAction[] {
    if (delivery.isClosed()) {
      const callback = () => this.feed.showClosing(delivery);
      return [{ text: 'Detalhes da encomenda', icon: informationCircleOutline, callback }];
    }
    return delivery.isOpened() && delivery.canEdit(this.here.user())
      ? [{ text: 'Editar', icon: createOutline, callback: () => this.openForm(delivery) }]
      : [];
  }

  /** The resident may have scanned the code meanwhile, which closes the delivery. */
  protected async showCode(occurrence: GateOccurrence) {
    await this.pages.openModal('CloseQRCodeDeliveryPage', { occurrence });
    await this.feed.list.update();
  }

  protected openDeliveryConfig() {
    void this.pages.openModal('GateDeliveryConfig');
  }
}
