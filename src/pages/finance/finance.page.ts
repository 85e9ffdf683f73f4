export { UnwrittenPage as FinancialPage } from '../../components/unwritten';
