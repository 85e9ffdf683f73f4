/*
 * Shows one `ion-datetime`, or two when day and time are both wanted, and closes its modal with
 * the result. `confirm` has the pickers commit what their wheels show, reads their values through
 * `selectedOn` and, if there are two, joins the day of one with the time of the other. Closing
 * without a value means no choice, which differs from closing with "", the request to empty the
 * field. Once the modal has entered, the wheels' English labels are replaced.
 */
import { Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { thisPage } from '../../navigation/this-page';

/** The names of the picker's columns for screen readers. Ionic has them only in English, whatever the locale. */
const COLUMN_LABELS: Readonly<Record<string, string>> = {
  'Select a day': 'Dia',
  'Select a month': 'Mês',
  'Select a year': 'Ano',
  'Select an hour': 'Hora',
  'Select a minute': 'Minuto',
};

/** The modal that a `date-field` opens. It returns the selected date and time as "YYYY-MM-DDTHH:mm:ss", or "" for "Limpar". */
@Component({
  selector: 'date-picker',
  imports: [IonButton, IonButtons, IonDatetime],
  template: `
    <h1 class="visually-hidden">{{ presentation() === 'time' ? 'Horário' : 'Data' }}</h1>
    <!-- For date and time together, Ionic has no columns for month and year, only a long one of days: use two pickers. -->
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
        #picker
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
          <ion-button strong (click)="confirm()">Selecionar</ion-button>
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
    /* In landscape, show date and time side by side. */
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
  /**
   * For a `date-time` the bounds go to the day picker alone, so they don't limit the time.
   */
  readonly min = input<string>();
  readonly max = input<string>();
  readonly hours = input<readonly number[]>();
  readonly minutes = input<readonly number[]>();
  readonly clearable = input(false);
  readonly no = input.required<string>();

  readonly page = thisPage<string>();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  /**
   * The sole picker, or the one for the time if the presentation is `date-time`. It also holds the
   * buttons.
   */
  private readonly picker = viewChild.required<IonDatetime>('picker');
  /** The second picker, for the day of a `date-time`. */
  private readonly dayPicker = viewChild<IonDatetime>('day');

  /**
   * The columns are in the shadow root of `ion-datetime`, where a template binding can't reach
   * them. A label that isn't in the table, such as one already translated, stays as it is.
   */
  ionViewDidEnter() {
    for (const picker of this.element.querySelectorAll('ion-datetime')) {
      for (const column of picker.shadowRoot!.querySelectorAll('ion-picker-column')) {
        const label = COLUMN_LABELS[column.getAttribute('aria-label')!];
        if (label) column.setAttribute('aria-label', label);
      }
    }
  }

  protected async confirm() {
    const selected = await selectedOn(this.picker());
    const dayPicker = this.dayPicker();
    // The whole string goes back, and `DateField` cuts out its part: "2000-01-01T09:30:00" becomes
    // "09:30" for a time.
    if (!dayPicker) return this.page.close(selected);
    const day = await selectedOn(dayPicker);
    // With "2024-05-17T09:00:00" from the day picker and "2024-01-02T14:30:00" from the time
    // picker, this gives "2024-05-17T14:30:00".
    return this.page.close(day.slice(0, 10) + selected.slice(10));
  }
}

async function selectedOn(picker: IonDatetime) {
  // Having its own buttons, the picker puts the wheels' position into `value` on `confirm()`, so
  // reading `value` earlier would give the old selection.
  await picker.confirm();
  return String(picker.value);
}
