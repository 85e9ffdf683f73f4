import { Component, contentChild, input, viewChild } from '@angular/core';
import { chevronBack, chevronForward, search } from 'ionicons/icons';
import { DateField } from '../forms/date-field';
import { TextField } from '../forms/text-field';
import { ListFrame } from '../lists/list-frame';
import { Row } from '../lists/row.directive';
import { pageFrame } from '../page-frame';
import { OccurrenceFeed } from './occurrence-feed';

/**
 * A page that lists occurrences: its title, the filter behind the magnifying glass, and the cards.
 *
 *     <occurrence-list heading="Avisos" empty="Não existe nenhum aviso criado" [feed]="feed">
 *       <select-field filter label="Status" [options]="states" [field]="feed.filter.status" />
 *       <occurrence-card *row="let notice; of: feed.list" [occurrence]="notice" />
 *     </occurrence-list>
 */
@Component({
  selector: 'occurrence-list',
  imports: [pageFrame, DateField, ListFrame, TextField],
  templateUrl: './occurrence-list.html',
  styleUrl: './occurrence-list.css',
  host: { class: 'ion-page' },
})
export class OccurrenceList {
  readonly heading = input.required<string>();
  readonly feed = input.required<OccurrenceFeed>();
  readonly empty = input.required<string>();
  readonly end = input.required<string>();

  protected readonly row = contentChild.required(Row);
  private readonly frame = viewChild.required(ListFrame);
  protected readonly icons = { chevronBack, chevronForward, search };
  protected readonly days = [
    { key: 'start', label: 'Data inicial' },
    { key: 'end', label: 'Data final' },
  ] as const;

  protected async showFilterToTop() {
    const { isFilterOpen } = this.feed();
    if (!isFilterOpen()) await this.frame().scrollToTop();
    isFilterOpen.update(open => !open);
  }
}
