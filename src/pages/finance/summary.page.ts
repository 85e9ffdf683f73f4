export { UnwrittenPage as FinanceSummaryPage } from '../../components/unwritten';
