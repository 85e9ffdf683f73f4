export { UnwrittenPage as SuppliersPage } from '../../components/unwritten';
