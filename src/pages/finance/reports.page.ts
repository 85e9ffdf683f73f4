export { UnwrittenPage as FinanceReportsPage } from '../../components/unwritten';
