export { UnwrittenPage as LocalsListPage } from '../../components/unwritten';
