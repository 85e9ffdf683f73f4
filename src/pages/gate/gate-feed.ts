import { computed, inject, Signal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { UnreadMarks } from '../../components/lists/unread-marks';
import { ApiError } from '../../models/api-error';
import { Notification } from '../../models/notification';
import { GateOccurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { Query } from '../../services/http/query';
import { OccurrenceService } from '../../services/occurrence.service';
import { PushNotificationService } from '../../services/push-notification.service';
import { GateFilter } from './gate-query';

interface Settings {
  /** The staff's lists have longer pages, and a filter by unit. */
  readonly forStaff: boolean;
  /** Undefined if the list is empty anyway: then nothing is requested. */
  readonly query: (filter: GateFilter) => Query | undefined;
  /** The unread notifications that the cards show. */
  readonly notifications: Signal<readonly Notification[]>;
  /** Whether notifications are marked as read if the complete list lacks their occurrence; always by default. */
  readonly marksMissingAsRead?: (filter: GateFilter) => boolean;
}

export const NOT_SYNCHRONISED = 'Não foi possível sincronizar com o servidor';
const OUT_OF_DATE = 'Erro ao sincronizar com o servidor';

const initialFilter = (): GateFilter => ({ statuses: ['OPENED'], unit: null });

/** The unread notifications for the gate of the page's condominium, including those pushed later. */
export function gateNotifications(): Signal<readonly Notification[]> {
  const { allNotifications } = inject(PushNotificationService);
  const here = inject(Here);
  return computed(() =>
    allNotifications().filter(each => each.isFor('gate') && each.isFromCondo(here.condoId)),
  );
}

/**
 * A list of gate occurrences with its filter and its unread marks. Create it as a field of the page, and show it in a
 * `gate-list`.
 */
export class GateFeed {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  readonly forStaff: boolean;
  readonly filter = form(signal(initialFilter()));
  readonly list: PagedList<GateOccurrence, GateFilter>;
  readonly marks: UnreadMarks;
  /**
   * The notifications that can be marked as read if their occurrence is missing. Those pushed after the list was requested
   * are left out: the reply may not contain their occurrence yet.
   */
  private readIfMissing: readonly Notification[] = [];

  constructor({ forStaff, query, notifications, marksMissingAsRead = () => true }: Settings) {
    this.forStaff = forStaff;
    this.marks = new UnreadMarks(notifications);
    this.list = new PagedList({
      size: forStaff ? 10 : 5,
      alwaysShowsEnding: true,
      filter: () => this.filter().value(),
      load: async (page, filter) => {
        if (page.$page === 0 && !page._id)
          this.readIfMissing = marksMissingAsRead(filter) ? notifications() : [];
        const conditions = query(filter);
        if (!conditions) return [];
        const { items } = await this.occurrences.getOccurrences(this.here.condoId, {
          ...conditions,
          ...page,
          $sort: '-createdAt',
        });
        return items.filter(item => item.isGateType());
      },
      failed: forStaff
        ? this.showErrorToStaff
        : tellMissingPage({ stale: { message: OUT_OF_DATE, duration: 3000 } }),
    });
    this.marks.follow(this.list, () => this.readIfMissing);
  }

  reset() {
    this.filter().reset(initialFilter());
    void this.list.load();
  }

  showComments(occurrence: GateOccurrence) {
    this.marks.read(occurrence, 'COMMENT-NEW');
    return this.pages.openModal('CommentModalPage', {
      occurrence,
      countChanged: (commentsTotal: number) => this.list.change(occurrence, { commentsTotal }),
    });
  }

  /** Opens the page that closes an occurrence, or that shows how it was closed. */
  async showClosing(occurrence: GateOccurrence) {
    const page = occurrence.isDeliveryType() ? 'CloseDeliveryPage' : 'CloseGenericPage';
    const isClosed = await this.pages.openModal(page, { occurrence });
    if (!isClosed) return this.list.resume();
    this.list.change(occurrence, { status: 'CLOSED' });
    await this.list.update();
  }

  /** The staff get a toast for each failure. If there are rows already, it shows the error's own message. */
  private readonly showErrorToStaff = (
    { message }: ApiError,
    missing: 'first' | 'next',
    hasRows: boolean,
  ) => {
    if (missing === 'next')
      void this.dialogs.toast(message || NOT_SYNCHRONISED, { duration: 2500, color: 'danger' });
    else void this.dialogs.toast((hasRows && message) || OUT_OF_DATE, { color: 'danger' });
  };
}
