import { Component, contentChild, input } from '@angular/core';
import { search } from 'ionicons/icons';
import { Row } from '../lists/row.directive';
import { listPage } from '../page-imports';
import { OccurrenceFeed } from './occurrence-feed';

/**
 * A whole page that lists occurrences: its title, the filter panel and the cards. Fields marked `filter` are added to
 * the panel.
 *
 *     <occurrence-list heading="Avisos" empty="Não existe nenhum aviso criado" [feed]="feed">
 *       <select-field filter label="Status" [options]="states" [field]="feed.filter.status" />
 *       <occurrence-card *row="let notice of feed.list" [occurrence]="notice" />
 *     </occurrence-list>
 */
@Component({
  selector: 'occurrence-list',
  imports: [listPage],
  templateUrl: './occurrence-list.html',
  host: { class: 'ion-page' },
})
export class OccurrenceList {
  readonly heading = input.required<string>();
  readonly feed = input.required<OccurrenceFeed>();
  /** Shown with the `empty` message; from ionicons/icons. */
  readonly icon = input<string>();
  readonly empty = input.required<string>();
  /** The text under the last card. */
  readonly ending = input.required<string>();

  protected readonly row = contentChild.required(Row);
  protected readonly icons = { search };
}
