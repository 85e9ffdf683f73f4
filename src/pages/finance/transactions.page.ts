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
import { dashed } from '../../util/words';
import { AccountChoice } from './account-choice';
import { accountNames, type CheckingAccount } from './checking-account';
import { MonthStepper } from './month-stepper';
import { buildFinanceTransactionsReport } from './pdf-reports';
import { monthQuery } from './queries';
import type { FinanceTransaction } from './transaction';
import { TransactionRow } from './transaction-row';
import { FinanceTransactionService } from './transaction.service';

/** One month's incomes and expenses, of one account or of all. */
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

  private readonly choice = new AccountChoice({ retries: 3 });
  private readonly chosen = signal<readonly CheckingAccount[]>([]);
  protected readonly month = signal(thisMonth());
  protected readonly list = new SearchedList({
    // The service adds up a whole month, however long that takes.
    timeoutMs: Infinity,
    load: () =>
      this.transactions.getCondoFinanceTransactions(
        this.here.condoId,
        monthQuery(this.month(), this.chosen()[0]),
      ),
  });
  protected readonly heading = computed(() => accountNames(this.chosen()));
  protected readonly empty = computed(
    () =>
      `Não há registros de transações ${this.chosen().length ? `na conta ${this.heading()} ` : ''}para este mês.`,
  );
  protected readonly mayChange = computed(() => this.here.user().isManager());
  protected readonly icons = { calendarOutline, ellipsisVertical, funnelOutline };

  ionViewWillEnter() {
    this.list.enter();
    this.choice.fill();
  }

  protected whenOf(transaction: FinanceTransaction) {
    const way = transaction.isInTransaction() ? 'Recebimentos' : 'Despesas';
    return dashed(formatDate(transaction.date, 'DD/MMMM'), way);
  }

  protected async chooseAccount() {
    const chosen = await this.choice.one(this.chosen());
    if (!chosen) return;
    this.chosen.set(chosen);
    await this.list.restart();
  }

  protected openMenu(event: Event) {
    return this.dialogs.showMenu(event, [{ text: 'Gerar PDF', callback: () => this.generateReport() }]);
  }

  protected showDetails(financeTransaction: FinanceTransaction) {
    return this.pages.push('FinanceTransactionDetailsPage', { financeTransaction });
  }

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
        callback: () => this.remove(transaction),
      },
      transaction.paid
        ? {
            text: 'Marcar como não paga',
            icon: closeCircleOutline,
            callback: () => this.mark(transaction, false),
          }
        : {
            text: 'Marcar como paga',
            icon: checkmarkCircleOutline,
            callback: () => this.mark(transaction, true),
          },
    ]);
  }

  private async mark(transaction: FinanceTransaction, paid: boolean) {
    const { payTransaction, unpayTransaction } = this.transactions;
    const send = paid ? payTransaction : unpayTransaction;
    const marked = await this.actions.run({
      loading: 'Atualizando...',
      send: () => send(this.here.condoId, transaction._id),
      failure: { title: 'Ops...', message: 'Não foi possível atualiza a transação, tente novamente.' },
    });
    if (marked) this.list.change(transaction, { paid });
  }

  private async remove(transaction: FinanceTransaction) {
    const removed = await this.actions.run({
      confirm: {
        title: 'Excluir transação ',
        message: 'Deseja realmente apagar esta transação?',
        destructive: true,
      },
      loading: true,
      send: () => this.transactions.deleteFinanceTransaction(this.here.condoId, transaction._id),
      successToast: { message: 'Transação removida com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível exluir esta transação, tente novamente' },
    });
    if (!removed) return;
    this.list.drop(transaction);
    await this.list.load();
  }

  private generateReport() {
    const report = () =>
      buildFinanceTransactionsReport({
        condoName: this.here.condo().name,
        month: this.month(),
        accounts: this.chosen().length ? this.chosen() : (this.choice.accounts.value() ?? []),
        transactions: this.list.all(),
      });
    return this.reports.offer({ name: 'transacoes', loading: 'Gerando pdf...', report });
  }
}
