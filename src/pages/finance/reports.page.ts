/*
 * Collects the period, accounts, direction, status and grouping of a report, then opens the chart
 * page with them. The form holds calendar days, whereas the filter for the query holds instants,
 * so submit converts the period before it navigates. No transactions are loaded here.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { addToDay, dayOf, instantsOf, type Period } from '../../util/days';
import { monthRange, thisMonth } from '../../util/months';
import { AccountChoice } from './account-choice';
import { accountNames } from './checking-account';
import type { FinanceReportFilter } from './queries';

/** The form in which the user chooses what a report covers. */
@Component({
  selector: 'page-finance-reports',
  templateUrl: './reports.page.html',
  imports: [formPage],
})
export class FinanceReportsPage {
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  private readonly accountChoice = new AccountChoice();
  /**
   * Must stand before the form, whose initial period is read from it while the fields are
   * initialised. The form thus starts with the whole current month.
   */
  private readonly month = monthRange(thisMonth());
  protected readonly filter = form(
    signal<Period & Omit<FinanceReportFilter, 'initialDate' | 'finalDate'>>({
      startDate: dayOf(this.month.$gte),
      endDate: dayOf(this.month.$lte),
      accounts: [],
      direction: 'OUT',
      status: 'ALL',
      type: 'CATEGORY',
    }),
  );
  protected readonly directions = optionsOf({ IN: 'Recebimentos', OUT: 'Despesas' });
  protected readonly states = optionsOf({ ALL: 'Todos', PAID: 'Pagos', NOT_PAID: 'Não pagos' });
  /**
   * Computed, because the label of the grouping by contact follows the chosen direction: "Recebido
   * de" for income, "Pago a" for expenses.
   */
  protected readonly types = computed(() =>
    optionsOf({
      CATEGORY: 'Por categoria',
      CONDO_CONTACT: this.filter.direction().value() === 'IN' ? 'Recebido de' : 'Pago a',
    }),
  );
  protected readonly maxDate = addToDay(dayOf(), 10, 'year');
  protected readonly accountNames = accountNames;

  protected readonly pickAccount = () => this.accountChoice.selectOne(this.filter.accounts().value());

  protected submit() {
    // The two days are taken out of the rest, so that the filters passed on carry only the
    // instants made from them.
    const { startDate, endDate, ...otherFilters } = this.filter().value();
    // Equal days pass, so a report can cover a single day. With a reversed period, the user stays
    // on the form and sees a toast.
    if (startDate > endDate)
      return this.dialogs.toast('Data inicial não pode ser maior que a data final', { duration: 2500 });
    const { from, until } = instantsOf({ startDate, endDate });
    const filters = { ...otherFilters, initialDate: from.toISOString(), finalDate: until.toISOString() };
    return this.pages.push('FinanceReportsChartPage', { filters });
  }
}
