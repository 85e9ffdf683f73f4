import { Component, computed, linkedSignal, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Seen } from '../ui/seen.directive';
import { CameraError } from './camera-error';

/**
 * The screen on which a camera is watched: a spinner until its first picture, the error card once it has failed. The viewer
 * inside stands in `@if (frame.isOn())`, so it is gone, with its connections, while nobody can see it, and built anew for
 * each new try.
 */
@Component({
  selector: 'camera-frame',
  imports: [CameraError, IonSpinner, Seen],
  host: { '(document:visibilitychange)': 'isPutAway.set(document.hidden)' },
  template: `
    <div within="100%" (seen)="isOnShow.set($event)">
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
  protected readonly isOnShow = signal(false);
  protected readonly isPutAway = signal(document.hidden);
  private readonly isWatched = computed(() => this.isOnShow() && !this.isPutAway());

  /** Whoever comes back to a camera waits for a new picture: an old one would pass for live. */
  readonly status = linkedSignal<boolean, 'LOADING' | 'SUCCESS' | 'ERROR'>({
    source: this.isWatched,
    computation: () => 'LOADING',
  });
  readonly isOn = computed(() => this.isWatched() && this.status() !== 'ERROR');
}
