export { UnwrittenPage as FinanceTransactionDetailsPage } from '../../components/unwritten';
