import { booleanAttribute, Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { addToDay } from '../../util/days';
import { DateField } from '../forms/date-field';
import { choose } from '../forms/option';
import { IconButton } from '../ui/icon-button';

/** A date field ("YYYY-MM-DD") between two arrows, to the day before and the day after. Without a date they are disabled. */
@Component({
  selector: 'day-stepper',
  imports: [DateField, IconButton],
  template: `
    <icon-button
      [label]="label() + ': um dia antes'"
      [icon]="icons.chevronBack"
      [disabled]="!canMove(-1)"
      (click)="move(-1)"
    />
    <date-field
      [label]="label()"
      [placeholder]="placeholder()"
      [min]="min()"
      [max]="max()"
      [field]="field()"
      (picked)="picked.emit($event)"
    />
    <icon-button
      [label]="label() + ': um dia depois'"
      [icon]="icons.chevronForward"
      [disabled]="!canMove(1)"
      (click)="move(1)"
    />
  `,
  styles: `
    :host {
      container-type: inline-size;
      display: flex;
      align-items: center;
      margin-inline: -12px;
    }
    date-field {
      flex: 1;
      min-width: 0;
    }
    /* With large text, the date needs the space of the icon. */
    @container (max-width: 15rem) {
      date-field ::ng-deep ion-icon {
        display: none;
      }
    }
  `,
})
export class DayStepper {
  readonly field = input.required<FieldTree<string>>();
  readonly label = input.required<string>();
  readonly placeholder = input('Selecione');
  /** The first and the last day that the date picker offers. */
  readonly min = input<string>();
  readonly max = input<string>();
  /** The arrows stop at `min` and `max` too. */
  readonly bounded = input(false, { transform: booleanAttribute });
  /** The user has chosen a day, in the date picker or with an arrow. */
  readonly picked = output<string>();

  protected readonly icons = { chevronBack, chevronForward };

  protected canMove(direction: -1 | 1) {
    const day = this.field()().value();
    if (!day) return false;
    if (!this.bounded()) return true;
    const min = this.min();
    const max = this.max();
    if (direction < 0) return !min || day > min;
    return !max || day < max;
  }

  protected move(direction: -1 | 1) {
    if (!this.canMove(direction)) return;
    const day = addToDay(this.field()().value(), direction);
    choose(this.field(), day);
    this.picked.emit(day);
  }
}
