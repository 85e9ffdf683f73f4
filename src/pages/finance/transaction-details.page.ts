/*
 * Shows a transaction that the opening page hands over, and fetches only its files from the
 * service. The transaction itself is not loaded again.
 */
import { Component, inject, input } from '@angular/core';
import { Loaded } from '../../components/lists/loaded';
import { plainPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';
import { Amount } from './amount';
import type { FinanceTransaction } from './transaction';
import { FinanceTransactionService } from './transaction.service';

/** Shows one transaction with its attachments. */
@Component({
  selector: 'finance-transaction-detail-page',
  templateUrl: './transaction-details.page.html',
  imports: [plainPage, Amount],
})
export class FinanceTransactionDetailsPage {
  /**
   * The key in the parameters of the page's push has to match this name.
   */
  readonly financeTransaction = input.required<FinanceTransaction>();

  private readonly here = inject(Here);
  private readonly transactions = inject(FinanceTransactionService);

  /** Lists of transactions bring only the files' identifiers. */
  protected readonly files = new Loaded({
    timeoutMs: Infinity,
    // Reads the required input only when the load runs. While the fields are initialised it has no
    // value yet, and reading it would throw.
    load: () => this.transactions.getTransactionFiles(this.here.condoId, this.financeTransaction()._id),
  });
  /**
   * The template can reach only members of the class, not imports.
   */
  protected readonly formatDate = formatDate;
}
