import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, computed, contentChild, input, linkedSignal } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Group, grouped } from './groups';
import { Row } from './row.directive';
import { StateRow } from './state-row';

const GROUP_SIZE = 10;

interface Item {
  readonly _id: string;
}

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
    @for (group of groups(); track group.key) {
      <div class="group" [class.whole]="group.items.length >= GROUP_SIZE">
        @for (item of group.items; track item._id) {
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
      contain-intrinsic-size: auto 960px;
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
  protected readonly groups = linkedSignal<readonly Item[], Group<Item>[]>({
    source: () => this.list().items(),
    computation: (items, before) => grouped(items, GROUP_SIZE, before?.value),
  });
  protected readonly GROUP_SIZE = GROUP_SIZE;
  protected readonly placeholders = [1, 2, 3, 4, 5];

  constructor() {
    afterNextRender(() => this.list().start());
  }
}
