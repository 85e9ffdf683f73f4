export { UnwrittenPage as FinanceReportsChartPage } from '../../components/unwritten';
