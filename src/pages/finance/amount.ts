import { Component, input } from '@angular/core';
import { CurrencyPipe } from '../../components/text/pipes';

/** Money in green, or in red where it is owed or goes out. */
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
