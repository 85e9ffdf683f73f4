import { Component, inject } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';

/** Leads from the choice of an area to the user's own bookings. No screen opens it yet. */
@Component({
  selector: 'reserve-local-popover',
  imports: [uiComponents],
  template: `<item-row tappable arrow="false" heading="Minhas reservas" (tap)="openReservations()" />`,
  host: { class: 'rows' },
})
export class ReserveLocalPopoverPage {
  private readonly pages = inject(PageNavigator);
  private readonly page = thisPage();

  protected async openReservations() {
    await this.page.close();
    await this.pages.openModal('MyReservationsPage');
  }
}
