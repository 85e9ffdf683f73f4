export { UnwrittenPage as CondoListPage } from '../../components/unwritten';
