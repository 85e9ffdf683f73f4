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
import { ListOptions, listOptionsDirective } from '../lists/list-options';
import { ListRows } from '../lists/list-rows';
import { SearchField } from '../lists/search-field';
import { Seen } from '../ui/seen.directive';
import { PageFrame } from './page-frame';
import { PullRefresh } from './pull-refresh';

/**
 * A page that shows a list, with pull to refresh. The next page is loaded when the user scrolls to the end. Other content
 * is shown above the rows, and a `filter-panel` gets a button in the page's bar. A list with `upwards` opens at its end, and
 * keeps its scroll position when older rows are added above. For its texts and layout, see `ListOptions`.
 *
 *     <list-frame heading="Pets" empty="Nenhum pet encontrado">
 *       <item-row *row="let pet of list" tappable [heading]="pet.name" (tap)="edit(pet)" />
 *     </list-frame>
 */
@Component({
  selector: 'list-frame',
  imports: [IonButton, IonIcon, ListRows, PageFrame, PullRefresh, Seen],
  hostDirectives: [listOptionsDirective],
  template: `
    @let list = options.list();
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
        [disabled]="!pullable() || !isAtStart()"
      />
      <!-- At the top, the scroll position may still be off by a fraction of a pixel. -->
      <div class="start" within="4px" (seen)="isAtStart.set($event)"></div>
      <ng-content />
      <list-rows [of]="options"><ng-content select="[empty]" ngProjectAs="[empty]" /></list-rows>
    </page-frame>
  `,
  styleUrl: './list-frame.css',
  host: { class: 'ion-page' },
})
export class ListFrame {
  readonly heading = input<string>();
  readonly pullable = input(true, { transform: booleanAttribute });
  /** The text of a toast that is shown when a pull to refresh fails. */
  readonly pullFailure = input('');
  /** The user has pulled to refresh. The list itself is loaded by the frame. */
  readonly pull = output();

  private readonly dialogs = inject(Dialogs);
  protected readonly options = inject(ListOptions);
  protected readonly filter = contentChild(FilterPanel);
  private readonly search = contentChild(SearchField);
  private readonly frame = viewChild.required(PageFrame);
  protected readonly icons = { funnel, funnelOutline };
  protected readonly isAtStart = signal(false);

  constructor() {
    // Show the results of a search from the first one.
    effect(onCleanup => {
      const subscription = this.search()?.searched.subscribe(() => void this.scrollToTop());
      onCleanup(() => subscription?.unsubscribe());
    });
    // An opened filter is above the first row, so it may be out of sight.
    effect(() => {
      if (this.filter()?.open() && !untracked(this.options.list).upwards) void this.scrollToTop();
    });
  }

  scrollToTop() {
    return this.frame().scrollToTop();
  }

  /** To the newest rows of a list with `upwards`. */
  scrollToBottom() {
    return this.frame().scrollToBottom();
  }

  protected readonly refresh = async () => {
    const list = this.options.list();
    this.pull.emit();
    await list.load();
    if (list.status.isError() && this.pullFailure())
      void this.dialogs.toast(this.pullFailure(), { duration: 3000, color: 'danger' });
    if (list.upwards && list.status.isSuccess()) void this.scrollToBottom();
  };
}
