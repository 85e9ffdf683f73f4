import { Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** Buttons below a list's `day-stepper`: to the previous month, to today and to the next month. */
@Component({
  selector: 'month-jumps',
  imports: [IonButton],
  template: `
    <ion-button size="small" fill="clear" (click)="step.emit(-1)">Mês anterior</ion-button>
    <ion-button size="small" fill="clear" (click)="today.emit()">Hoje</ion-button>
    <ion-button size="small" fill="clear" (click)="step.emit(1)">Próximo mês</ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      margin: -8px;
    }
    :host ion-button.button {
      --padding-start: 8px;
      --padding-end: 8px;
      margin: 0;
    }
  `,
})
export class MonthJumps {
  readonly step = output<-1 | 1>();
  readonly today = output();
}
