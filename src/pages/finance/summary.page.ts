/*
 * Combines three loads: the accounts with their balances, this month's transactions, and the
 * unpaid transactions up to today. The accounts come first, since their arrival triggers the load
 * of the month. Choosing accounts only changes a local signal, from which the balance and the
 * forecasts are computed again without a request. The unpaid list does not depend on that choice
 * and is split into overdue and due today.
 */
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

/**
 * Compares whole days, so a bill due today is not overdue yet, whatever its time.
 */
const isOverdue = ({ date }: FinanceTransaction) => dayOf(date) < dayOf();

/** The balance and this month's forecast of the selected accounts, and the unpaid transactions of all accounts. */
@Component({
  selector: 'finance-summary-page',
  templateUrl: './summary.page.html',
  imports: [recordPage, Amount, ProgressBarComponent, TransactionRow],
  styles: `
    .forecast {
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

  protected readonly accountChoice = new AccountChoice({ timeoutMs: Infinity });
  private readonly accounts = computed(() => this.accountChoice.accounts.value() ?? []);
  /**
   * Starts with all accounts and goes back to all whenever a new list of accounts arrives, which
   * discards the user's choice.
   */
  private readonly selectedAccounts = linkedSignal(this.accounts);
  /**
   * The order of the checks matters: without accounts, the selection is empty too, and both counts
   * would be equal. Equal counts stand for all accounts, so the selection must be a subset without
   * duplicates.
   */
  protected readonly accountsLine = computed(() => {
    const selected = this.selectedAccounts();
    if (!this.accounts().length) return 'Nenhuma conta';
    if (!selected.length) return 'Nenhuma conta selecionada';
    return selected.length === this.accounts().length ? 'Todas as contas' : accountNames(selected);
  });

  protected readonly balances = balancesOf(this.accountChoice.accounts.value);
  /**
   * An account without a known balance counts as 0, which is also the case while the balances are
   * not there yet.
   */
  protected readonly currentBalance = computed(() =>
    sum(this.selectedAccounts().map(({ _id }) => this.balances.value()?.get(_id) ?? 0)),
  );

  protected readonly monthTransactions = new Loaded({
    timeoutMs: Infinity,
    // Asks for all accounts rather than the selected ones, so that a changed selection needs no
    // new request.
    load: () =>
      this.transactions.getCondoFinanceTransactions(
        this.here.condoId,
        forecastQuery(thisMonth(), this.accounts()),
      ),
  });
  protected readonly forecasts = computed(() => {
    const selectedIds = this.selectedAccounts().map(idOf);
    const transactions = (this.monthTransactions.value()?.items ?? []).filter(({ checkingAccount }) =>
      selectedIds.includes(idOf(checkingAccount)),
    );
    // If 100 is paid and 300 is still open in one direction, the forecast is expected 400, current
    // 100 and progress 25. With nothing expected, the progress is 0, not a division by zero.
    return [
      { name: 'Recebimentos', color: 'var(--ion-color-success)', ...forecast(transactions, 'IN') },
      { name: 'Despesas', color: 'var(--ion-color-danger)', ...forecast(transactions, 'OUT') },
    ];
  });

  /** Its rows are the overdue transactions. The page shows those that are due today apart. */
  protected readonly unpaid = new SearchedList({
    load: () => this.transactions.getCondoFinanceTransactions(this.here.condoId, unpaidQuery()),
    shows: isOverdue,
  });
  /**
   * The query ends with today, so whatever is not overdue must be due today. It reads all loaded
   * items, because the rows leave these out.
   */
  protected readonly dueToday = computed(() =>
    this.unpaid.all().filter(transaction => !isOverdue(transaction)),
  );
  protected readonly dateOf = ({ date }: FinanceTransaction) => formatDate(date, 'DD/MM/YYYY - dddd');
  protected readonly icons = { calendarOutline };

  constructor() {
    // Runs for each new value of the accounts, even an empty list, but not while there is none.
    // Signals read in onAccountsLoaded are untracked, so that they cannot run this effect again.
    effect(() => this.accountChoice.accounts.value() && untracked(() => this.onAccountsLoaded()));
  }

  /**
   * Ionic calls this each time the page is about to be shown, also on the way back. An unpaid list
   * that has rows is kept; an empty or failed one is loaded again.
   */
  ionViewWillEnter() {
    this.accountChoice.loadIfMissing();
    if (this.unpaid.isEmpty() || this.unpaid.status.isError()) void this.unpaid.load();
  }

  protected async selectAccounts() {
    const selected = await this.accountChoice.selectSeveral(this.selectedAccounts());
    // Without a result, the selection stays as it was. An empty list is a result, and it deselects
    // all accounts.
    if (selected) this.selectedAccounts.set(selected);
  }

  protected async open(financeTransaction: FinanceTransaction) {
    if (this.here.user().isManager()) {
      await this.pages.openModal('CreateFinanceTransactionPage', { financeTransaction });
      // The modal may have changed a transaction, and with it balances and unpaid bills. If this
      // brings a new accounts value, the effect in the constructor loads the month again as well.
      await Promise.all([this.accountChoice.accounts.resume(), this.unpaid.resume()]);
    } else {
      await this.pages.push('FinanceTransactionDetailsPage', { financeTransaction });
    }
  }

  private onAccountsLoaded() {
    void this.monthTransactions.load();
    // "Tentar novamente" loads the accounts only. What failed along with them is loaded again here.
    if (this.unpaid.status.isError()) void this.unpaid.load();
  }
}
