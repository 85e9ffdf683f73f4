import { computed, signal } from '@angular/core';
import { ApiError } from '../../models/api-error';
import { changed, idOf } from '../../models/read';
import { knownErrors } from '../../services/http/known-errors';
import { LatestLoad } from './latest-load';
import { LoadStatus } from './load-status';

export interface PageQuery {
  readonly $page: number;
  readonly $limit: number;
}

interface Listed<T> {
  readonly items: readonly T[];
  /** All that match, where the service says so. */
  readonly count?: number | null;
  /** They came all at once, however many a page holds. */
  readonly isWhole?: boolean;
}

export type Changes<T> = Partial<T> | ((now: T) => Partial<T>);

interface Settings<T, Filter> {
  readonly size: number;
  /** What the person has typed or chosen; read at the first page and kept for all further ones. */
  readonly filter?: () => Filter;
  readonly load: (page: PageQuery, filter: Filter) => Promise<readonly T[] | Listed<T>>;
  readonly timeoutMs?: number;
  readonly retries?: number;
  /** As in a conversation: the list starts at its end, and further pages go on top. `load` gives each page oldest first. */
  readonly upwards?: boolean;
  /** The words under its end show also when one page was all. */
  readonly endsAtOnce?: boolean;
  /** Keeps all pages in an order of the screen's own, where the service pages by another. It may read signals. */
  readonly order?: (one: T, other: T) => number;
  /** Called when a load fails, for screens that tell it in an alert or toast too. */
  readonly failed?: (error: ApiError, missing: 'first' | 'next', hasRows: boolean) => void;
}

/** A list that the service pages. Create it as a field of the page; the frame around it starts the first load. */
export class PagedList<T extends { readonly _id: string }, Filter = void> {
  readonly status = new LoadStatus();
  private readonly listed = signal<readonly T[]>([]);
  readonly items = computed<readonly T[]>(() => {
    const { order } = this.settings;
    return order ? this.listed().toSorted(order) : this.listed();
  });
  /** How many there are in all, where the service says so. */
  readonly total = signal<number | null>(null);
  private readonly answered = signal<Filter | undefined>(undefined);
  /** The filter that the rows on show answer; none before the first page has come. */
  readonly filter = this.answered.asReadonly();
  /** Somebody has narrowed the rows on show: they answer neither the filter that the list began with nor an empty one. */
  readonly isNarrowed = computed(() => {
    const filter = this.answered();
    return Object.values(filter ?? {}).some(Boolean) && JSON.stringify(filter) !== this.firstFilter;
  });
  private readonly ended = signal(false);
  readonly hasMore = computed(() => !this.ended() && this.listed().length > 0);
  readonly isEmpty = computed(() => this.status.isSuccess() && this.listed().length === 0);
  /** No more to come, after several pages. */
  readonly isAtEnd = computed(
    () =>
      this.status.isSuccess() &&
      this.ended() &&
      this.listed().length > (this.settings.endsAtOnce ? 0 : this.settings.size),
  );

  private readonly loads;
  private readonly known = knownErrors();
  /** What has been changed here since the first page was asked for, and, as nothing, what has been removed. */
  private readonly touched = new Map<string, T | undefined>();
  private firstFilter?: string;
  private started = false;
  private entered = false;
  /** What the last load was for. */
  missing: 'first' | 'next' = 'first';

  constructor(private readonly settings: Settings<T, Filter>) {
    // Somebody is reading: the rows stay meanwhile, and so does the filter that they answer.
    this.loads = new LatestLoad({ ...settings, reload: () => this.fetchAnew(this.filter() as Filter) });
  }

  get upwards() {
    return !!this.settings.upwards;
  }

  /**
   * The first page again, with the filter as it stands now. The rows on show stay until it is here, unless something was
   * written since they came that the page has not told the list: then they may no longer be so, and go at once.
   */
  load(): Promise<void> {
    this.started = true;
    if (this.loads.isOutdated()) this.clear();
    const filter = this.settings.filter?.() as Filter;
    this.firstFilter ??= JSON.stringify(filter) ?? '';
    return this.fetchAnew(filter);
  }

  /** The next page; nothing while another one is on its way. */
  async loadMore(): Promise<void> {
    if (!this.hasMore() || this.isLoading()) return;
    this.missing = 'next';
    this.status.setAsInfiniting();
    // What was removed or changed here may have left the service's list, and the records after it have moved up.
    const unmoved = this.listed().filter(({ _id }) => !this.touched.has(_id));
    await this.fetch(Math.floor(unmoved.length / this.settings.size), this.filter() as Filter);
  }

  /** After a failure: the first page or the next one, whichever is missing. */
  retry(): Promise<void> {
    return this.missing === 'next' ? this.loadMore() : this.load();
  }

  /** Loads unless that has been done or is under way. */
  start() {
    if (!this.started) void this.load();
  }

  /** For pages that load again each time they are shown: `ionViewWillEnter() { this.list.enter(); }`. */
  enter() {
    // The frame has been drawn before the page is entered for the first time.
    if (this.entered) void this.load();
    else this.start();
    this.entered = true;
  }

  /** Empties the list and drops what is on its way. */
  clear() {
    this.loads.stop();
    this.listed.set([]);
    this.total.set(null);
    this.ended.set(true);
    this.status.setAsSuccess();
  }

  /** For other rows altogether, such as another month's: those on show go at once. Taps within the pause make one load. */
  async restart(pause = 0): Promise<void> {
    this.clear();
    this.status.setAsDownloading();
    if (await this.loads.run(() => new Promise(end => setTimeout(end, pause)))) await this.load();
  }

  /** Puts a record where the newest ones are, or in the place of its older self. */
  add(item: T, atEnd = this.upwards) {
    this.touch(item._id, item);
    if (this.listed().some(({ _id }) => _id === item._id)) this.replace(item);
    else {
      this.listed.update(items => (atEnd ? [...items, item] : [item, ...items]));
      this.count(1);
    }
  }

  /**
   * A form or another page has closed, and the list is on show again. The record that was handed back is shown. Without one
   * the list loads if anything was written all the same, as by a save whose answer came too late, or if it had failed.
   */
  async resume(saved?: T, atEnd?: boolean): Promise<void> {
    if (saved) this.add(saved, atEnd);
    else if (this.status.isDownloading()) return;
    else if (this.loads.isOutdated()) await this.load();
    else if (this.status.isError()) await this.retry();
  }

  replace(item: T) {
    this.touch(item._id, item);
    this.listed.update(items => items.map(old => (old._id === item._id ? item : old)));
  }

  /** Changes the record as it is listed now: a reload may have brought a newer copy since the tap. */
  change<Kind extends T>({ _id }: Kind, changes: Changes<NoInfer<Kind>>) {
    const now = this.listed().find((item): item is Kind => item._id === _id);
    if (now) this.replace(changed(now, typeof changes === 'function' ? changes(now) : changes));
  }

  remove(item: { readonly _id: string }) {
    this.touch(item._id);
    const left = this.listed().filter(({ _id }) => _id !== item._id);
    if (left.length === this.listed().length) return;
    this.listed.set(left);
    this.count(-1);
    // Nobody can scroll to the end of an empty list.
    if (!left.length && !this.ended() && this.status.isSuccess())
      void this.fetchAnew(this.filter() as Filter);
  }

  /** The page tells the state after a write; the reply of a load that is under way may be older. */
  private touch(id: string, now?: T) {
    this.touched.set(id, now);
    this.loads.markAsUpToDate();
  }

  private isLoading() {
    return this.status.isDownloading() || this.status.isRefreshing() || this.status.isInfiniting();
  }

  private count(change: number) {
    this.total.update(total => (total === null ? null : total + change));
  }

  private fetchAnew(filter: Filter) {
    this.missing = 'first';
    if (this.listed().length) this.status.setAsRefreshing();
    else this.status.setAsDownloading();
    return this.fetch(0, filter, new Set(this.listed().map(idOf)));
  }

  /** A first page takes the place of the `old` records. */
  private async fetch($page: number, filter: Filter, old?: ReadonlySet<string>): Promise<void> {
    const { size: $limit, load, failed } = this.settings;
    try {
      const reply = await this.loads.run(() => {
        if (old) this.touched.clear();
        return load({ $page, $limit }, filter);
      });
      if (!reply) return;
      const {
        items,
        count = null,
        isWhole,
      }: Listed<T> = 'items' in reply.value ? reply.value : { items: reply.value };
      // Read again: records may have come, gone or changed while the page was on its way.
      const kept = this.listed().filter(({ _id }) => !old?.has(_id));
      const known = new Set(kept.map(idOf));
      const fresh = items
        .filter(({ _id }) => !known.has(_id) && known.add(_id))
        .flatMap(item => (this.touched.has(item._id) ? (this.touched.get(item._id) ?? []) : item));
      const full = !isWhole && (count === null ? items.length >= $limit : ($page + 1) * $limit < count);
      if (full && !fresh.length) return await this.fetch($page + 1, filter, old);
      this.answered.set(filter);
      this.listed.set(this.upwards ? [...fresh, ...kept] : [...kept, ...fresh]);
      this.total.set(count);
      this.ended.set(!full);
      if (old) this.loads.markAsUpToDate();
      this.status.setAsSuccess();
    } catch (caught) {
      const error = this.known(caught);
      if (old && this.loads.isOutdated()) this.listed.set([]);
      this.status.setAsError();
      failed?.(error, this.missing, this.listed().length > 0);
    }
  }
}
