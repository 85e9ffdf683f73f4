export { UnwrittenPage as CheckingAccountsPage } from '../../components/unwritten';
