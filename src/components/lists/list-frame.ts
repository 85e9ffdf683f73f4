import { Component, contentChild, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { ListRows } from './list-rows';
import { Row } from './row.directive';

/**
 * The content of a page that shows a paged list: pull to refresh, the rows, the next page on reaching the end.
 * What the page puts inside beside its `*row` stands above the rows.
 */
@Component({
  selector: 'list-frame',
  imports: [IonContent, IonInfiniteScroll, IonRefresher, IonRefresherContent, ListRows],
  template: `
    @let list = row().rowOf();
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="finish($event, list.load())">
        <ion-refresher-content />
      </ion-refresher>
      <ng-content />
      <list-rows [row]="row()" [empty]="empty()" [icon]="icon()" [error]="error()" />
      <ion-infinite-scroll
        threshold="400px"
        [disabled]="!list.hasMore() || list.status.isError()"
        (ionInfinite)="finish($event, list.more())"
      />
    </ion-content>
  `,
  styles: ':host { display: contents }',
})
export class ListFrame {
  readonly empty = input('Nada por aqui ainda.');
  /** Drawing shown while there is nothing, from ionicons/icons. */
  readonly icon = input<string>();
  readonly error = input('Não foi possível carregar os dados.');

  protected readonly row = contentChild.required(Row);
  private readonly content = viewChild.required(IonContent);

  scrollToTop() {
    return this.content().scrollToTop(300);
  }

  protected async finish(
    { target }: { target: { complete(): Promise<void> | void } },
    loading: Promise<void>,
  ) {
    await loading;
    await target.complete();
  }
}
