import { Component, input, output } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { Amount } from './amount';
import type { FinanceTransaction } from './transaction';

/** A transaction in a list. Only its heading makes room for the amount; what the row holds ends its first line of details. */
@Component({
  selector: 'transaction-row',
  imports: [uiComponents, Amount],
  template: `
    <item-row tappable arrow="false" [heading]="heading() || transaction().directionLabel" (tap)="tap.emit()">
      <money-amount end [value]="transaction().value" [outgoing]="!transaction().isInTransaction()" />
      <div below class="quiet small">
        <div class="cluster">
          <span>{{ when() }}</span>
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
  readonly when = input.required<string>();
  readonly author = input<string>();
  readonly tap = output();
}
