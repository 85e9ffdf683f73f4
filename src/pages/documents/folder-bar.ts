/*
 * Shows which folder is open and lets the user go up one level or change the order. The bar keeps
 * no state of its own: it reads the folder, the progress and the order from the `FileExplorer` it
 * is given, and taps call that same object, so it stays in step with the list. While the parent
 * folder loads, a spinner replaces the back button, so a second tap can't start `navigateUp`
 * again.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { arrowBack, homeOutline, swapVertical } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { Dialogs } from '../../navigation/dialogs';
import { FileSortMode, SORT_MODES } from './elements';
import type { FileExplorer } from './file-explorer';

/** The bar above the list: a button to the parent folder, the open folder's name, and the order. */
@Component({
  selector: 'folder-bar',
  imports: [IonSpinner, uiComponents],
  template: `
    @let folder = explorer().currentFolder();
    @if (explorer().isGoingUp()) {
      <ion-spinner name="crescent" aria-label="Abrindo a pasta anterior" />
    } @else if (folder) {
      <icon-button label="Pasta anterior" [icon]="icons.arrowBack" (click)="explorer().navigateUp()" />
    } @else {
      <ion-icon [icon]="icons.homeOutline" aria-hidden="true" />
    }
    <h2 data-may-be-cut>{{ folder?.name ?? 'Início' }}</h2>
    <ion-button fill="clear" [attr.aria-label]="'Ordenar: ' + mode().label" (click)="chooseOrder()">
      <ion-icon slot="start" [icon]="icons.swapVertical" aria-hidden="true" />
      {{ mode().label }}
    </ion-button>
  `,
  styles: `
    :host {
      position: sticky;
      top: 0;
      z-index: 1;
      display: grid;
      grid-template-columns: 44px minmax(0, 1fr) auto;
      align-items: center;
      margin: -12px 0 -8px;
      background: var(--ground);
    }
    :host > :first-child {
      justify-self: center;
      font-size: 22px;
    }
    h2 {
      margin: 0 4px;
      overflow: hidden;
      font-size: var(--text-m);
      font-weight: 600;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class FolderBar {
  readonly explorer = input.required<FileExplorer>();

  private readonly dialogs = inject(Dialogs);

  /**
   * Before the user chooses an order, `sortMode` gives `NAME_ASC`, so the button reads "A-Z" from
   * the start.
   */
  protected readonly mode = computed(() => SORT_MODES[this.explorer().sortMode()]);
  protected readonly icons = { arrowBack, homeOutline, swapVertical };

  protected chooseOrder() {
    // The menu follows the order in which `SORT_MODES` declares its entries.
    const modes = Object.entries(SORT_MODES).map(([mode, { text }]) => ({
      text,
      // `Object.entries` types its keys as plain strings. The cast holds because they come from
      // `SORT_MODES` itself, whose keys define `FileSortMode`.
      callback: () => this.explorer().sort(mode as FileSortMode),
    }));
    return this.dialogs.showActions(modes, 'Ordenar por...');
  }
}
