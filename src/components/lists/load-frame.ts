import { Component, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Loaded } from './loaded';
import { StateRow } from './state-row';

/** Shows its content once it is there, else a spinner or the failure with its retry button. */
@Component({
  selector: 'load-frame',
  imports: [IonSpinner, StateRow],
  template: `
    @let shown = of();
    @if (shown.value() !== undefined) {
      <ng-content />
    } @else if (shown.status.isDownloading()) {
      <ion-spinner aria-label="Carregando..." />
    }
    @if (shown.status.isError()) {
      <state-row [text]="error()" [retry]="true" (again)="shown.load()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    ion-spinner {
      display: block;
      margin: 48px auto;
    }
  `,
})
export class LoadFrame {
  readonly of = input.required<Loaded<unknown>>();
  readonly error = input('Não foi possível carregar os dados.');
}
