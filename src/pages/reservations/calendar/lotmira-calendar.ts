import { Component, computed, effect, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { dayjs } from '../../../util/dates';
import { capitalizeFirstLetter, WEEK_DAY_SHORT_NAMES } from '../../../util/words';
import { CalendarDay, getDaysOfMonth } from './month';

/** One month at a time, of which a day can be picked. */
@Component({
  selector: 'lotmira-calendar',
  imports: [IonButton, IonIcon],
  templateUrl: './lotmira-calendar.html',
  styleUrl: './lotmira-calendar.css',
})
export class LotmiraCalendarComponent {
  /** The first and the last day that can be tapped; ten years from now unless told. */
  readonly minDate = input<Date>();
  readonly maxDate = input<Date>();
  /** Closed in every year: "25/12". */
  readonly disabledDays = input<readonly string[]>([]);
  /** Any date of the month to show; else that of `minDate`, else today's. */
  readonly viewDate = input<Date>();

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onDateSelect = output<Date>();
  /** The squares of the month about to be drawn, for the listener to disable them or to add style classes. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onDaysChanges = output<CalendarDay[]>();

  protected readonly icons = { chevronBack, chevronForward };
  protected readonly weekDays = Object.values(WEEK_DAY_SHORT_NAMES);
  private readonly window = computed(() => ({
    minDate: this.minDate() ?? dayjs().subtract(10, 'year').toDate(),
    maxDate: this.maxDate() ?? dayjs().add(10, 'year').toDate(),
    disabledDays: this.disabledDays(),
  }));
  /** The month on show; a change of any input goes back to the one it starts with. */
  protected readonly month = linkedSignal({
    source: () => ({ window: this.window(), start: this.viewDate() ?? this.minDate() }),
    computation: ({ start }) => dayjs(start).startOf('month'),
  });
  protected readonly title = computed(() => capitalizeFirstLetter(this.month().format('MMMM YYYY')));
  protected readonly previousButtonDisabled = computed(() =>
    this.month().subtract(1, 'day').isBefore(this.window().minDate, 'day'),
  );
  protected readonly nextButtonDisabled = computed(() =>
    this.month().add(1, 'month').isAfter(this.window().maxDate, 'day'),
  );
  protected readonly days = signal<readonly CalendarDay[]>([]);
  protected readonly selected = signal<CalendarDay | undefined>(undefined);

  constructor() {
    effect(() => {
      const days = getDaysOfMonth(this.month().toDate(), this.window());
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
