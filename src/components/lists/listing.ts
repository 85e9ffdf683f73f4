import { computed, contentChild, Directive, input } from '@angular/core';
import { Row } from './row.directive';
import { FAILED, LOADING } from './state-row';

/** What a page says about its list, to `list-frame` or to `list-rows`. In each text, lines after the first are quieter. */
@Directive()
export class Listing {
  /** Rows on one white surface; cards or whatever brings its own edge; tiles. */
  readonly layout = input<'rows' | 'stack' | 'grid'>('rows');
  readonly empty = input('Nada por aqui ainda.');
  /** Drawing shown while there is nothing, from ionicons/icons. */
  readonly icon = input<string>();
  readonly error = input(FAILED);
  /** Without words, grey placeholders stand for the rows. */
  readonly loading = input(LOADING);
  /** How many of them. */
  readonly placeholders = input(4);
  /** While the next page is on its way. */
  readonly more = input('Carregando mais...');
  /** The words of a button that fetches the next page; without one it comes on reaching the end. */
  readonly moreButton = input('');
  /** Under the last of several pages. */
  readonly ending = input('');
  /** For a component that hands its own `*row` on. */
  readonly row = input<Row<{ readonly _id: string }>>();

  private readonly ownRow = contentChild(Row, { descendants: false });
  readonly drawn = computed(() => this.row() ?? this.ownRow()!);
  readonly list = computed(() => this.drawn().rowOf());
}

export const listing = {
  directive: Listing,
  inputs: [
    'layout',
    'empty',
    'icon',
    'error',
    'loading',
    'placeholders',
    'more',
    'moreButton',
    'ending',
    'row',
  ],
};
