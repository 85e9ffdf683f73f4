import { Component, input, output } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { Amount } from './amount';
import type { FinanceTransaction } from './transaction';

/**
 * A transaction in a list: heading and amount in one line, the details below. The row's own content stands behind the date:
 *
 *     <transaction-row [transaction]="bill" [heading]="bill.title" [date]="…"><status-chip>Pago</status-chip></transaction-row>
 */
@Component({
  selector: 'transaction-row',
  imports: [uiComponents, Amount],
  template: `
    <item-row tappable arrow="false" [heading]="heading() || transaction().directionLabel" (tap)="tap.emit()">
      <money-amount end [value]="transaction().value" [outgoing]="!transaction().isInTransaction()" />
      <div below class="quiet small">
        <div class="cluster">
          <span>{{ date() }}</span>
          <ng-content />
        </div>
        @if (transaction().checkingAccount?.name; as account) {
          <div>Conta: {{ account }}</div>
        }
        @if (author(); as author) {
          <div>Cadastrada por : {{ author }}</div>
        }
      </div>
    </item-row>
  `,
  styles: `
    :host {
      display: block;
    }
    .cluster {
      gap: 0 4px;
    }
    span {
      flex: 1 1 8rem;
    }
  `,
})
export class TransactionRow {
  readonly transaction = input.required<FinanceTransaction>();
  readonly heading = input.required<string>();
  /** As it is shown. */
  readonly date = input.required<string>();
  readonly author = input<string>();
  readonly tap = output();
}
