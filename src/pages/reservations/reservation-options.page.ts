/*
 * Shows one row in a popover; a tap closes the popover and then opens the modal page.
 */
import { Component, inject } from '@angular/core';
import { ItemRow } from '../../components/pieces/item-row';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';

/** A popover that leads to the user's own bookings. */
@Component({
  selector: 'reserve-local-popover-page',
  imports: [ItemRow],
  template: '<div class="rows"><item-row tappable heading="Minhas reservas" (tap)="open()" /></div>',
})
export class ReserveLocalPopoverPage {
  private readonly pages = inject(Navigator);
  readonly page = thisPage();

  protected async open() {
    // Closing is awaited, so the modal opens only once it has finished; if closing fails, nothing
    // opens.
    await this.page.close();
    await this.pages.openModal('MyReservationsPage');
  }
}
