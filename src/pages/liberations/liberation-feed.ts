/*
 * Loads gate liberations page by page and connects the list with its unread marks. The page
 * supplies the filter and the error handler. For each load, getData adds the fixed conditions and
 * converts the dates of the rows to whole days. The services are injected on construction, which
 * therefore needs an injection context.
 */
import { inject, Signal } from '@angular/core';
import { PagedList } from '../../components/lists/paged-list';
import { tellMissingPage } from '../../components/lists/tell-missing-page';
import { UnreadMarks } from '../../components/lists/unread-marks';
import { ApiError } from '../../models/api-error';
import { Notification } from '../../models/notification';
import { GateOccurrence } from '../../models/occurrence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import type { Query } from '../../services/http/query';
import { OccurrenceService } from '../../services/occurrence.service';
import { withWholeDays } from './liberation';

interface Settings {
  readonly size: number;
  /** The page's input. */
  readonly notifications: Signal<readonly Notification[]>;
  /** What the cards need, and the conditions of the filter. */
  readonly query: () => Query;
  /** Called when the first page could not be loaded. */
  readonly failed?: (error: ApiError, hasRows: boolean) => void;
}

/** A list of liberations, newest first, with their unread marks. Create it as a field of the page. */
export class LiberationFeed {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly pages = inject(PageNavigator);

  readonly marks: UnreadMarks;
  readonly list: PagedList<GateOccurrence, Query>;

  constructor({ size, notifications, query, failed }: Settings) {
    const tellMissing = tellMissingPage();
    this.marks = new UnreadMarks(notifications);
    this.list = new PagedList({
      size,
      filter: query,
      // The paging values are spread last, so they win over values of the same name in the filter.
      load: (page, filter) => this.getData({ ...filter, ...page }),
      // An error on the first page goes to the page's own handler, if it has one. Errors on other
      // pages go to tellMissing.
      failed: (error, missing, hasRows) =>
        missing === 'first' ? failed?.(error, hasRows) : tellMissing(error, missing, hasRows),
    });
    // This links the two objects, so both must exist before it.
    this.marks.follow(this.list);
  }

  showComments(occurrence: GateOccurrence) {
    // The new count is put into the row directly, without loading the list again.
    const countChanged = (commentsTotal: number) => this.list.change(occurrence, { commentsTotal });
    return this.pages.openModal('CommentModalPage', { occurrence, countChanged });
  }

  private async getData(query: Query) {
    // The sort order and the types follow the spread, so a filter can't replace them.
    const { items } = await this.occurrences.getOccurrences(this.here.condoId, {
      ...query,
      $sort: '-createdAt',
      type: 'GATE',
      subType: 'ACCESS',
    });
    // The dates are converted here, so a liberation handed from the list to the edit page has them
    // as that page expects.
    return items
      .filter(item => item.isGateType())
      .map(item => withWholeDays(item, this.here.condo().timeZone));
  }
}
