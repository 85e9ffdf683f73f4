/*
 * Shows the gate the liberations of the condominium, filtered by status and unit. The form holds
 * the filter, query turns it into conditions, and LiberationFeed loads the list with them and
 * keeps the unread marks. The methods here reset the form, mark notifications as read or scroll up
 * before they load the list again. Errors of the first page come back through the failed callback
 * and appear as a toast.
 */
import { Component, inject, input, signal, viewChild } from '@angular/core';
import { form } from '@angular/forms/signals';
import { chatbubblesOutline, refresh, settingsOutline, shieldCheckmarkOutline } from 'ionicons/icons';
import { ListFrame } from '../../components/frames/list-frame';
import { CountButton } from '../../components/occurrences/count-button';
import { STATUS_TONES } from '../../components/occurrences/status-tones';
import { listPage } from '../../components/page-imports';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { PickedUnit } from '../../components/units/picked-unit';
import { LiberationVisitors } from '../../components/visitors/liberation-visitors';
import { Notification } from '../../models/notification';
import { GateOccurrence } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { Unit } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { VISITORS_FOR_THE_GATE } from '../../services/contact-queries';
import type { Query } from '../../services/http/query';
import { personAt, unitAt } from '../../services/queries';
import { formatDate } from '../../util/dates';
import { joinWithDash } from '../../util/words';
import { LiberationFeed } from './liberation-feed';
import { LiberationTerms } from './liberation-terms';

/**
 * query looks up the filter by the status names it sends, so the keys OPENED and CLOSED must stay
 * equal to those names.
 */
const INITIAL_FILTER = { OPENED: true, CLOSED: false, residence: null as Unit | null };

/** The liberations of all units, for the gate. */
@Component({
  selector: 'gate-access-liberation-page',
  templateUrl: './gate-liberations.page.html',
  imports: [listPage, CountButton, LiberationTerms, LiberationVisitors, TimeAgoPipe, PickedUnit],
})
export class GateAccessLiberationPage {
  readonly notifications = input<readonly Notification[]>([]);

  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly frame = viewChild.required(ListFrame);

  protected readonly icons = { chatbubblesOutline, refresh, settingsOutline, shieldCheckmarkOutline };
  protected readonly tones = STATUS_TONES;
  protected readonly formatDate = formatDate;
  protected readonly filter = form(signal(INITIAL_FILTER));
  /**
   * This field must come after notifications, which is read at once. The signal itself is handed
   * over, not its present value, because the input gets its value only after construction.
   */
  protected readonly feed: LiberationFeed = new LiberationFeed({
    size: 10,
    notifications: this.notifications,
    // The arrow function keeps "this" and reads the form at each call, so every load uses the
    // filter of that moment.
    query: () => this.query(),
    // The error's own message is shown only while there are rows. Without rows, or with an empty
    // message, the general text appears.
    failed: ({ message }, hasRows) =>
      this.dialogs.toast((hasRows && message) || 'Erro ao sincronizar com o servidor', { color: 'danger' }),
  });
  /** The liberations whose cards show all their visitors. They stay expanded after a reload. */
  protected readonly expanded = new Set<string>();

  ionViewWillEnter() {
    void this.feed.list.resume();
  }

  protected doRefresh() {
    // A refresh by the user marks all notifications as read, and then loads the list.
    this.feed.marks.readAll();
    return this.feed.list.load();
  }

  protected clearFilter() {
    // The form must be reset before the load, which reads it through query.
    this.filter().reset(INITIAL_FILTER);
    return this.doRefresh();
  }

  /**
   * Unlike doRefresh this leaves the unread marks alone. The load starts without waiting for the
   * scrolling to end.
   */
  protected reload() {
    void this.frame().scrollToTop();
    return this.feed.list.load();
  }

  protected headingOf({ createdBy, residence }: GateOccurrence) {
    return joinWithDash(createdBy?.shortFullName.trim(), residence?.identification);
  }

  protected goToUserDetails({ createdBy }: GateOccurrence) {
    return this.pages.push('CondoResidentDetailsPage', { resident: idOf(createdBy) });
  }

  private query(): Query {
    const filter = this.filter().value();
    const unit = filter.residence;
    // With only OPENED switched on, the condition is the plain text "OPENED". With both it is $in
    // with both names, and with neither it is $in with an empty list.
    const statuses = (['OPENED', 'CLOSED'] as const).filter(status => filter[status]);
    // A chosen unit matches a liberation of its own as well as one with a viewer from that unit.
    // Without a unit, $or is null.
    return {
      $populate: [unitAt(), VISITORS_FOR_THE_GATE, '_comments', personAt('createdBy')],
      $or: unit && [{ residence: unit._id }, { 'viewers.residence': unit._id }],
      status: statuses.length === 1 ? statuses[0] : { $in: statuses },
    };
  }
}
