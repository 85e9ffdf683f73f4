import { Component, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { eyeOutline } from 'ionicons/icons';
import { withTimeout } from '../../services/http/timeout';

/**
 * Reveals a personal value that the service has masked with "*". It is visible only while the value is masked.
 * `<unmask-button name="CPF" [value]="cpf" [unmask]="getIds" />`, where `getIds` fetches the whole value and shows it.
 */
@Component({
  selector: 'unmask-button',
  imports: [IonButton, IonIcon, IonSpinner],
  template: `
    @if (value().includes('*')) {
      <ion-button
        fill="clear"
        [attr.aria-label]="'Mostrar ' + name()"
        [disabled]="isLoading()"
        (click)="fetch()"
      >
        @if (isLoading()) {
          <ion-spinner slot="icon-only" />
        } @else {
          <ion-icon slot="icon-only" [icon]="icons.eyeOutline" aria-hidden="true" />
        }
      </ion-button>
    }
  `,
})
export class UnmaskButton {
  /** What the value is, for screen readers. */
  readonly name = input.required<string>();
  readonly value = input.required<string>();
  readonly unmask = input.required<() => Promise<unknown>>();

  protected readonly isLoading = signal(false);
  protected readonly icons = { eyeOutline };

  protected async fetch() {
    this.isLoading.set(true);
    // If it fails, the value stays masked, and the user can tap the button again.
    await withTimeout(this.unmask()).catch(() => undefined);
    this.isLoading.set(false);
  }
}
