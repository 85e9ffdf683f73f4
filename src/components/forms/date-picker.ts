import { Component, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { thisPage } from '../../navigation/this-page';

/** The wheels that a date field opens. Hands back the moment on them as "YYYY-MM-DDTHH:mm:ss", or "" when emptied. */
@Component({
  selector: 'date-picker',
  imports: [IonButton, IonButtons, IonDatetime],
  template: `
    <h1 class="unseen">{{ presentation() === 'time' ? 'Horário' : 'Data' }}</h1>
    <ion-datetime
      preferWheel
      locale="pt-BR"
      [presentation]="presentation()"
      [value]="value()"
      [min]="min()"
      [max]="max()"
      [hourValues]="hours()"
      [minuteValues]="minutes()"
    >
      <ion-buttons slot="buttons">
        <ion-button (click)="page.close()">Fechar</ion-button>
        @if (clearable()) {
          <ion-button (click)="page.close('')">Limpar</ion-button>
        }
        <ion-button strong (click)="take()">Selecionar</ion-button>
      </ion-buttons>
    </ion-datetime>
  `,
  styles: `
    ion-datetime {
      --background: #fff;
      --wheel-fade-background-rgb: 255, 255, 255;
      --wheel-highlight-background: var(--ground);
    }
    ion-buttons {
      display: flex;
      justify-content: flex-end;
    }
  `,
})
export class DatePicker {
  readonly presentation = input<'date' | 'date-time' | 'month-year' | 'time'>('date');
  readonly value = input<string>();
  readonly min = input<string>();
  readonly max = input<string>();
  readonly hours = input<readonly number[]>();
  readonly minutes = input<readonly number[]>();
  readonly clearable = input(false);

  readonly page = thisPage<string>();
  private readonly wheels = viewChild.required(IonDatetime);

  protected async take() {
    await this.wheels().confirm();
    await this.page.close(String(this.wheels().value));
  }
}
