export { UnwrittenPage as CreateFinanceTransactionPage } from '../../components/unwritten';
