/*
 * Shows the tickets page by page, with a filter panel and a menu to edit one. The panel's form and
 * `isFiltered` together decide what is asked for: applying raises the flag, resetting lowers it
 * and restores the panel, and both then reload. The list passes the result of its `filter` to
 * `load`, which joins the query and the paging fields into one request.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { form } from '@angular/forms/signals';
import { buildOutline, createOutline, search } from 'ionicons/icons';
import { type Option, optionsOf } from '../../components/forms/option';
import { ListFrame } from '../../components/frames/list-frame';
import { followToday } from '../../components/lists/follow-today';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { listPage } from '../../components/page-imports';
import { PickedUnit } from '../../components/units/picked-unit';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { dayOf } from '../../util/days';
import { MaintenanceTicketService } from './maintenance-ticket.service';
import { MAINTENANCE_TICKET_TYPES_LABEL, MaintenanceTicket } from './ticket';
import { TicketCard } from './ticket-card';
import { initialFilter, STATUSES, TicketFilter, ticketQuery } from './ticket-query';

/**
 * The empty value is also the panel's initial one, and `ticketQuery` adds no condition for it.
 */
const TYPES: Option<string>[] = [{ value: '', text: 'Todos' }, ...optionsOf(MAINTENANCE_TICKET_TYPES_LABEL)];

/** The tickets that the user may see: the service decides whether residents get each other's. */
@Component({
  selector: 'page-maintenance-ticket',
  templateUrl: './tickets.page.html',
  imports: [listPage, PickedUnit, TicketCard],
})
export class MaintenanceTicketPage {
  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly service = inject(MaintenanceTicketService);
  private readonly dialogs = inject(Dialogs);
  private readonly frame = viewChild.required(ListFrame);

  protected readonly icons = { buildOutline, search };
  protected readonly options = { statuses: STATUSES.options, types: TYPES };
  protected readonly filter = form(signal(initialFilter()));
  /** False until the filter is applied: the first load ignores even the panel's initial period. */
  private isFiltered = false;
  /**
   * The first entering only sets this flag. Later ones, such as the return from another page,
   * reload the list, because the tickets may have changed meanwhile.
   */
  private wasEntered = false;
  protected readonly tickets = new PagedList<MaintenanceTicket, TicketFilter | undefined>({
    size: 5,
    // Without an applied filter this gives undefined, and the query then has no conditions at all,
    // not even a period. With one, it gives the values that the panel has at that moment.
    filter: () => {
      followToday(this.filter.endDate);
      return this.isFiltered ? this.filter().value() : undefined;
    },
    // The paging fields are spread last, so they win over fields of the same name in the query.
    load: async (page, filter) =>
      (await this.service.getMaintenanceTickets(this.here.condoId, { ...ticketQuery(filter), ...page }))
        .items,
    failed: tellMissingPage(),
  });

  /**
   * Computed at each read, so a page that stays open past midnight doesn't keep the old day.
   */
  protected get today() {
    return dayOf();
  }

  ionViewWillEnter() {
    if (this.wasEntered) void this.reload();
    this.wasEntered = true;
  }

  protected applyFilter() {
    this.isFiltered = true;
    return this.reload();
  }

  protected resetFilter() {
    // Has to come before the reload, which reads the flag through `filter`. The initial values are
    // made anew, so that the period ends on the current day.
    this.isFiltered = false;
    this.filter().reset(initialFilter());
    return this.reload();
  }

  protected showActionSheet(maintenanceTicket: MaintenanceTicket) {
    const edit = () =>
      this.pages.push('CreateMaintenanceTicketPage', {
        maintenanceTicket,
        // Puts the saved ticket in the place of the old one without asking the service for the
        // list again.
        callbacks: saved => this.tickets.replace(saved),
      });
    return this.dialogs.showActions([{ text: 'Editar', icon: createOutline, callback: edit }]);
  }

  /** Scrolls to the top, where the ticket that was changed last is. */
  private async reload() {
    // Both are taken before the load but called after it, so they tell how this load ended.
    const { status, items } = this.tickets;
    await this.tickets.load();
    // The toast is for a failure while older tickets are still listed, which would otherwise look
    // up to date. When the list is empty, no toast is shown.
    if (status.isSuccess()) await this.frame().scrollToTop();
    else if (status.isError() && items().length)
      await this.dialogs.toast('Não foi possível obter os dados', { duration: 3500, color: 'danger' });
  }
}
