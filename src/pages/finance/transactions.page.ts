export { UnwrittenPage as FinanceTransactionsPage } from '../../components/unwritten';
