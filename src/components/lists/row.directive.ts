import { Directive, inject, input, Signal, TemplateRef } from '@angular/core';
import { LoadStatus } from './load-status';

/** What a frame needs of a list. */
export interface FramedList<T> {
  readonly status: LoadStatus;
  readonly items: Signal<readonly T[]>;
  readonly isEmpty: Signal<boolean>;
  readonly hasMore: Signal<boolean>;
  readonly isAtEnd: Signal<boolean>;
  readonly upwards: boolean;
  /** A filter that somebody has chosen is in force. */
  readonly isNarrowed?: Signal<boolean>;
  /** What the last load was for, and so, after a failure, where that is told. */
  readonly missing: 'first' | 'next';
  start(): void;
  load(): Promise<void>;
  loadMore(): Promise<void>;
  retry(): Promise<void>;
}

interface RowContext<T> {
  readonly $implicit: T;
}

/** `<pet-card *row="let pet of list" [pet]="pet" />`: how a frame draws each record of a list. */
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
