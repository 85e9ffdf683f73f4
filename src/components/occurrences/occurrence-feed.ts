import { computed, inject, Signal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Notification } from '../../models/notification';
import { Occurrence, OccurrenceType } from '../../models/occurrence';
import { Unit } from '../../models/residence';
import { Here } from '../../navigation/here';
import { Query } from '../../services/http/query';
import { OccurrenceService } from '../../services/occurrence.service';
import { containing, filesAt, personAt } from '../../services/queries';
import { dayjs } from '../../util/dates';
import { dayOf, dayRange } from '../../util/days';
import { followToday } from '../lists/follow-today';
import { PagedList } from '../lists/paged-list';
import { tellMissingPage } from '../lists/tell-missing-page';
import { UnreadMarks } from '../lists/unread-marks';

/** The fields of the filter panel. `start` and `end` are days, "YYYY-MM-DD"; in an applied filter, an empty `end` means today. */
interface Filter {
  readonly text: string;
  readonly start: string;
  readonly end: string;
  readonly status: string;
  readonly unit: Unit | null;
}

interface Settings {
  readonly type: OccurrenceType;
  /** The page's input: the unread notifications that it was opened with. */
  readonly notifications: Signal<readonly Notification[]>;
  /** What to populate besides the author, pictures and comments. */
  readonly populate?: readonly Query[];
  /** Converts the fields that the page itself has added to the filter panel into a condition. */
  readonly narrow?: (filter: Filter) => Query | undefined;
}

/** The occurrences of one type, newest first, with their filter and unread marks. Create it as a field of the page. */
export class OccurrenceFeed {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);

  readonly marks: UnreadMarks;
  readonly list: PagedList<Occurrence, Filter | undefined>;
  readonly filter = form(signal(this.initialFilter()));
  readonly isFilterOpen = signal(false);
  /** How often the first page has been loaded. */
  readonly loads = signal(0);
  /** The filter of the last tap on "Buscar". */
  private readonly applied = signal<Filter | undefined>(undefined);

  /** Managers may moderate comments and open the details of an author. */
  readonly isManager = computed(() => this.here.user().isManager());

  constructor(private readonly settings: Settings) {
    this.marks = new UnreadMarks(settings.notifications);
    this.list = new PagedList({
      size: 5,
      filter: () => {
        followToday(this.filter.end);
        return this.applied();
      },
      load: async (page, filter) => {
        const { items } = await this.occurrences.getOccurrences(this.here.condoId, this.query(page, filter));
        if (!page.$page) this.loads.update(loads => loads + 1);
        return items;
      },
      failed: tellMissingPage({ stale: { message: 'Erro ao sincronizar com o servidor', duration: 4000 } }),
    });
    // Don't mark notifications read only because a filter hides their cards.
    this.marks.follow(this.list, () => (this.applied() ? [] : undefined));
  }

  get today() {
    return dayOf();
  }

  search() {
    const filter = this.filter().value();
    this.applied.set({ ...filter, end: this.filter.end().dirty() ? filter.end : '' });
    void this.list.load();
  }

  reset() {
    this.filter().reset(this.initialFilter());
    this.applied.set(undefined);
    void this.list.load();
  }

  /** What the filter panel shows before anything is changed: this year until today. */
  private initialFilter(): Filter {
    const start = dayOf(dayjs().startOf('year'));
    return { text: '', start, end: dayOf(), status: '', unit: null };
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
    return [
      { createdAt: dayRange({ startDate: start, endDate: end || dayOf() }) },
      text ? { $or: [{ title: containing(text) }, { description: containing(text) }] } : undefined,
      this.settings.narrow?.(filter),
    ].filter(condition => condition !== undefined);
  }
}
