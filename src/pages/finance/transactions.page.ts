/*
 * Shows the transactions of the chosen month and lets the user filter them by account, open, edit,
 * delete, mark as paid or export them. The signals `month` and `selectedAccounts` hold the filter,
 * and the list's `load` reads both whenever it runs, so a change of filter must be written to its
 * signal before the list is loaded again. Requests that change a transaction run through
 * `Actions`, and the list is touched only after they succeed. Marking as paid changes the row in
 * place, whereas editing and deleting load the month again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import {
  calendarOutline,
  checkmarkCircleOutline,
  closeCircleOutline,
  createOutline,
  ellipsisVertical,
  eyeOutline,
  funnelOutline,
  trashOutline,
} from 'ionicons/icons';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { Reports } from '../../components/reports/reports';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { formatDate } from '../../util/dates';
import { thisMonth } from '../../util/months';
import { joinWithDash } from '../../util/words';
import { AccountChoice } from './account-choice';
import { accountNames, type CheckingAccount } from './checking-account';
import { MonthStepper } from './month-stepper';
import { buildFinanceTransactionsReport } from './pdf-reports';
import { monthQuery } from './queries';
import type { FinanceTransaction } from './transaction';
import { TransactionRow } from './transaction-row';
import { FinanceTransactionService } from './transaction.service';

/** The incomes and expenses of one month, in one account or in all. Managers create, edit and delete them here. */
@Component({
  selector: 'page-finance-transactions',
  templateUrl: './transactions.page.html',
  imports: [listPage, MonthStepper, TransactionRow],
})
export class FinanceTransactionsPage {
  private readonly here = inject(Here);
  private readonly transactions = inject(FinanceTransactionService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly reports = new Reports();

  /**
   * Holds the accounts to choose from, apart from the chosen ones in `selectedAccounts`. The
   * report also takes its accounts from here when none is chosen.
   */
  private readonly accountChoice = new AccountChoice({ retries: 3 });
  /** One account, or none for all accounts. */
  private readonly selectedAccounts = signal<readonly CheckingAccount[]>([]);
  protected readonly month = signal(thisMonth());
  protected readonly list = new SearchedList({
    // The service sends a whole month in one reply, which may take it long.
    timeoutMs: Infinity,
    // Reads the signals at the time of the call, so each load uses the current month and account.
    // With no account chosen, `[0]` is undefined and the query covers all accounts.
    load: () =>
      this.transactions.getCondoFinanceTransactions(
        this.here.condoId,
        monthQuery(this.month(), this.selectedAccounts()[0]),
      ),
  });
  protected readonly heading = computed(() => accountNames(this.selectedAccounts()));
  protected readonly emptyMessage = computed(() => {
    // Ends in a space, because the message puts nothing between this part and "para este mês".
    // With no account chosen it is empty, and the message reads "Não há registros de transações
    // para este mês."
    const inAccount = this.selectedAccounts().length ? `na conta ${this.heading()} ` : '';
    return `Não há registros de transações ${inAccount}para este mês.`;
  });
  /**
   * Computed from the current user, so it follows a change of user while the page stays alive.
   */
  protected readonly mayChange = computed(() => this.here.user().isManager());
  protected readonly icons = { calendarOutline, ellipsisVertical, funnelOutline };

  /**
   * Ionic calls this each time the page is about to be shown, also on the way back from a pushed
   * page, while the component itself is created once.
   */
  ionViewWillEnter() {
    this.list.enter();
    this.accountChoice.loadIfMissing();
  }

  /** Such as "22/março - Despesas". */
  protected dateOf(transaction: FinanceTransaction) {
    const direction = transaction.isInTransaction() ? 'Recebimentos' : 'Despesas';
    return joinWithDash(formatDate(transaction.date, 'DD/MMMM'), direction);
  }

  protected async selectAccount() {
    const selected = await this.accountChoice.selectOne(this.selectedAccounts());
    // Only a missing result leaves the filter as it is. An empty array is truthy, so it passes and
    // selects all accounts.
    if (!selected) return;
    // Must come before the restart, whose `load` reads this signal.
    this.selectedAccounts.set(selected);
    await this.list.restart();
  }

  protected openMenu(event: Event) {
    return this.dialogs.showMenu(event, [{ text: 'Gerar PDF', callback: () => this.generateReport() }]);
  }

  protected showDetails(financeTransaction: FinanceTransaction) {
    // Hands over the object from the list as it is. Its files are known only by their identifiers,
    // so the details page has to read them separately.
    return this.pages.push('FinanceTransactionDetailsPage', { financeTransaction });
  }

  /**
   * Without a transaction the same modal creates a new one. The list is loaded once the modal has
   * closed, whether or not anything was saved.
   */
  protected async edit(financeTransaction?: FinanceTransaction) {
    await this.pages.openModal('CreateFinanceTransactionPage', { financeTransaction });
    await this.list.load();
  }

  protected showActions(transaction: FinanceTransaction) {
    return this.dialogs.showActions([
      { text: 'Ver detalhes', icon: eyeOutline, callback: () => this.showDetails(transaction) },
      { text: 'Editar transação', icon: createOutline, callback: () => this.edit(transaction) },
      {
        text: 'Excluir transação',
        icon: trashOutline,
        destructive: true,
        // The callbacks keep the transaction for which the menu was opened, so a list that loads
        // meanwhile does not redirect them to another row.
        callback: () => this.remove(transaction),
      },
      transaction.paid
        ? {
            text: 'Marcar como não paga',
            icon: closeCircleOutline,
            // Of the two entries only the one that flips the present state is offered: a paid
            // transaction can be marked as unpaid, and the reverse.
            callback: () => this.setPaid(transaction, false),
          }
        : {
            text: 'Marcar como paga',
            icon: checkmarkCircleOutline,
            callback: () => this.setPaid(transaction, true),
          },
    ]);
  }

  private async setPaid(transaction: FinanceTransaction, paid: boolean) {
    // Taking the methods off the service works only because they are arrow functions there. As
    // ordinary methods they would lose `this` when called through `send`.
    const { payTransaction, unpayTransaction } = this.transactions;
    const send = paid ? payTransaction : unpayTransaction;
    const updated = await this.actions.run({
      loading: 'Atualizando...',
      // The inner `send` is the constant chosen above, not this property.
      send: () => send(this.here.condoId, transaction._id),
      failure: { title: 'Ops...', message: 'Não foi possível atualiza a transação, tente novamente.' },
    });
    // Changes the row without loading the month again, which may take long. After a failure the
    // row keeps its old state.
    if (updated) this.list.change(transaction, { paid });
  }

  private async remove(transaction: FinanceTransaction) {
    const removed = await this.actions.run({
      confirm: {
        title: 'Excluir transação ',
        message: 'Deseja realmente apagar esta transação?',
        destructive: true,
      },
      loading: true,
      // Sent only after the user has confirmed. A refusal or a failed request gives a falsy
      // result, and the method then stops before it touches the list.
      send: () => this.transactions.deleteFinanceTransaction(this.here.condoId, transaction._id),
      successToast: { message: 'Transação removida com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível exluir esta transação, tente novamente' },
    });
    if (!removed) return;
    // The row disappears at once, without waiting for the load that follows and brings the month
    // as the service now has it.
    this.list.remove(transaction);
    await this.list.load();
  }

  private generateReport() {
    // A function, so the month, accounts and transactions are read when the report is built. If no
    // account is chosen it takes all the loaded ones, or an empty list when they have not arrived
    // yet.
    const report = () =>
      buildFinanceTransactionsReport({
        condoName: this.here.condo().name,
        month: this.month(),
        accounts: this.selectedAccounts().length
          ? this.selectedAccounts()
          : (this.accountChoice.accounts.value() ?? []),
        transactions: this.list.all(),
      });
    return this.reports.offer({ name: 'transacoes', loading: 'Gerando pdf...', report });
  }
}
