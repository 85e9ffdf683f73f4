import { computed, contentChild, Directive, input } from '@angular/core';
import { Row } from './row.directive';
import { FAILED, LOADING } from './state-row';

/** The inputs that `list-frame` and `list-rows` share. In each text, the lines after a line break are shown smaller. */
@Directive()
export class ListOptions {
  /** `rows` share one white surface; `stack` is for cards, which have their own; `grid` is for tiles. */
  readonly layout = input<'rows' | 'stack' | 'grid'>('rows');
  /** The text of an empty list. */
  readonly empty = input('Nada por aqui ainda.');
  /** The icon of an empty list, from ionicons/icons. */
  readonly icon = input<string>();
  readonly error = input(FAILED);
  /** The text of the first load. With an empty one, grey placeholders are shown in place of the rows. */
  readonly loading = input(LOADING);
  /** The number of placeholders. */
  readonly placeholders = input(4);
  /** The text while the next page is loading. */
  readonly more = input('Carregando mais...');
  /** The label of a button that loads the next page. By default the page is loaded when the user scrolls to the end. */
  readonly moreButton = input('');
  /** The text under the last of several pages. */
  readonly ending = input('');
  /** The row template, for a component that receives it from its parent. Usually it is the `*row` inside the element. */
  readonly row = input<Row<{ readonly _id: string }>>();

  private readonly ownRow = contentChild(Row, { descendants: false });
  readonly activeRow = computed(() => this.row() ?? this.ownRow()!);
  readonly list = computed(() => this.activeRow().rowOf());
}

/** For the `hostDirectives` of `list-frame` and `list-rows`. */
export const listOptionsDirective = {
  directive: ListOptions,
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
