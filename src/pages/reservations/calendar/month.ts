import { dayjs } from '../../../util/dates';

/** A day in the calendar. A listener to `onDaysChanges` may disable it and add CSS classes. */
export interface CalendarDay {
  cssClass: string;
  disabled: boolean;
  /** Local midnight. */
  readonly date: Date;
  /** Day of the month. */
  readonly number: number;
  readonly isPreviousMonth: boolean;
  readonly isThisMonth: boolean;
  readonly isNextMonth: boolean;
}

/** The days that can be chosen: from `minDate` to `maxDate`, without those disabled in every year, such as "25/12". */
export interface DateLimits {
  readonly minDate: Date;
  readonly maxDate: Date;
  readonly disabledDays: readonly string[];
}

/** The days of the month of `viewDate`, with those of the neighbouring months that fill its first and last week. */
export function getDaysOfMonth(viewDate: Date, limits: DateLimits): CalendarDay[] {
  const month = dayjs(viewDate).startOf('month');
  const first = month.startOf('week');
  const length = month.endOf('month').endOf('week').diff(first, 'day') + 1;
  return Array.from({ length }, (_, index) => {
    const day = first.add(index, 'day');
    const isPreviousMonth = day.isBefore(month, 'month');
    const isNextMonth = day.isAfter(month, 'month');
    return {
      cssClass: cssClassOf({ isPreviousMonth, isNextMonth }),
      disabled: isDisabledDate(day, limits),
      date: day.toDate(),
      number: day.date(),
      isPreviousMonth,
      isThisMonth: !isPreviousMonth && !isNextMonth,
      isNextMonth,
    };
  });
}

function cssClassOf({ isPreviousMonth, isNextMonth }: Pick<CalendarDay, 'isPreviousMonth' | 'isNextMonth'>) {
  if (isPreviousMonth) return 'previous-month';
  return isNextMonth ? 'next-month' : '';
}

function isDisabledDate(day: dayjs.Dayjs, { minDate, maxDate, disabledDays }: DateLimits) {
  return (
    day.isBefore(minDate, 'day') || day.isAfter(maxDate, 'day') || disabledDays.includes(day.format('DD/MM'))
  );
}
