export { UnwrittenPage as CondoResidentsPage } from '../../components/unwritten';
