import { booleanAttribute, Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { type Day, movePeriod, type Period } from '../../util/days';
import { DayStepper } from '../lists/day-stepper';
import { DateField } from './date-field';

/** A first and a last day. One that is moved past the other takes it along. */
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
  /** Each day stands between two arrows. */
  readonly stepped = input(false, { transform: booleanAttribute });
  /** Which end the person has moved; the period is in order by then. */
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
