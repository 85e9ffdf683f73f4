import { Component, computed, effect, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { dayjs } from '../../../util/dates';
import { capitalizeFirstLetter, WEEK_DAY_SHORT_NAMES } from '../../../util/words';
import { CalendarDay, getDaysOfMonth } from './month';

/** A calendar that shows one month, and in which the user chooses a day. */
@Component({
  selector: 'lotmira-calendar',
  imports: [IonButton, IonIcon],
  templateUrl: './lotmira-calendar.html',
  styleUrl: './lotmira-calendar.css',
})
export class LotmiraCalendarComponent {
  /** The first and the last day that can be chosen. Default: ten years before and after today. */
  readonly minDate = input<Date>();
  readonly maxDate = input<Date>();
  /** Days that can't be chosen in any year, such as "25/12". */
  readonly disabledDays = input<readonly string[]>([]);
  /** A date in the month to show first. Default: `minDate`, or else today. */
  readonly viewDate = input<Date>();

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onDateSelect = output<Date>();
  /** Emits the days before they are shown: the listener may disable some, or add CSS classes. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onDaysChanges = output<CalendarDay[]>();

  protected readonly icons = { chevronBack, chevronForward };
  protected readonly weekDays = Object.values(WEEK_DAY_SHORT_NAMES);
  private readonly limits = computed(() => ({
    minDate: this.minDate() ?? dayjs().subtract(10, 'year').toDate(),
    maxDate: this.maxDate() ?? dayjs().add(10, 'year').toDate(),
    disabledDays: this.disabledDays(),
  }));
  /** The visible month. When an input changes, the calendar goes back to the first month. */
  protected readonly month = linkedSignal({
    source: () => ({ limits: this.limits(), start: this.viewDate() ?? this.minDate() }),
    computation: ({ start }) => dayjs(start).startOf('month'),
  });
  protected readonly title = computed(() => capitalizeFirstLetter(this.month().format('MMMM YYYY')));
  protected readonly previousButtonDisabled = computed(() =>
    this.month().subtract(1, 'day').isBefore(this.limits().minDate, 'day'),
  );
  protected readonly nextButtonDisabled = computed(() =>
    this.month().add(1, 'month').isAfter(this.limits().maxDate, 'day'),
  );
  protected readonly days = signal<readonly CalendarDay[]>([]);
  protected readonly selected = signal<CalendarDay | undefined>(undefined);

  constructor() {
    effect(() => {
      const days = getDaysOfMonth(this.month().toDate(), this.limits());
      untracked(() => this.onDaysChanges.emit(days));
      this.days.set(days);
    });
  }

  protected goToMonth(distance: 1 | -1) {
    this.month.update(month => month.add(distance, 'month'));
  }

  protected onDayClick(day: CalendarDay) {
    if (!day.isThisMonth) return this.goToMonth(day.isNextMonth ? 1 : -1);
    this.selected.set(day);
    this.onDateSelect.emit(day.date);
  }

  protected name({ date }: CalendarDay) {
    return dayjs(date).format('LL');
  }
}
