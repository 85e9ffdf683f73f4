import { signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import type { Query } from '../../services/http/query';
import { addToDay, dayOf, instantsOf, type Period } from '../../util/days';

export const ACCESSES_FAILED =
  'Não foi possível obter os dados de acesso, clique no botão abaixo para tentar novamente.';

/** The days that a list of accesses is about. They end today, also after midnight, until the person chooses an end. */
export class AccessPeriod {
  readonly maxDate = signal(dayOf());
  readonly minDate;
  readonly field;
  private isEndChosen = false;

  /** In months before today: where it starts, and how far back it may go. */
  constructor({ start, earliest }: { start: number; earliest: number }) {
    const today = this.maxDate();
    this.minDate = addToDay(today, -earliest, 'month');
    this.field = form(signal<Period>({ startDate: addToDay(today, -start, 'month'), endDate: today }));
  }

  moved(end: keyof Period) {
    this.isEndChosen ||= end === 'endDate';
  }

  /** The condition for a load that starts now: whoever came in or left on one of the days. */
  condition(): Query {
    this.maxDate.set(dayOf());
    if (!this.isEndChosen) this.field.endDate().value.set(this.maxDate());
    const { from, until } = instantsOf(this.field().value());
    return {
      $or: ['inDate', 'outDate'].map(date => ({
        $and: [{ [date]: { $gte: from } }, { [date]: { $lte: until } }],
      })),
    };
  }
}
