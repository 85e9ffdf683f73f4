import { booleanAttribute, Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { type Day, movePeriod, type Period } from '../../util/days';
import { DayStepper } from '../lists/day-stepper';
import { DateField } from './date-field';

/** Two date fields, for the first and the last day of a period. If one is set past the other, the other moves along. */
@Component({
  selector: 'period-field',
  imports: [DateField, DayStepper],
  template: `
    @for (end of ends; track end.key) {
      @let day = field()[end.key];
      @if (stepped()) {
        <day-stepper
          bounded
          [label]="end.label"
          [min]="min()"
          [max]="max()"
          [field]="day"
          (picked)="move(end.key, $event)"
        />
      } @else {
        <date-field
          [label]="end.label"
          [min]="min()"
          [max]="max()"
          [field]="day"
          (picked)="move(end.key, $event)"
        />
      }
    }
  `,
  host: { '[class]': 'stepped() ? "stack" : "pair"' },
})
export class PeriodField {
  readonly field = input.required<FieldTree<Period>>();
  readonly min = input<Day>();
  readonly max = input<Day>();
  /** Uses a `day-stepper` for each day. */
  readonly stepped = input(false, { transform: booleanAttribute });
  /** The user has changed one of the days, and the other was moved along if needed. */
  readonly moved = output<keyof Period>();

  protected readonly ends = [
    { key: 'startDate', label: 'Data inicial' },
    { key: 'endDate', label: 'Data final' },
  ] as const;

  protected move(end: keyof Period, day: Day) {
    this.field()().value.update(period => movePeriod(period, end, day));
    this.moved.emit(end);
  }
}
