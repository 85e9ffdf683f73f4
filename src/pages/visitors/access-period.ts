import { signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { followToday } from '../../components/lists/follow-today';
import type { Query } from '../../services/http/query';
import { addToDay, dayOf, instantsOf, type Period } from '../../util/days';

export const ACCESSES_FAILED =
  'Não foi possível obter os dados de acesso, clique no botão abaixo para tentar novamente.';

/** The days whose accesses a list shows. The last day is today, also after midnight, until the user chooses another. */
export class AccessPeriod {
  readonly minDate;
  readonly field;

  /** In months before today: `start` is the first day of the list, `earliest` the first one that can be chosen. */
  constructor({ start, earliest }: { start: number; earliest: number }) {
    const today = this.maxDate;
    this.minDate = addToDay(today, -earliest, 'month');
    this.field = form(signal<Period>({ startDate: addToDay(today, -start, 'month'), endDate: today }));
  }

  get maxDate() {
    return dayOf();
  }

  /** The days for a load that starts now. */
  get value(): Period {
    followToday(this.field.endDate);
    return this.field().value();
  }

  /** The query's condition: entries and exits on one of the days. */
  condition(): Query {
    const { from, until } = instantsOf(this.value);
    return {
      $or: ['inDate', 'outDate'].map(date => ({
        $and: [{ [date]: { $gte: from } }, { [date]: { $lte: until } }],
      })),
    };
  }
}
