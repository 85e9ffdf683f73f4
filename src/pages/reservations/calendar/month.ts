import { dayjs } from '../../../util/dates';

/** A square of the calendar. Whoever marks days may disable it and add style classes. */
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

/** What can be tapped: the days from one to the other, except those closed in every year, written "DD/MM". */
export interface Window {
  readonly minDate: Date;
  readonly maxDate: Date;
  readonly disabledDays: readonly string[];
}

/** The whole weeks, from Sunday, that hold the month of the date. */
export function getDaysOfMonth(viewDate: Date, window: Window): CalendarDay[] {
  const month = dayjs(viewDate).startOf('month');
  const first = month.startOf('week');
  const length = month.endOf('month').endOf('week').diff(first, 'day') + 1;
  return Array.from({ length }, (_, place) => {
    const day = first.add(place, 'day');
    const isPreviousMonth = day.isBefore(month, 'month');
    const isNextMonth = day.isAfter(month, 'month');
    return {
      cssClass: isPreviousMonth ? 'previous-month' : isNextMonth ? 'next-month' : '',
      disabled: isDisabledDate(day, window),
      date: day.toDate(),
      number: day.date(),
      isPreviousMonth,
      isThisMonth: !isPreviousMonth && !isNextMonth,
      isNextMonth,
    };
  });
}

function isDisabledDate(day: dayjs.Dayjs, { minDate, maxDate, disabledDays }: Window) {
  return (
    day.isBefore(minDate, 'day') || day.isAfter(maxDate, 'day') || disabledDays.includes(day.format('DD/MM'))
  );
}
