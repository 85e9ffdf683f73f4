import { Component, computed, contentChild, input, output, viewChild } from '@angular/core';
import { ListFrame } from '../../components/frames/list-frame';
import { Row } from '../../components/lists/row.directive';
import { LOADING } from '../../components/lists/state-row';
import { listPage } from '../../components/page-imports';
import { PickedUnit } from '../../components/units/picked-unit';
import { Occurrence } from '../../models/occurrence';
import { GateFeed } from './gate-feed';

/** A page that lists the gate's occurrences: its bar, its filter and its states. The page brings the words and the card. */
@Component({
  selector: 'gate-list',
  imports: [listPage, PickedUnit],
  template: `
    @let shown = feed();
    <list-frame
      layout="stack"
      [heading]="heading()"
      [row]="row()"
      [icon]="icon()"
      [empty]="empty()"
      [error]="error()"
      [ending]="isLong() ? ending() : ''"
      [loading]="words().loading"
      [more]="words().more"
      [pullable]="!panel.open()"
      (pull)="pull.emit()"
    >
      <ng-content select="[end]" ngProjectAs="[end]" />
      <filter-panel
        #panel
        yes="Filtrar"
        [no]="words().reset"
        (applied)="shown.list.load()"
        (cleared)="shown.reset()"
      >
        <checkboxes-field
          label="Filtro"
          columnWidth="7rem"
          [options]="states"
          [field]="shown.filter.statuses"
        />
        @if (shown.forStaff) {
          <picked-unit label="Residência:" placeholder="Todas" [field]="shown.filter.unit" />
        }
      </filter-panel>
      <ng-content />
      @if (!shown.list.status.isDownloading() && !shown.list.status.isError()) {
        <ng-content select="add-button" ngProjectAs="add-button" />
      }
    </list-frame>
  `,
  host: { class: 'ion-page' },
})
export class GateList {
  readonly feed = input.required<GateFeed>();
  readonly heading = input.required<string>();
  /** Drawing shown while there is nothing, from ionicons/icons. */
  readonly icon = input<string>();
  readonly empty = input.required<string>();
  readonly error = input.required<string>();
  readonly ending = input.required<string>();
  readonly pull = output();

  private readonly frame = viewChild.required(ListFrame);
  protected readonly row = contentChild.required(Row);
  protected readonly states = (['OPENED', 'CLOSED'] as const).map(value => ({
    value,
    text: Occurrence.STATUS_lABEL[value],
  }));
  protected readonly words = computed(() => (this.feed().forStaff ? STAFF : RESIDENTS));
  protected readonly isLong = computed(() => this.feed().list.items().length > this.words().endingAfter);

  /** For a form to call when it has saved. */
  readonly showNewest = () => {
    void this.frame().scrollToTop();
    void this.feed().list.load();
  };
}

const STAFF = {
  loading: 'Carregando dados...\nPor favor aguarde.',
  more: 'Carregando mais ocorrências...',
  reset: 'Limpar',
  endingAfter: 8,
};
const RESIDENTS = { loading: LOADING, more: 'Carregando mais...', reset: 'Resetar', endingAfter: 5 };
