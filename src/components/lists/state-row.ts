import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { refresh } from 'ionicons/icons';

/** Stands where content is missing: nothing there yet, or a failure with its retry button. What it holds stands below. */
@Component({
  selector: 'state-row',
  imports: [IonButton, IonIcon],
  template: `
    @if (icon(); as icon) {
      <ion-icon [icon]="icon" aria-hidden="true" />
    }
    <p>{{ text() }}</p>
    @if (retry()) {
      <ion-button fill="outline" size="small" (click)="again.emit()">
        <ion-icon slot="start" [icon]="icons.refresh" aria-hidden="true" />
        Tentar novamente
      </ion-button>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 8px;
      padding: 32px 24px;
      text-align: center;
      text-wrap: balance;
      color: var(--ion-color-medium-shade);
    }
    :host > ion-icon {
      font-size: 48px;
    }
    p {
      margin: 0;
    }
  `,
})
export class StateRow {
  readonly text = input.required<string>();
  /** Drawing from ionicons/icons. */
  readonly icon = input<string>();
  readonly retry = input(false);
  readonly again = output();

  protected readonly icons = { refresh };
}
