/*
 * Presents one ticket and works out what the current user may do with it. The permissions depend
 * on the user's role and, for editing, on who created the ticket.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { PictureButton } from '../../components/people/picture-button';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { sameId } from '../../models/read';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { joinWithDash } from '../../util/words';
import { MaintenanceTicket } from './ticket';

@Component({
  selector: 'ticket-card',
  templateUrl: './ticket-card.html',
  imports: [uiComponents, PictureButton, TimeAgoPipe],
})
export class TicketCard {
  readonly ticket = input.required<MaintenanceTicket>();
  /**
   * Carries no value, so the listener has to know which ticket this card shows.
   */
  readonly options = output();

  private readonly user = inject(Here).user;
  protected readonly pages = inject(PageNavigator);

  protected readonly dashed = joinWithDash;
  /**
   * Managers may edit any ticket, other users only those they created.
   */
  protected readonly mayEdit = computed(
    () => this.user().isManager() || sameId(this.ticket().createdBy, this.user()),
  );
  /**
   * Having created the ticket is not enough here: the user must be a manager or a janitor.
   */
  protected readonly mayChangeStatus = computed(() => this.user().isManager() || this.user().isJanitor());
}
