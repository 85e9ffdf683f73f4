import { Component, input } from '@angular/core';
import { CurrencyPipe } from '../../components/text/pipes';

/** An amount of money: red if it is negative or an expense, else green. */
@Component({
  selector: 'money-amount',
  imports: [CurrencyPipe],
  template: `{{ value() | currencyPipe }}`,
  styles: `
    :host {
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
  `,
  host: { class: 'toned strong', '[attr.data-tone]': 'outgoing() || value() < 0 ? "danger" : "success"' },
})
export class Amount {
  readonly value = input.required<number>();
  readonly outgoing = input(false);
}
