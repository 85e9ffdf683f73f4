import { Directive, inject, input, Signal, TemplateRef } from '@angular/core';
import { LoadStatus } from './load-status';

/** What `list-frame` and `list-rows` need of a list: `PagedList` and `SearchedList` have it. */
export interface FramedList<T> {
  readonly status: LoadStatus;
  readonly items: Signal<readonly T[]>;
  readonly isEmpty: Signal<boolean>;
  readonly hasMore: Signal<boolean>;
  readonly isAtEnd: Signal<boolean>;
  /** The list starts at its end, and further pages are added at the top. */
  readonly upwards: boolean;
  /** The user has filtered the list. */
  readonly isNarrowed?: Signal<boolean>;
  /** Which page the latest load was for: after a failure, the error is shown where that page is missing. */
  readonly missing: 'first' | 'next';
  start(): void;
  load(): Promise<void>;
  loadMore(): Promise<void>;
  retry(): Promise<void>;
}

interface RowContext<T> {
  readonly $implicit: T;
}

/** The template of each row, inside a `list-frame` or `list-rows`: `<pet-card *row="let pet of list" [pet]="pet" />`. */
@Directive({ selector: 'ng-template[row]' })
export class Row<T extends { readonly _id: string }> {
  readonly rowOf = input.required<FramedList<T>>();
  readonly template = inject<TemplateRef<RowContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T extends { readonly _id: string }>(
    _row: Row<T>,
    context: unknown,
  ): context is RowContext<T> {
    return !!context;
  }
}
