import { Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { calendarOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { SearchedList } from '../../components/lists/searched-list';
import { recordPage } from '../../components/page-imports';
import { idOf } from '../../models/read';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';
import { thisMonth } from '../../util/months';
import { AccountChoice } from './account-choice';
import { Amount } from './amount';
import { balancesOf } from './balances';
import { accountNames } from './checking-account';
import { ProgressBarComponent } from './progress-bar';
import { forecastQuery, unpaidQuery } from './queries';
import { forecast, sum } from './sums';
import type { FinanceTransaction } from './transaction';
import { TransactionRow } from './transaction-row';
import { FinanceTransactionService } from './transaction.service';

const isOverdue = ({ date }: FinanceTransaction) => dayOf(date) < dayOf();

/** The balance and the month of the chosen accounts, and what is still to be paid in any of them. */
@Component({
  selector: 'finance-summary-page',
  templateUrl: './summary.page.html',
  imports: [recordPage, Amount, ProgressBarComponent, TransactionRow],
  styles: `
    .way {
      display: grid;
      gap: 4px;
    }
    progress-bar-component {
      margin-block: 4px;
    }
  `,
})
export class FinanceSummaryPage {
  private readonly here = inject(Here);
  private readonly transactions = inject(FinanceTransactionService);
  private readonly pages = inject(PageNavigator);

  protected readonly choice = new AccountChoice({ timeoutMs: Infinity });
  private readonly accounts = computed(() => this.choice.accounts.value() ?? []);
  private readonly chosen = linkedSignal(this.accounts);
  protected readonly accountsLine = computed(() => {
    if (!this.accounts().length) return 'Nenhuma conta';
    if (this.chosen().length === this.accounts().length) return 'Todas as contas';
    return this.chosen().length ? accountNames(this.chosen()) : 'Nenhuma conta selecionada';
  });

  protected readonly balances = balancesOf(this.choice.accounts.value);
  protected readonly currentBalance = computed(() =>
    sum(this.chosen().map(({ _id }) => this.balances.value()?.get(_id) ?? 0)),
  );

  protected readonly month = new Loaded({
    timeoutMs: Infinity,
    load: () =>
      this.transactions.getCondoFinanceTransactions(
        this.here.condoId,
        forecastQuery(thisMonth(), this.accounts()),
      ),
  });
  protected readonly ways = computed(() => {
    const ids = this.chosen().map(idOf);
    const counted =
      this.month.value()?.items.filter(({ checkingAccount }) => ids.includes(idOf(checkingAccount))) ?? [];
    return [
      { name: 'Recebimentos', color: 'var(--ion-color-success)', ...forecast(counted, 'IN') },
      { name: 'Despesas', color: 'var(--ion-color-danger)', ...forecast(counted, 'OUT') },
    ];
  });

  protected readonly unpaid = new SearchedList({
    load: () => this.transactions.getCondoFinanceTransactions(this.here.condoId, unpaidQuery()),
    shows: isOverdue,
  });
  protected readonly today = computed(() => this.unpaid.all().filter(transaction => !isOverdue(transaction)));
  protected readonly whenOf = ({ date }: FinanceTransaction) => formatDate(date, 'DD/MM/YYYY - dddd');
  protected readonly icons = { calendarOutline };

  constructor() {
    effect(() => this.choice.accounts.value() && untracked(() => this.loadWithAccounts()));
  }

  ionViewWillEnter() {
    this.choice.fill();
    if (this.unpaid.isEmpty() || this.unpaid.status.isError()) void this.unpaid.load();
  }

  protected async selectAccounts() {
    const chosen = await this.choice.several(this.chosen());
    if (chosen) this.chosen.set(chosen);
  }

  protected async open(financeTransaction: FinanceTransaction) {
    if (!this.here.user().isManager()) {
      await this.pages.push('FinanceTransactionDetailsPage', { financeTransaction });
    } else {
      await this.pages.openModal('CreateFinanceTransactionPage', { financeTransaction });
      await Promise.all([this.choice.accounts.resume(), this.unpaid.resume()]);
    }
  }

  /** What failed together with the accounts is tried again with them. */
  private loadWithAccounts() {
    void this.month.load();
    if (this.unpaid.status.isError()) void this.unpaid.load();
  }
}
