import { Component, computed, contentChild, input, output, viewChild } from '@angular/core';
import { ListFrame } from '../../components/frames/list-frame';
import { Row } from '../../components/lists/row.directive';
import { LOADING } from '../../components/lists/state-row';
import { listPage } from '../../components/page-imports';
import { PickedUnit } from '../../components/units/picked-unit';
import { Occurrence } from '../../models/occurrence';
import { GateFeed } from './gate-feed';

/** The frame of a page that lists gate occurrences, with the filter. The page adds the texts and the card of a row. */
@Component({
  selector: 'gate-list',
  imports: [listPage, PickedUnit],
  template: `
    <list-frame
      layout="stack"
      [heading]="heading()"
      [row]="row()"
      [icon]="icon()"
      [empty]="empty()"
      [error]="error()"
      [ending]="showsEnding() ? ending() : ''"
      [loading]="texts().loading"
      [more]="texts().more"
      [pullable]="!panel.open()"
      (pull)="pull.emit()"
    >
      <ng-content select="[end]" ngProjectAs="[end]" />
      <filter-panel
        #panel
        yes="Filtrar"
        [no]="texts().reset"
        (applied)="feed().list.load()"
        (cleared)="feed().reset()"
      >
        <checkboxes-field
          label="Filtro"
          columnWidth="7rem"
          [options]="statusOptions"
          [field]="feed().filter.statuses"
        />
        @if (feed().forStaff) {
          <picked-unit label="Residência:" placeholder="Todas" [field]="feed().filter.unit" />
        }
      </filter-panel>
      <ng-content />
      @if (!feed().list.status.isDownloading() && !feed().list.status.isError()) {
        <ng-content select="add-button" ngProjectAs="add-button" />
      }
    </list-frame>
  `,
  host: { class: 'ion-page' },
})
export class GateList {
  readonly feed = input.required<GateFeed>();
  readonly heading = input.required<string>();
  /** The icon of the empty list, from ionicons/icons. */
  readonly icon = input<string>();
  readonly empty = input.required<string>();
  readonly error = input.required<string>();
  readonly ending = input.required<string>();
  readonly pull = output();

  private readonly frame = viewChild.required(ListFrame);
  protected readonly row = contentChild.required(Row);
  protected readonly statusOptions = (['OPENED', 'CLOSED'] as const).map(value => ({
    value,
    text: Occurrence.STATUS_lABEL[value],
  }));
  protected readonly texts = computed(() => (this.feed().forStaff ? STAFF_TEXTS : RESIDENT_TEXTS));
  protected readonly showsEnding = computed(() => this.feed().list.items().length > this.texts().endingAfter);

  /** To be called after a form has saved a new or changed occurrence. */
  readonly showNewest = () => {
    void this.frame().scrollToTop();
    void this.feed().list.load();
  };
}

const STAFF_TEXTS = {
  loading: 'Carregando dados...\nPor favor aguarde.',
  more: 'Carregando mais ocorrências...',
  reset: 'Limpar',
  endingAfter: 8,
};
const RESIDENT_TEXTS = { loading: LOADING, more: 'Carregando mais...', reset: 'Resetar', endingAfter: 5 };
