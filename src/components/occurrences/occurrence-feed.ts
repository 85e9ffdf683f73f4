import { computed, effect, inject, Signal, signal, untracked } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Here } from '../../navigation/here';
import { containing, filesAt, personAt } from '../../services/queries';
import { PagedList } from '../lists/paged-list';
import { UnreadMarks } from '../lists/unread-marks';
import { Notification } from '../../models/notification';
import { Occurrence, OccurrenceType } from '../../models/occurrence';
import { changed } from '../../models/read';
import { Unit } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Query } from '../../services/http/query';
import { OccurrenceService } from '../../services/occurrence.service';
import { dayjs, formatDate } from '../../text/dates';

/** What the filter card holds; the days are "YYYY-MM-DD". */
interface Filter {
  readonly text: string;
  readonly start: string;
  readonly end: string;
  readonly status: string;
  readonly unit: { readonly chosen: Unit | null };
}

interface Settings {
  readonly type: OccurrenceType;
  /** The page's input. */
  readonly notifications: Signal<readonly Notification[]>;
  /** What the cards read beyond author, pictures and comments. */
  readonly populate?: readonly Query[];
  /** The condition that the page's own fields in the filter card add. */
  readonly narrow?: (filter: Filter) => Query | undefined;
}

/** The occurrences of one type in the page's condominium, newest first, with their filter and their unread marks. */
export class OccurrenceFeed {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly dialogs = inject(Dialogs);

  readonly marks: UnreadMarks;
  readonly list: PagedList<Occurrence, Filter | undefined>;
  readonly today = formatDate(new Date(), 'YYYY-MM-DD');
  readonly filter = form(signal(this.everything()));
  /** How often the list has been loaded anew. */
  readonly loads = signal(0);
  /** None until "Buscar" is tapped. */
  private readonly applied = signal<Filter | undefined>(undefined);

  /** The management: it moderates, and looks up who wrote something. */
  readonly isStaff = computed(() => this.here.user().isManager());

  constructor(private readonly settings: Settings) {
    this.marks = new UnreadMarks(settings.notifications);
    this.list = new PagedList({
      size: 5,
      filter: this.applied,
      load: async (page, filter) => {
        const { items } = await this.occurrences.getOccurrences(this.here.condoId, this.query(page, filter));
        if (!page.$page) this.loads.update(loads => loads + 1);
        return items;
      },
      failed: (_, missing) => {
        if (missing === 'next') void this.dialogs.toast('Erro', 2500);
        else if (this.list.items().length)
          void this.dialogs.toast('Erro ao sincronizar com o servidor', 4000);
      },
    });
    effect(() => {
      const { status, hasMore, items } = this.list;
      // What a filter merely hides hasn't been read.
      if (!status.isSuccess() || hasMore() || this.applied()) return;
      const listed = items();
      untracked(() => this.marks.readMissing(listed));
    });
  }

  search() {
    this.applied.set(this.filter().value());
    void this.list.load();
  }

  reset() {
    this.filter().reset(this.everything());
    this.applied.set(undefined);
    void this.list.load();
  }

  /** What a card's action has changed. A reload may have brought a newer copy of the record since the tap. */
  change<Kind extends Occurrence>({ _id }: Kind, changes: (now: Kind) => Partial<NoInfer<Kind>>) {
    const now = this.list.items().find((item): item is Kind => item._id === _id);
    if (now) this.list.replace(changed(now, changes(now)));
  }

  private everything(): Filter {
    const start = formatDate(dayjs().startOf('year'), 'YYYY-MM-DD');
    return { text: '', start, end: this.today, status: '', unit: { chosen: null } };
  }

  private query({ $page, $limit }: { $page: number; $limit: number }, filter?: Filter): Query {
    const { type, populate = [] } = this.settings;
    return {
      $populate: [filesAt('pictures'), '_comments', personAt('createdBy'), ...populate],
      $and: filter && this.conditions(filter),
      $limit,
      $sort: '-createdAt',
      $page,
      type,
    };
  }

  private conditions(filter: Filter): Query[] {
    const { text, start, end } = filter;

    const day = { $gte: dayjs(start).startOf('day').toDate(), $lte: dayjs(end).endOf('day').toDate() };
    return [
      { createdAt: day },
      text ? { $or: [{ title: containing(text) }, { description: containing(text) }] } : undefined,
      this.settings.narrow?.(filter),
    ].filter(condition => condition !== undefined);
  }
}
