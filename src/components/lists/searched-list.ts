import { computed, signal } from '@angular/core';
import { Changes, PagedList } from './paged-list';
import type { FramedList } from './row.directive';

const FIRST_ROWS = 30;
const MORE_ROWS = 20;

interface Settings<T> {
  /** The filter that `load` sends to the service. Here it only tells whether the user has filtered the list (`isNarrowed`). */
  readonly filter?: () => unknown;
  readonly load: () => Promise<{ readonly items: readonly T[] }>;
  readonly timeoutMs?: number;
  /** Returns the test for the records that a search text finds. */
  readonly matches?: (text: string) => (record: T) => boolean;
  /** Which records are listed while there is no search text; all by default. */
  readonly shows?: (record: T) => boolean;
  /** How many rows are rendered before any search. The others are added as the user scrolls. */
  readonly firstRows?: number;
}

/** A list that the service sends in one reply, and that is searched on the device. Create it as a field of the page. */
export class SearchedList<T extends { readonly _id: string }> implements FramedList<T> {
  /** All records, as a list of one page. */
  private readonly source: PagedList<T, unknown>;
  /** All records, whatever the search text. */
  readonly all = computed(() => this.source.items());
  /** Set it by `search`: `<search-field [text]="list.searchTerm()" (searched)="list.search($event)" />`. */
  readonly searchTerm = signal('');

  /** The records saved since the last search. They are listed even if they don't match its text. */
  private readonly savedIds = signal<readonly string[]>([]);
  private readonly found = computed(() => {
    const { matches, shows } = this.settings;
    const isFound = this.searchTerm() ? matches?.(this.searchTerm()) : shows;
    if (!isFound) return this.all();
    return this.all().filter(record => isFound(record) || this.savedIds().includes(record._id));
  });
  private readonly rowCount = signal(FIRST_ROWS);

  readonly items = computed(() => this.found().slice(0, this.rowCount()));
  readonly isEmpty = computed(() => this.status.isSuccess() && !this.found().length);
  readonly hasMore = computed(() => this.rowCount() < this.found().length);
  readonly isAtEnd = computed(() => false);
  readonly upwards = false;
  readonly missing = 'first';

  constructor(private readonly settings: Settings<T>) {
    const { filter, timeoutMs, load, firstRows = FIRST_ROWS } = settings;
    this.source = new PagedList({
      size: Infinity,
      filter,
      timeoutMs,
      load: async () => (await load()).items,
    });
    this.rowCount.set(firstRows);
  }

  get status() {
    return this.source.status;
  }

  get isNarrowed() {
    return this.source.isNarrowed;
  }

  readonly start = () => this.source.start();
  readonly enter = () => this.source.enter();
  readonly load = () => this.source.load();
  readonly retry = this.load;
  readonly loadMore = async () => this.rowCount.update(count => count + MORE_ROWS);
  readonly replace = (record: T) => this.source.replace(record);
  readonly change = (record: T, changes: Changes<T>) => this.source.change(record, changes);
  readonly remove = (record: T) => this.source.remove(record);

  restart(debounceMs?: number) {
    this.rowCount.set(FIRST_ROWS);
    return this.source.restart(debounceMs);
  }

  /** Adds a new record at the start, or replaces it if it is listed already. */
  add(record: T, atEnd = false) {
    this.savedIds.update(ids => [...ids, record._id]);
    this.source.add(record, atEnd);
  }

  async resume(saved?: T, atEnd?: boolean): Promise<void> {
    if (saved) this.add(saved, atEnd);
    else await this.source.resume();
  }

  search(text: string) {
    this.searchTerm.set(text);
    this.savedIds.set([]);
    this.rowCount.set(FIRST_ROWS);
  }
}
