/*
 * Lists the finance pages as tappable rows and opens the chosen one by its name. `entries` builds
 * the rows from the current user and condominium, and the template tracks them by page name, so
 * these names must stay unique.
 */
import { Component, inject } from '@angular/core';
import {
  cashOutline,
  documentTextOutline,
  peopleOutline,
  statsChartOutline,
  swapHorizontalOutline,
} from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';

/** The menu of the finance pages. */
@Component({
  selector: 'page-financial',
  imports: [plainPage],
  template: `
    <page-frame heading="Financeiro">
      <page-section>
        @for (entry of entries(); track entry.page) {
          <item-row tappable [heading]="entry.name" [icon]="entry.icon" (tap)="pages.push(entry.page)" />
        }
      </page-section>
    </page-frame>
  `,
})
export class FinancialPage {
  private readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);

  /**
   * A method called by the template, so the label and the user's role are looked up again whenever
   * the view is checked.
   */
  protected entries() {
    const entries = [
      { name: `Contas do(a) ${this.here.label('condo')}`, icon: cashOutline, page: 'CheckingAccountsPage' },
      { name: 'Transações', icon: swapHorizontalOutline, page: 'FinanceTransactionsPage' },
      { name: 'Resumo financeiro', icon: documentTextOutline, page: 'FinanceSummaryPage' },
      { name: 'Relatórios', icon: statsChartOutline, page: 'FinanceReportsPage' },
      { name: 'Fornecedores', icon: peopleOutline, page: 'SuppliersPage' },
    ] as const;
    // Suppliers are listed for managers alone. This hides the row and does nothing to the page
    // itself.
    return entries.filter(({ page }) => page !== 'SuppliersPage' || this.here.user().isManager());
  }
}
