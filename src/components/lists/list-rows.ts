import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, computed, contentChild, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Row } from './row.directive';
import { StateRow } from './state-row';

const GROUP_SIZE = 50;

/** The rows of a paged list with whatever stands in their place: placeholders, nothing, a failure, the next page's spinner. */
@Component({
  selector: 'list-rows',
  imports: [NgTemplateOutlet, IonSkeletonText, IonSpinner, StateRow],
  template: `
    @let shown = list();
    @if (shown.status.isDownloading()) {
      <div class="waiting" role="status" [attr.aria-label]="loading()">
        @for (place of placeholders; track place) {
          <ion-skeleton-text animated />
        }
      </div>
    }
    @if (shown.upwards) {
      <ng-container [ngTemplateOutlet]="further" />
    }
    @for (group of groups(); track $index) {
      <div class="group" [class.whole]="!shown.upwards && group.length === GROUP_SIZE">
        @for (item of group; track item._id) {
          <ng-container *ngTemplateOutlet="drawn().template; context: { $implicit: item }" />
        }
      </div>
    }
    @if (shown.isEmpty()) {
      <state-row [text]="empty()" [icon]="icon()" />
    }
    @if (end() && shown.isAtEnd()) {
      <state-row [text]="end()" />
    }
    @if (!shown.upwards) {
      <ng-container [ngTemplateOutlet]="further" />
    }
    <ng-template #further>
      @if (shown.status.isInfiniting()) {
        <ion-spinner class="next" [attr.aria-label]="more()" />
      }
      @if (shown.status.isError()) {
        <state-row [text]="error()" [retry]="true" (again)="shown.retry()" />
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .group {
      display: contents;
    }
    /* What is far from the screen costs nothing. Watching each row by itself would cost more than it saves. */
    .whole {
      display: block;
      content-visibility: auto;
      contain-intrinsic-size: auto 4800px;
    }
    .waiting {
      padding: 8px 16px;
    }
    ion-skeleton-text {
      height: var(--row-height, 72px);
      margin-bottom: 12px;
      border-radius: 8px;
    }
    .next {
      display: block;
      margin: 16px auto;
    }
  `,
})
export class ListRows {
  readonly empty = input('Nada por aqui ainda.');
  readonly icon = input<string>();
  readonly error = input('Não foi possível carregar os dados.');
  /** What a screen reader says meanwhile. */
  readonly loading = input('Carregando...');
  /** The same for the next page. */
  readonly more = input('Carregando mais...');
  /** Under the last of several pages. */
  readonly end = input('');

  /** Given by a frame around it; otherwise the `*row` inside it. */
  readonly row = input<Row<{ readonly _id: string }>>();
  private readonly ownRow = contentChild(Row);
  protected readonly drawn = computed(() => this.row() ?? this.ownRow()!);
  protected readonly list = computed(() => this.drawn().rowOf());
  protected readonly groups = computed(() => {
    const { items, upwards } = this.list();
    // Rows that come in above would move through all groups.
    if (upwards) return [items()];
    return Array.from({ length: Math.ceil(items().length / GROUP_SIZE) }, (_, group) =>
      items().slice(group * GROUP_SIZE, (group + 1) * GROUP_SIZE),
    );
  });
  protected readonly GROUP_SIZE = GROUP_SIZE;
  protected readonly placeholders = [1, 2, 3, 4, 5];

  constructor() {
    afterNextRender(() => this.list().start());
  }
}
