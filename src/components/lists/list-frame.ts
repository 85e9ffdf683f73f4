import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, input, output, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { caretDown } from 'ionicons/icons';
import { Seen } from '../seen.directive';
import { ListRows } from './list-rows';
import { Row } from './row.directive';

/**
 * The content of a page that shows a paged list: pull to refresh, the rows, the next page on reaching the end.
 * What the page puts inside beside its `*row` stands above the rows. A list that grows upwards is shown from its end,
 * and keeps its place when older rows come in above.
 */
@Component({
  selector: 'list-frame',
  imports: [NgTemplateOutlet, IonContent, IonProgressBar, IonRefresher, IonRefresherContent, ListRows, Seen],
  template: `
    @let list = drawn().rowOf();
    <ion-content [scrollEvents]="true" [class.upwards]="list.upwards">
      <!-- With the usual greatest pull, a finger that lingers there would refresh time and again. -->
      <ion-refresher
        slot="fixed"
        [pullFactor]="0.5"
        [pullMax]="1000"
        [disabled]="!startIsSeen()"
        (ionRefresh)="refresh($event)"
      >
        <ion-refresher-content
          pullingText="Arraste para atualizar"
          refreshingSpinner="circles"
          [pullingIcon]="icons.caretDown"
        />
      </ion-refresher>
      @if (list.status.isRefreshing() && !pulled()) {
        <ion-progress-bar slot="fixed" type="indeterminate" aria-label="Atualizando" />
      }
      <div>
        <!-- Scrolled to its very start, a list may still be a fraction of a pixel off. -->
        <div within="4px" (seen)="startIsSeen.set($event)"></div>
        @if (list.upwards) {
          <ng-container [ngTemplateOutlet]="next" />
        }
        <ng-content />
        <list-rows
          [row]="drawn()"
          [empty]="empty()"
          [icon]="icon()"
          [error]="error()"
          [loading]="loading()"
          [end]="end()"
        />
        @if (!list.upwards) {
          <ng-container [ngTemplateOutlet]="next" />
        }
      </div>
      <ng-template #next>
        <!-- Drawn anew after each page, it tells at once whether one more is needed to fill the screen. -->
        @if (list.hasMore() && list.status.isSuccess()) {
          <div within="400px" (seen)="$event && list.more()"></div>
        }
      </ng-template>
    </ion-content>
  `,
  styleUrl: './list-frame.css',
})
export class ListFrame {
  readonly empty = input('Nada por aqui ainda.');
  /** Drawing shown while there is nothing, from ionicons/icons. */
  readonly icon = input<string>();
  readonly error = input('Não foi possível carregar os dados.');
  readonly loading = input('Carregando...');
  readonly end = input('');

  /** The person has pulled to refresh; the list loads by itself. */
  readonly pull = output();

  /** Given by a frame around it; otherwise the `*row` inside it. */
  readonly row = input<Row<{ readonly _id: string }>>();
  private readonly ownRow = contentChild(Row);
  protected readonly drawn = computed(() => this.row() ?? this.ownRow()!);
  private readonly content = viewChild.required(IonContent);
  protected readonly icons = { caretDown };
  protected readonly startIsSeen = signal(false);
  protected readonly pulled = signal(false);

  scrollToTop() {
    return this.content().scrollToTop(300);
  }

  /** Where a list that grows upwards has its newest rows. */
  scrollToBottom() {
    return this.content().scrollToBottom(300);
  }

  protected async refresh({ target }: { target: { complete(): Promise<void> | void } }) {
    const list = this.drawn().rowOf();
    this.pulled.set(true);
    this.pull.emit();
    await list.load();
    this.pulled.set(false);
    await target.complete();
    if (list.upwards && list.status.isSuccess()) await this.scrollToBottom();
  }
}
