/*
 * Edits a list of day rows in place, inside a form that the parent owns. The template draws each
 * row with a checkbox and two time fields bound to the row's own fields. The button beside the
 * checkbox fills both times at once through `setHours`: the first row takes the full day, a later
 * one the hours of the row above. The rules about hours come from the schedule functions, so this
 * class keeps no state of its own.
 */
import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { copyOutline } from 'ionicons/icons';
import { formFields, uiComponents } from '../../components/page-imports';
import { dayLabel, type DayRow, FULL_DAY, type Hours, isFullDay, normalizeEndTime } from './schedule';

/** The days of the week on which visitors may come, each with its hours. */
@Component({
  selector: 'week-schedule',
  imports: [uiComponents, formFields],
  template: `
    @for (row of field(); track row; let index = $index) {
      @let day = row().value();
      <div class="day" role="group" [attr.aria-label]="dayLabel(day.day)">
        <div class="head">
          <check-field [label]="dayLabel(day.day)" [field]="row.checked" />
          @if (index > 0) {
            @let previousDay = field()[index - 1]().value();
            <icon-button
              label="Copiar dia anterior"
              [icon]="icons.copyOutline"
              [disabled]="!day.checked || !previousDay.checked"
              (click)="setHours(row, previousDay)"
            />
          } @else {
            <ion-button
              fill="clear"
              size="small"
              [disabled]="!day.checked || isFullDay(day)"
              (click)="setHours(row, FULL_DAY)"
            >
              Dia inteiro
            </ion-button>
          }
        </div>
        <div class="pair">
          <date-field kind="time" label="Início" [minutes]="minutes" [field]="row.startTime" />
          <date-field
            kind="time"
            label="Fim"
            [min]="day.startTime"
            [minutes]="minutes"
            [field]="row.endTime"
            (picked)="row.endTime().value.set(normalizeEndTime($event))"
          />
        </div>
      </div>
    }
  `,
  styles: `
    .day {
      --row-inset: 0px;
      --row-line: 0px;
      padding: 4px 16px 16px;
      border-bottom: 1px solid var(--line);
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: end;
      margin: 0 -8px 4px 0;
    }
    check-field {
      flex: 1 1 7rem;
    }
  `,
})
export class WeekSchedule {
  readonly field = input.required<FieldTree<DayRow[]>>();

  protected readonly icons = { copyOutline };
  /**
   * Steps of five, plus 59 so that 23:59, the end of a full day, can be picked.
   */
  protected readonly minutes = [0, 5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 59];
  /**
   * A template reaches only members of its class, so the imported constant and functions are
   * repeated here as fields.
   */
  protected readonly FULL_DAY = FULL_DAY;
  protected readonly dayLabel = dayLabel;
  protected readonly isFullDay = isFullDay;
  /**
   * Applied to a picked end time: 00:00 is stored as 23:59, while 12:00 stays as it is.
   */
  protected readonly normalizeEndTime = normalizeEndTime;

  /**
   * Copying from the row above passes a whole DayRow, but only its two times are taken. The target
   * keeps its own `day` and `checked`; spreading the source instead would turn Saturday into a
   * second Friday.
   */
  protected setHours(row: FieldTree<DayRow>, { startTime, endTime }: Hours) {
    row().value.update(day => ({ ...day, startTime, endTime }));
  }
}
