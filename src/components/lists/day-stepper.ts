import { booleanAttribute, Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { dayjs, formatDate } from '../../text/dates';
import { DateField } from '../forms/date-field';
import { IconButton } from '../icon-button';

/** A day ("YYYY-MM-DD") between two arrows that move it by one. From an empty field they start at today. */
@Component({
  selector: 'day-stepper',
  imports: [DateField, IconButton],
  template: `
    <icon-button [label]="label() + ': um dia antes'" [icon]="icons.chevronBack" (click)="move(-1)" />
    <date-field [label]="label()" [min]="min()" [max]="max()" [field]="field()" />
    <icon-button [label]="label() + ': um dia depois'" [icon]="icons.chevronForward" (click)="move(1)" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      margin-inline: -12px;
    }
    date-field {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class DayStepper {
  readonly field = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  /** What the wheels offer. */
  readonly min = input<string>();
  readonly max = input<string>();
  /** The arrows stop there too. */
  readonly bounded = input(false, { transform: booleanAttribute });

  protected readonly icons = { chevronBack, chevronForward };

  protected move(days: number) {
    const { value } = this.field()();
    const day = formatDate(dayjs(value() || undefined).add(days, 'day'), 'YYYY-MM-DD');
    const isOutside = day < (this.min() ?? day) || day > (this.max() ?? day);
    if (!this.bounded() || !isOutside) value.set(day);
  }
}
