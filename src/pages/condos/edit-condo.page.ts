export { UnwrittenPage as CondoAdminPage } from '../../components/unwritten';
