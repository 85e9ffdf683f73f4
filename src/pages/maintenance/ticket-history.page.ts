/*
 * Loads the status changes of the ticket given as input and pairs each with the status it
 * replaced, so that both can be shown side by side. The closing details come from a ticket object
 * instead, not from the loaded changes.
 */
import { Component, inject, input } from '@angular/core';
import { arrowForward } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { plainPage } from '../../components/page-imports';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { Here } from '../../navigation/here';
import { personAt } from '../../services/queries';
import { durationInWords, formatDate } from '../../util/dates';
import { joinWithDash } from '../../util/words';
import { MaintenanceTicketService } from './maintenance-ticket.service';
import { MaintenanceTicket, PENDING } from './ticket';

/** The changes of a ticket's status, the latest first. */
@Component({
  selector: 'page-maintenance-ticket-history',
  templateUrl: './ticket-history.page.html',
  imports: [plainPage, TimeAgoPipe],
})
export class MaintenanceTicketHistoryPage {
  readonly maintenanceTicket = input.required<MaintenanceTicket>();

  private readonly here = inject(Here);
  private readonly service = inject(MaintenanceTicketService);

  protected readonly icons = { arrowForward };
  protected readonly dashed = joinWithDash;
  protected readonly formatDate = formatDate;
  protected readonly history = new Loaded({
    timeoutMs: Infinity,
    load: async () => {
      // The pairing below relies on this descending order. With any other sort, the next item
      // would not hold the previous status.
      const query = { $populate: [personAt('createdBy'), 'pictures'], $sort: '-createdAt' };
      const { _id } = this.maintenanceTicket();
      // For the changes DONE and DOING, in this order, DONE gets DOING as its previous status.
      // DOING is the last, finds nothing at index 2, and gets `PENDING`, the status that a ticket
      // starts with.
      const { items } = await this.service.getMaintenanceTicketStatusHistory(this.here.condoId, _id, query);
      // The previous status is that of the next item: the latest change comes first.
      return items.map((change, index) => ({
        change,
        previousStatus: items.at(index + 1)?.status ?? PENDING,
      }));
    },
  });

  /**
   * Each part is falsy when its value is missing, so the result may hold null or false beside the
   * texts. A duration of 0 is still told, because only null is left out. Seconds become
   * milliseconds: 90 is passed on as 90000.
   */
  protected closingDetails({ closedAt, duration }: MaintenanceTicket) {
    return [
      closedAt && `Fechado em: ${formatDate(closedAt, 'DD/MM/YY HH:mm')}`,
      duration !== null && `Duração: ${durationInWords(duration * 1000)}`,
    ];
  }
}
