import { Component, computed, linkedSignal, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Seen } from '../ui/seen.directive';
import { CameraError } from './camera-error';

/**
 * The frame around a camera's viewer. It shows a spinner until the first picture, and an error message after a failure.
 *
 * Put the viewer inside `@if (frame.isOn())`. It is then destroyed, with its connections, while it is scrolled out of
 * sight or the app is in the background, and created again for each retry.
 */
@Component({
  selector: 'camera-frame',
  imports: [CameraError, IonSpinner, Seen],
  host: { '(document:visibilitychange)': 'isAppHidden.set(document.hidden)' },
  template: `
    <div within="100%" (seen)="isVisible.set($event)">
      @if (status() === 'ERROR') {
        <camera-error (again)="status.set('LOADING')" />
      } @else {
        <div class="screen">
          @if (status() === 'LOADING') {
            <ion-spinner aria-label="Carregando..." />
          }
          <div [class.dark]="status() === 'LOADING'"><ng-content /></div>
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .screen {
      display: grid;
      align-items: center;
      width: 100%;
      max-height: 80vh;
      aspect-ratio: 16 / 9;
      clip-path: inset(0 round var(--camera-radius, 0));
      background: #1c1c1c;
      color: #fff;
    }
    .screen > * {
      grid-area: 1 / 1;
      min-width: 0;
    }
    ion-spinner {
      --color: #fff;
      justify-self: center;
    }
    .dark {
      opacity: 0;
    }
  `,
})
export class CameraFrame {
  protected readonly document = document;
  protected readonly isVisible = signal(false);
  protected readonly isAppHidden = signal(document.hidden);
  private readonly isWatched = computed(() => this.isVisible() && !this.isAppHidden());

  /** Starts again at 'LOADING' when the user comes back: an old picture would look like a live one. */
  readonly status = linkedSignal<boolean, 'LOADING' | 'SUCCESS' | 'ERROR'>({
    source: this.isWatched,
    computation: () => 'LOADING',
  });
  readonly isOn = computed(() => this.isWatched() && this.status() !== 'ERROR');
}
