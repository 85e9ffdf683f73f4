import { computed, signal } from '@angular/core';
import { Changes, PagedList } from './paged-list';
import type { FramedList } from './row.directive';

const FIRST_ROWS = 30;
const MORE_ROWS = 20;

interface Settings<T> {
  /** What the person has chosen for the service to answer; `load` reads it for itself. */
  readonly filter?: () => unknown;
  readonly load: () => Promise<{ readonly items: readonly T[] }>;
  readonly timeoutMs?: number;
  /** The test by which a typed text finds its records. */
  readonly matches?: (text: string) => (record: T) => boolean;
  /** Which records are rows while nothing is searched; all unless told. */
  readonly shows?: (record: T) => boolean;
  /** How many rows are drawn at once before any search; the others follow as the person scrolls. */
  readonly firstRows?: number;
}

/** A list that comes whole in one reply and is searched on the device. Create it as a field of the page. */
export class SearchedList<T extends { readonly _id: string }> implements FramedList<T> {
  private readonly whole: PagedList<T, unknown>;
  /** Every record, whatever is searched. */
  readonly all = computed(() => this.whole.items());
  /** What the rows answer: `<search-field [text]="list.searchTerm()" (searched)="list.search($event)" />`. */
  readonly searchTerm = signal('');

  /** What has been saved here stays on show until the next search, whether it answers the text or not. */
  private readonly saved = signal<readonly string[]>([]);
  private readonly found = computed(() => {
    const { matches, shows } = this.settings;
    const holds = this.searchTerm() ? matches?.(this.searchTerm()) : shows;
    if (!holds) return this.all();
    return this.all().filter(record => holds(record) || this.saved().includes(record._id));
  });
  private readonly rows = signal(FIRST_ROWS);

  readonly items = computed(() => this.found().slice(0, this.rows()));
  readonly isEmpty = computed(() => this.status.isSuccess() && !this.found().length);
  readonly hasMore = computed(() => this.rows() < this.found().length);
  readonly isAtEnd = computed(() => false);
  readonly upwards = false;
  readonly missing = 'first';

  constructor(private readonly settings: Settings<T>) {
    const { filter, timeoutMs, load, firstRows = FIRST_ROWS } = settings;
    this.whole = new PagedList({
      size: Infinity,
      filter,
      timeoutMs,
      load: async () => (await load()).items,
    });
    this.rows.set(firstRows);
  }

  get status() {
    return this.whole.status;
  }

  get isNarrowed() {
    return this.whole.isNarrowed;
  }

  readonly start = () => this.whole.start();
  readonly enter = () => this.whole.enter();
  readonly load = () => this.whole.load();
  readonly retry = this.load;
  readonly loadMore = async () => this.rows.update(rows => rows + MORE_ROWS);
  readonly replace = (record: T) => this.whole.replace(record);
  readonly change = (record: T, changes: Changes<T>) => this.whole.change(record, changes);
  readonly remove = (record: T) => this.whole.remove(record);

  restart(pause?: number) {
    this.rows.set(FIRST_ROWS);
    return this.whole.restart(pause);
  }

  /** A new record stands first unless told, a changed one where it was. */
  add(record: T, atEnd = false) {
    this.saved.update(ids => [...ids, record._id]);
    this.whole.add(record, atEnd);
  }

  async resume(saved?: T, atEnd?: boolean): Promise<void> {
    if (saved) this.add(saved, atEnd);
    else await this.whole.resume();
  }

  search(text: string) {
    this.searchTerm.set(text);
    this.saved.set([]);
    this.rows.set(FIRST_ROWS);
  }
}
