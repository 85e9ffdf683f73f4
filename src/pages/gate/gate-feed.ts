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
  /** Nothing where there is nothing to ask for. */
  readonly query: (filter: GateFilter) => Query | undefined;
  /** The unread ones, which mark the cards. */
  readonly notifications: Signal<readonly Notification[]>;
  /** Whether a complete list means that what it lacks needs no more attention; always, unless told. */
  readonly readsMissing?: (filter: GateFilter) => boolean;
}

export const NOT_SYNCHRONISED = 'Não foi possível sincronizar com o servidor';
const OUT_OF_DATE = 'Erro ao sincronizar com o servidor';

const openOnes = (): GateFilter => ({ statuses: ['OPENED'], unit: null });

/** The unread notifications about the gate's work in the page's condominium, those pushed later too. */
export function gateNotifications(): Signal<readonly Notification[]> {
  const { allNotifications } = inject(PushNotificationService);
  const here = inject(Here);
  return computed(() =>
    allNotifications().filter(each => each.isFor('gate') && each.isFromCondo(here.condoId)),
  );
}

/** A list of the gate's occurrences, with its filter and its cards' marks. Create it as a field, and show it in a `gate-list`. */
export class GateFeed {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  readonly forStaff: boolean;
  readonly filter = form(signal(openOnes()));
  readonly list: PagedList<GateOccurrence, GateFilter>;
  readonly marks: UnreadMarks;
  /** What a list that turns out complete may mark read: nothing that was pushed after it was asked for. */
  private doubtful: readonly Notification[] = [];

  constructor({ forStaff, query, notifications, readsMissing = () => true }: Settings) {
    this.forStaff = forStaff;
    this.marks = new UnreadMarks(notifications);
    this.list = new PagedList({
      size: forStaff ? 10 : 5,
      endsAtOnce: true,
      filter: () => this.filter().value(),
      load: async (page, filter) => {
        if (!page.$page) this.doubtful = readsMissing(filter) ? notifications() : [];
        const wanted = query(filter);
        if (!wanted) return [];
        const paged = { ...wanted, ...page, $sort: '-createdAt' };
        const { items } = await this.occurrences.getOccurrences(this.here.condoId, paged);
        return items.filter(item => item.isGateType());
      },
      failed: forStaff
        ? this.tellStaff
        : tellMissingPage({ stale: { message: OUT_OF_DATE, duration: 3000 } }),
    });
    this.marks.follow(this.list, () => this.doubtful);
  }

  reset() {
    this.filter().reset(openOnes());
    void this.list.load();
  }

  /** The thread tells its number of comments whenever it changes. */
  showComments(occurrence: GateOccurrence) {
    this.marks.read(occurrence, 'COMMENT-NEW');
    return this.pages.openModal('CommentModalPage', {
      occurrence,
      countChanged: (commentsTotal: number) => this.list.change(occurrence, { commentsTotal }),
    });
  }

  /** The page that closes it; for a closed one, that shows how it was closed. */
  async showClosing(occurrence: GateOccurrence) {
    const page = occurrence.isDeliveryType() ? 'CloseDeliveryPage' : 'CloseGenericPage';
    await this.pages.openModal(page, { occurrence });
    await this.list.resume();
  }

  /** The staff hears of every failure; over rows, in the error's own words. */
  private readonly tellStaff = ({ message }: ApiError, missing: 'first' | 'next', hasRows: boolean) => {
    if (missing === 'next')
      void this.dialogs.toast(message || NOT_SYNCHRONISED, { duration: 2500, color: 'danger' });
    else void this.dialogs.toast((hasRows && message) || OUT_OF_DATE, { color: 'danger' });
  };
}
