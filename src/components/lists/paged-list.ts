import { computed, signal } from '@angular/core';
import { ApiError } from '../../models/api-error';
import { idOf, withChanges } from '../../models/read';
import { knownErrors } from '../../services/http/known-errors';
import { withTimeout } from '../../services/http/timeout';
import { dayOf } from '../../util/days';
import { LatestLoad } from './latest-load';
import { LoadStatus } from './load-status';

export interface PageQuery {
  readonly $page: number;
  readonly $limit: number;
  /** Asks for this record alone. */
  readonly _id?: string;
}

interface PageReply<T> {
  readonly items: readonly T[];
  /** How many records match in all, if the service says so. */
  readonly count?: number | null;
  /** The service ignored the page size and sent all records at once. */
  readonly isWhole?: boolean;
}

/** The changed members of a record, or a function that derives them from the record as it is now. */
export type Changes<T> = Partial<T> | ((now: T) => Partial<T>);

interface Settings<T, Filter> {
  /** Records per page. */
  readonly size: number;
  /** What the user has typed or selected. It is read when the first page is loaded, and used for all further pages. */
  readonly filter?: () => Filter;
  readonly load: (page: PageQuery, filter: Filter) => Promise<readonly T[] | PageReply<T>>;
  readonly timeoutMs?: number;
  readonly retries?: number;
  /** For a conversation: the list starts at its end, and further pages are added at the top. `load` returns each page oldest first. */
  readonly upwards?: boolean;
  /** Show the text at the end of the list (`ending`) even if there was only one page. */
  readonly alwaysShowsEnding?: boolean;
  /** Sorts the loaded records, if the service pages them in another order. It may read signals. */
  readonly order?: (one: T, other: T) => number;
  /** Called when a load fails, for pages that also show an alert or toast. */
  readonly failed?: (error: ApiError, missing: 'first' | 'next', hasRows: boolean) => void;
}

/** For comparing filters. One that ends today is still the same after midnight, although its last day has moved on. */
const describe = (filter: unknown) => (JSON.stringify(filter) ?? '').replaceAll(dayOf(), 'today');

/** Stands for a removed record among the `localChanges`. */
const REMOVED = null;

/**
 * A list that the service sends page by page. Create it as a field of the page component; the frame that shows it starts
 * the first load.
 */
export class PagedList<T extends { readonly _id: string }, Filter = void> {
  readonly status = new LoadStatus();
  private readonly records = signal<readonly T[]>([]);
  readonly items = computed<readonly T[]>(() => {
    const { order } = this.settings;
    return order ? this.records().toSorted(order) : this.records();
  });
  /** How many records there are in all; null if the service doesn't say. */
  readonly total = signal<number | null>(null);
  private readonly loadedFilter = signal<Filter | undefined>(undefined);
  /** The filter that the listed records match; `undefined` until the first page has come. */
  readonly filter = this.loadedFilter.asReadonly();
  /** The user has filtered the list: its filter is neither empty nor the one that the list started with. */
  readonly isNarrowed = computed(() => {
    const filter = this.filter();
    return Object.values(filter ?? {}).some(Boolean) && describe(filter) !== this.initialFilter;
  });
  private readonly hasLastPage = signal(false);
  readonly hasMore = computed(() => !this.hasLastPage() && this.records().length > 0);
  readonly isEmpty = computed(() => this.status.isSuccess() && this.records().length === 0);
  /** The last of several pages is listed. */
  readonly isAtEnd = computed(() => {
    const { alwaysShowsEnding, size } = this.settings;
    return (
      this.status.isSuccess() && this.hasLastPage() && this.records().length > (alwaysShowsEnding ? 0 : size)
    );
  });

  private readonly loads;
  private readonly known = knownErrors();
  /**
   * The records that the page has added, changed or removed since the first page was requested. A reply that is still on
   * its way may be older than these changes.
   */
  private readonly localChanges = new Map<string, T | typeof REMOVED>();
  /** The filter of the latest load, also while it is still loading or after it has failed. */
  private requestedFilter?: Filter;
  private initialFilter?: string;
  /** How many pages are listed. */
  private pageCount = 1;
  private hasStarted = false;
  private hasEntered = false;
  /** Which page the latest load was for, and so which one is missing if it failed. */
  missing: 'first' | 'next' = 'first';

  constructor(private readonly settings: Settings<T, Filter>) {
    this.loads = new LatestLoad({ ...settings, reload: () => this.reload() });
  }

  get upwards() {
    return !!this.settings.upwards;
  }

  /**
   * Loads the first page with the current filter. The old rows stay visible meanwhile, except when something was written
   * since they were loaded and the page has not passed the result to this list: then they may be wrong, and are removed.
   */
  load(): Promise<void> {
    return this.update(1);
  }

  /** Loads the next page, unless a load is already running. */
  async loadMore(): Promise<void> {
    if (!this.hasMore() || this.isLoading()) return;
    this.missing = 'next';
    this.status.setAsInfiniting();
    // A record that was removed or changed here may be gone from the service's list. The records after it have moved up
    // then, some of them into a page that is listed already, so that page is requested again.
    const unchanged = this.records().filter(({ _id }) => !this.localChanges.has(_id));
    const page = Math.floor(unchanged.length / this.settings.size);
    await this.fetch(page, this.filter() as Filter);
  }

  /** Repeats the load that has failed. */
  retry(): Promise<void> {
    return this.missing === 'next' ? this.loadMore() : this.load();
  }

  /** Loads the list if nothing has loaded it yet. */
  start() {
    if (!this.hasStarted) void this.load();
  }

  /** For a page that reloads its list each time it is shown: `ionViewWillEnter() { this.list.enter(); }`. */
  enter() {
    // On the first visit the frame has already started the load.
    if (this.hasEntered) void this.update();
    else this.start();
    this.hasEntered = true;
  }

  /** Empties the list and cancels its load. */
  clear() {
    this.loads.stop();
    this.records.set([]);
    this.pageCount = 1;
    this.total.set(null);
    this.hasLastPage.set(true);
    this.status.setAsSuccess();
  }

  /**
   * Removes all rows and loads the list again, for example when another month was selected. Calls that follow each other
   * within `debounceMs` cause only one load.
   */
  async restart(debounceMs = 0): Promise<void> {
    this.clear();
    this.readFilter();
    this.status.setAsDownloading();
    // Another call during the pause cancels it.
    const pause = await this.loads.run(() => new Promise(resolve => setTimeout(resolve, debounceMs)));
    if (pause) await this.load();
  }

  /**
   * Adds a new record where the newest ones are. If it is already listed, it is replaced there. If the service hasn't told its
   * identifier, the list is loaded again instead.
   */
  add(item: T, atEnd = this.upwards) {
    if (!item._id) return void this.load();
    if (this.records().some(({ _id }) => _id === item._id)) return this.replace(item);
    this.keepLocalChange(item._id, item);
    this.records.update(items => (atEnd ? [...items, item] : [item, ...items]));
    this.changeTotal(1);
  }

  /**
   * Updates the list after a form or another page was closed. A `saved` record is shown at once. Without one, the list is
   * loaded again if anything was written all the same (a save may get its reply too late), or if the last load had failed.
   */
  async resume(saved?: T, atEnd?: boolean): Promise<void> {
    if (saved) this.add(saved, atEnd);
    else if (this.status.isDownloading()) return;
    else if (this.loads.isOutdated()) await this.update();
    else if (this.status.isError()) await this.retry();
  }

  replace(item: T) {
    this.keepLocalChange(item._id, item);
    this.records.update(items => items.map(old => (old._id === item._id ? item : old)));
  }

  /** Changes some members of a record. The others are those listed now, which may be newer than the `record` passed. */
  change<Kind extends T>({ _id }: Kind, changes: Changes<NoInfer<Kind>>) {
    const now = this.records().find((item): item is Kind => item._id === _id);
    if (now) this.replace(withChanges(now, typeof changes === 'function' ? changes(now) : changes));
  }

  /**
   * Loads one record again after an action on it. The others stay, and so does the place that the user has scrolled to. A
   * record that doesn't match the filter any more is removed. Until the reply comes, and if it fails, the row stays as it is:
   * show what is known of the new state first, by `change` or `replace`.
   */
  async refresh({ _id }: T): Promise<void> {
    this.loads.markAsUpToDate();
    const load = async () => this.settings.load({ $page: 0, $limit: 1, _id }, this.filter() as Filter);
    const reply = await withTimeout(load).catch(() => undefined);
    if (!reply) return;
    const [now] = 'items' in reply ? reply.items : reply;
    if (now) this.replace(now);
    else this.remove({ _id });
  }

  remove({ _id }: { readonly _id: string }) {
    this.keepLocalChange(_id, REMOVED);
    const remaining = this.records().filter(item => item._id !== _id);
    if (remaining.length === this.records().length) return;
    this.records.set(remaining);
    this.changeTotal(-1);
    // The user can't scroll to the end of an empty list, so load the next records here.
    if (!remaining.length && !this.hasLastPage() && this.status.isSuccess()) void this.reload();
  }

  /**
   * Does the same as `load` for all pages that are listed, so that the user keeps the place: when the list is shown again, or
   * after an action on one row.
   */
  update(pageCount?: number): Promise<void> {
    if (this.loads.mayBeWrong()) this.clear();
    this.readFilter();
    return this.reload(pageCount);
  }

  private readFilter() {
    this.hasStarted = true;
    this.requestedFilter = this.settings.filter?.();
    this.initialFilter ??= describe(this.requestedFilter);
  }

  private keepLocalChange(id: string, item: T | typeof REMOVED) {
    this.localChanges.set(id, item);
    this.loads.markAsUpToDate();
  }

  private isLoading() {
    return this.status.isDownloading() || this.status.isRefreshing() || this.status.isInfiniting();
  }

  private changeTotal(difference: number) {
    this.total.update(total => (total === null ? null : total + difference));
  }

  /** Loads the listed pages again with the filter of the latest load, not with what the user may be typing now. */
  private reload(pageCount = this.pageCount): Promise<void> {
    this.missing = 'first';
    if (this.records().length) this.status.setAsRefreshing();
    else this.status.setAsDownloading();
    return this.fetch(0, this.requestedFilter as Filter, new Set(this.records().map(idOf)), pageCount);
  }

  /**
   * Loads a page, or the first `pageCount` pages in one request. These take the place of the records in `replaced`; a further
   * page is added to the list.
   */
  private async fetch(
    $page: number,
    filter: Filter,
    replaced?: ReadonlySet<string>,
    pageCount = 1,
  ): Promise<void> {
    const { size, load, failed } = this.settings;
    const $limit = pageCount * size;
    try {
      const reply = await this.loads.run(() => {
        if (replaced) this.localChanges.clear();
        return load({ $page, $limit }, filter);
      });
      // A newer load has replaced this one, or the page was closed.
      if (!reply) return;

      const {
        items,
        count = null,
        isWhole,
      }: PageReply<T> = 'items' in reply.value ? reply.value : { items: reply.value };
      const isFull = count === null ? items.length >= $limit : ($page + 1) * $limit < count;
      // The service may limit what it sends at once. The next page then tells whether more records follow.
      const expected = Math.min($limit, replaced?.size ?? 0, count ?? Infinity);
      const mayBeCut = pageCount > 1 && items.length < expected;
      const hasNextPage = (isFull || mayBeCut) && !isWhole;
      // Not the records listed when the load began: some may have been added or removed meanwhile.
      const kept = this.records().filter(({ _id }) => !replaced?.has(_id));
      const added = this.newRecords(items, kept);
      if (hasNextPage && !added.length) {
        // If records of a first page were removed here meanwhile, those after them have moved up into it.
        const wereRemoved = items.some(({ _id }) => this.localChanges.get(_id) === REMOVED);
        if (replaced && wereRemoved) return await this.fetch($page, filter, replaced, pageCount);
        return await this.fetch($page + 1, filter, replaced);
      }

      this.pageCount = $page + pageCount;
      this.loadedFilter.set(filter);
      this.records.set(this.upwards ? [...added, ...kept] : [...kept, ...added]);
      this.total.set(count);
      this.hasLastPage.set(!hasNextPage);
      if (replaced) this.loads.markAsUpToDate();
      this.status.setAsSuccess();
      if (mayBeCut) await this.loadMore();
    } catch (caught) {
      const error = this.known(caught);
      if (replaced && this.loads.mayBeWrong()) this.records.set([]);
      this.status.setAsError();
      failed?.(error, this.missing, this.records().length > 0);
    }
  }

  /** The records of a reply that are not listed yet, each once, with the changes made here since it was requested. */
  private newRecords(items: readonly T[], listed: readonly T[]): T[] {
    const seen = new Set(listed.map(idOf));
    const added: T[] = [];
    for (const item of items) {
      if (seen.has(item._id)) continue;
      seen.add(item._id);
      const localChange = this.localChanges.get(item._id);
      if (localChange !== REMOVED) added.push(localChange ?? item);
    }
    return added;
  }
}
