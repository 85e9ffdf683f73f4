import { Component, computed, input } from '@angular/core';
import { ValueRow } from '../../components/ui/value-row';
import { GateOccurrence } from '../../models/occurrence';
import { labelOf } from '../../models/read';
import { dashed, WEEK_DAY_NAMES } from '../../util/words';

/** On what terms a liberation's visitors come in: with or without a call, and on which days. */
@Component({
  selector: 'liberation-terms',
  imports: [ValueRow],
  template: `
    <value-row label="Interfonar:" [value]="liberation().shouldCall ? 'Sim' : 'Não'" />
    <value-row label="Dias permitidos:" [value]="days()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 4px;
    }
  `,
})
export class LiberationTerms {
  readonly liberation = input.required<GateOccurrence>();

  /** Each on a line of its own. */
  protected readonly days = computed(() =>
    this.liberation()
      .daysAllowed.map(
        ({ day, startTime, endTime }) =>
          `\n${dashed(labelOf(WEEK_DAY_NAMES, day) || day, startTime, endTime)}`,
      )
      .join(''),
  );
}
