import { Component, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { eyeOutline } from 'ionicons/icons';
import { withTimeout } from '../../services/http/timeout';

/**
 * The eye beside a personal value of which the service hides a part behind "*". It is there only while something is
 * hidden: `<unmask-button name="CPF" [value]="cpf" [unmask]="getIds" />`, where `getIds` fetches the value and shows it.
 */
@Component({
  selector: 'unmask-button',
  imports: [IonButton, IonIcon, IonSpinner],
  template: `
    @if (value().includes('*')) {
      <ion-button
        fill="clear"
        [attr.aria-label]="'Mostrar ' + name()"
        [disabled]="fetching()"
        (click)="fetch()"
      >
        @if (fetching()) {
          <ion-spinner slot="icon-only" />
        } @else {
          <ion-icon slot="icon-only" [icon]="icons.eyeOutline" aria-hidden="true" />
        }
      </ion-button>
    }
  `,
})
export class UnmaskButton {
  /** What the value is, for those who don't see it. */
  readonly name = input.required<string>();
  readonly value = input.required<string>();
  readonly unmask = input.required<() => Promise<unknown>>();

  protected readonly fetching = signal(false);
  protected readonly icons = { eyeOutline };

  protected async fetch() {
    this.fetching.set(true);
    // Without an answer the value stays hidden, and the eye is there for another try.
    await withTimeout(this.unmask()).catch(() => undefined);
    this.fetching.set(false);
  }
}
