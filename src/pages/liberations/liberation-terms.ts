import { Component, computed, input } from '@angular/core';
import { ValueRow } from '../../components/ui/value-row';
import { GateOccurrence } from '../../models/occurrence';
import { labelOf } from '../../models/read';
import { joinWithDash, WEEK_DAY_NAMES } from '../../util/words';

/** Whether the gate calls before it lets a liberation's visitors in, and on which days and hours they may come. */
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

  /** Each day starts with a line break. */
  protected readonly days = computed(() =>
    this.liberation()
      .daysAllowed.map(
        ({ day, startTime, endTime }) =>
          `\n${joinWithDash(labelOf(WEEK_DAY_NAMES, day) || day, startTime, endTime)}`,
      )
      .join(''),
  );
}
