import { Component, inject } from '@angular/core';
import { pieces } from '../../components/page-imports';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';

/** Leads from the choice of an area to the user's own bookings. No screen opens it yet. */
@Component({
  selector: 'reserve-local-popover',
  imports: [pieces],
  template: `<item-row tappable arrow="false" heading="Minhas reservas" (tap)="openReservations()" />`,
  host: { class: 'rows' },
})
export class ReserveLocalPopoverPage {
  private readonly pages = inject(Navigator);
  private readonly page = thisPage();

  protected async openReservations() {
    await this.page.close();
    await this.pages.openModal('MyReservationsPage');
  }
}
