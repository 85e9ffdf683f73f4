import { Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { thisPage } from '../../navigation/this-page';

/** Ionic names them in English, whatever the locale. */
const WHEELS: Readonly<Record<string, string>> = {
  'Select a day': 'Dia',
  'Select a month': 'Mês',
  'Select a year': 'Ano',
  'Select an hour': 'Hora',
  'Select a minute': 'Minuto',
};

/** The wheels that a date field opens. Hands back the moment on them as "YYYY-MM-DDTHH:mm:ss", or "" when emptied. */
@Component({
  selector: 'date-picker',
  imports: [IonButton, IonButtons, IonDatetime],
  template: `
    <h1 class="unseen">{{ presentation() === 'time' ? 'Horário' : 'Data' }}</h1>
    <!-- Ionic's own wheels for a moment have neither month nor year: each day must be turned past. -->
    @let isMoment = presentation() === 'date-time';
    <div>
      @if (isMoment) {
        <ion-datetime
          #day
          preferWheel
          locale="pt-BR"
          presentation="date"
          [value]="value()"
          [min]="min()"
          [max]="max()"
        />
      }
      <ion-datetime
        #wheels
        preferWheel
        locale="pt-BR"
        [presentation]="isMoment ? 'time' : presentation()"
        [value]="value()"
        [min]="isMoment ? undefined : min()"
        [max]="isMoment ? undefined : max()"
        [hourValues]="hours()"
        [minuteValues]="minutes()"
      >
        <ion-buttons slot="buttons">
          <ion-button (click)="page.close()">{{ no() }}</ion-button>
          @if (clearable()) {
            <ion-button (click)="page.close('')">Limpar</ion-button>
          }
          <ion-button strong (click)="take()">Selecionar</ion-button>
        </ion-buttons>
      </ion-datetime>
    </div>
  `,
  styles: `
    ion-datetime {
      --background: #fff;
      min-width: min(350px, 100vw - 32px);
      --wheel-fade-background-rgb: 255, 255, 255;
      --wheel-highlight-background: var(--ground);
    }
    ion-buttons {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
    }
    /* On a phone on its side, day and time stand beside each other. */
    @media (max-height: 480px) {
      div {
        display: flex;
      }
      ion-datetime {
        min-width: min(350px, 42vw);
      }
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
  readonly no = input.required<string>();

  readonly page = thisPage<string>();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly wheels = viewChild.required<IonDatetime>('wheels');
  private readonly day = viewChild<IonDatetime>('day');

  ionViewDidEnter() {
    for (const wheels of this.element.querySelectorAll('ion-datetime')) {
      for (const wheel of wheels.shadowRoot!.querySelectorAll('ion-picker-column')) {
        wheel.setAttribute('aria-label', WHEELS[wheel.getAttribute('aria-label')!]);
      }
    }
  }

  protected async take() {
    const shown = await shownOn(this.wheels());
    const day = this.day();
    await this.page.close(day ? (await shownOn(day)).slice(0, 10) + shown.slice(10) : shown);
  }
}

async function shownOn(wheels: IonDatetime) {
  await wheels.confirm();
  return String(wheels.value);
}
