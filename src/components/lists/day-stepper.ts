import { booleanAttribute, Component, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { addToDay } from '../../util/days';
import { DateField } from '../forms/date-field';
import { IconButton } from '../ui/icon-button';

/** A day ("YYYY-MM-DD") between two arrows that move it by one. They wait until there is one. */
@Component({
  selector: 'day-stepper',
  imports: [DateField, IconButton],
  template: `
    <icon-button
      [label]="label() + ': um dia antes'"
      [icon]="icons.chevronBack"
      [disabled]="isStuck(-1)"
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
      [disabled]="isStuck(1)"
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
    /* With large text the day needs the room of its drawing. */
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
  /** What the wheels offer. */
  readonly min = input<string>();
  readonly max = input<string>();
  /** The arrows stop there too. */
  readonly bounded = input(false, { transform: booleanAttribute });
  /** By the wheels or by an arrow. */
  readonly picked = output<string>();

  protected readonly icons = { chevronBack, chevronForward };

  /** Whether the arrow in this direction has no day to move, or has reached its bound. */
  protected isStuck(direction: -1 | 1) {
    const day = this.field()().value();
    if (!day) return true;
    const bound = direction < 0 ? this.min() : this.max();
    return this.bounded() && !!bound && (direction < 0 ? day <= bound : day >= bound);
  }

  protected move(direction: -1 | 1) {
    if (this.isStuck(direction)) return;
    const { value } = this.field()();
    value.update(day => addToDay(day, direction));
    this.picked.emit(value());
  }
}
