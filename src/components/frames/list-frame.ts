import {
  booleanAttribute,
  Component,
  contentChild,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { funnel, funnelOutline } from 'ionicons/icons';
import { Dialogs } from '../../navigation/dialogs';
import { FilterPanel } from '../lists/filter-panel';
import { ListRows } from '../lists/list-rows';
import { Listing, listing } from '../lists/listing';
import { SearchField } from '../lists/search-field';
import { Seen } from '../ui/seen.directive';
import { PageFrame } from './page-frame';
import { PullRefresh } from './pull-refresh';

/**
 * A page that is a list: pull to refresh, the rows, the next page on reaching the end. What the page puts inside beside
 * its `*row` stands above the rows, and a filter panel there gets its button in the bar. A list that grows upwards is
 * shown from its end, and keeps its place when older rows come in above. For its words, see `Listing`.
 *
 *     <list-frame heading="Pets" empty="Nenhum pet encontrado">
 *       <item-row *row="let pet of list" tappable [heading]="pet.name" (tap)="edit(pet)" />
 *     </list-frame>
 */
@Component({
  selector: 'list-frame',
  imports: [IonButton, IonIcon, ListRows, PageFrame, PullRefresh, Seen],
  hostDirectives: [listing],
  template: `
    @let list = listing.list();
    <page-frame [heading]="heading()" [class.upwards]="list.upwards">
      <ng-content select="[start]" ngProjectAs="[start]" />
      @if (filter(); as filter) {
        <div end class="filter">
          <ion-button
            fill="clear"
            aria-label="Filtros"
            [attr.aria-expanded]="filter.open()"
            (click)="filter.open.set(!filter.open())"
          >
            <ion-icon
              slot="icon-only"
              [icon]="filter.open() ? icons.funnel : icons.funnelOutline"
              aria-hidden="true"
            />
          </ion-button>
          @if (list.isNarrowed?.()) {
            <span role="img" aria-label="Filtro em uso"></span>
          }
        </div>
      }
      <ng-content select="[end]" ngProjectAs="[end]" />
      <ng-content select="[bar]" ngProjectAs="[bar]" />
      <ng-content select="add-button" ngProjectAs="add-button" />
      <ng-content select="[footer]" ngProjectAs="[footer]" />
      <pull-refresh
        over
        [load]="refresh"
        [busy]="list.status.isRefreshing()"
        [disabled]="!pullable() || !startIsSeen()"
      />
      <!-- Scrolled to its very start, a list may still be a fraction of a pixel off. -->
      <div class="start" within="4px" (seen)="startIsSeen.set($event)"></div>
      <ng-content />
      <list-rows [of]="listing"><ng-content select="[empty]" ngProjectAs="[empty]" /></list-rows>
    </page-frame>
  `,
  styleUrl: './list-frame.css',
  host: { class: 'ion-page' },
})
export class ListFrame {
  readonly heading = input<string>();
  readonly pullable = input(true, { transform: booleanAttribute });
  /** The toast when a pull has failed. */
  readonly pullFailure = input('');
  /** The person has pulled to refresh; the list loads by itself. */
  readonly pull = output();

  private readonly dialogs = inject(Dialogs);
  protected readonly listing = inject(Listing);
  protected readonly filter = contentChild(FilterPanel);
  private readonly search = contentChild(SearchField);
  private readonly frame = viewChild.required(PageFrame);
  protected readonly icons = { funnel, funnelOutline };
  protected readonly startIsSeen = signal(false);

  constructor() {
    // What a search finds is read from its first row.
    effect(cleanUp => {
      const watching = this.search()?.searched.subscribe(() => void this.scrollToTop());
      cleanUp(() => watching?.unsubscribe());
    });
    // Whoever has opened the filter, it stands over the first row.
    effect(() => {
      if (this.filter()?.open() && !untracked(this.listing.list).upwards) void this.scrollToTop();
    });
  }

  scrollToTop() {
    return this.frame().scrollToTop();
  }

  /** Where a list that grows upwards has its newest rows. */
  scrollToBottom() {
    return this.frame().scrollToBottom();
  }

  protected readonly refresh = async () => {
    const list = this.listing.list();
    this.pull.emit();
    await list.load();
    if (list.status.isError() && this.pullFailure())
      void this.dialogs.toast(this.pullFailure(), { duration: 3000, color: 'danger' });
    if (list.upwards && list.status.isSuccess()) void this.scrollToBottom();
  };
}
