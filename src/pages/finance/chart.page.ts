/*
 * Loads the transactions that `filters` describes and sums them up in groups for the screen and
 * for a report. The data flows one way: `groups` comes from the loaded items, `total` from the
 * groups, and the report takes the same groups. A reload therefore updates them all together.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { shareSocialOutline, statsChartOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { Reports } from '../../components/reports/reports';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { Doughnut } from './doughnut';
import { buildFinanceReport } from './pdf-reports';
import { type FinanceReportFilter, reportQuery } from './queries';
import { groupsOf, shareOf, totalOf } from './sums';
import { FinanceTransactionService } from './transaction.service';

/** A period's expenses or incomes as a chart and a table, in groups. */
@Component({
  selector: 'page-finance-reports-chart',
  templateUrl: './chart.page.html',
  imports: [recordPage, Doughnut],
  styles: `
    .dot {
      padding: 6px;
      border-radius: 50%;
    }
  `,
})
export class FinanceReportsChartPage {
  readonly filters = input.required<FinanceReportFilter>();
  readonly page = thisPage();

  private readonly here = inject(Here);
  private readonly service = inject(FinanceTransactionService);
  private readonly reports = new Reports();

  /**
   * Not a required query: while no chart is rendered this is undefined, and the report is built
   * without a picture.
   */
  private readonly chart = viewChild(Doughnut);
  protected readonly transactions = new Loaded({
    load: () => this.service.getCondoFinanceTransactions(this.here.condoId, reportQuery(this.filters())),
  });
  /**
   * False both before the first load and when the period has no transactions.
   */
  protected readonly hasData = computed(() => !!this.transactions.value()?.items.length);
  protected readonly groups = computed(() =>
    groupsOf(this.transactions.value()?.items ?? [], this.filters().type),
  );
  protected readonly total = computed(() => totalOf(this.groups()));
  protected readonly shareOf = shareOf;
  protected readonly icons = { shareSocialOutline, statsChartOutline };

  /** `record-frame` starts the first load; this one is for a return to the page. */
  ionViewWillEnter() {
    // Without a value the first load hasn't succeeded yet, so nothing is started here that could
    // run beside it.
    if (this.transactions.value()) void this.transactions.load();
  }

  protected generateReport() {
    // Passed as a function, so the filters, the groups and the chart's picture are read when the
    // report is built, not when it is offered.
    const report = () =>
      buildFinanceReport({
        condoName: this.here.condo().name,
        filter: this.filters(),
        groups: this.groups(),
        picture: this.chart()?.picture(),
      });
    return this.reports.offer({ name: 'Relatorio_financeiro', report });
  }
}
