/*
 * Ties Ionic's pull gesture to a load function from the parent, and shows a progress bar for
 * reloads that began elsewhere. `isPulled` links the two: it is set for as long as a pull's load
 * runs, so `busy` turning true meanwhile doesn't bring up a second indicator.
 */
import { Component, input, signal } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { caretDown } from 'ionicons/icons';

/** Pull to refresh, and a progress bar while the page reloads for another reason: `<pull-refresh over [load]="reload" />`. */
@Component({
  selector: 'pull-refresh',
  imports: [IonProgressBar, IonRefresher, IonRefresherContent],
  template: `
    <!-- With Ionic's default pullMax, a finger that stays at the maximum would refresh again and again. -->
    <ion-refresher
      slot="fixed"
      [pullFactor]="0.5"
      [pullMax]="1000"
      [disabled]="disabled()"
      (ionRefresh)="refresh($event)"
    >
      <ion-refresher-content
        pullingText="Arraste para atualizar"
        refreshingSpinner="circles"
        [pullingIcon]="caretDown"
      />
    </ion-refresher>
    @if (busy() && !isPulled()) {
      <ion-progress-bar over type="indeterminate" aria-label="Atualizando" />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PullRefresh {
  /**
   * The promise must resolve once the load has ended, also after a failure, because the refresher
   * stays open until then.
   */
  readonly load = input.required<() => Promise<unknown>>();
  /** The page is reloading. */
  readonly busy = input(false);
  readonly disabled = input(false);

  protected readonly caretDown = caretDown;
  protected readonly isPulled = signal(false);

  protected async refresh({ target }: { target: { complete(): Promise<void> | void } }) {
    this.isPulled.set(true);
    // The first call reads the input signal, the second starts the load.
    await this.load()();
    this.isPulled.set(false);
    await target.complete();
  }
}
