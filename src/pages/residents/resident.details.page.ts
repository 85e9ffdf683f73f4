export { UnwrittenPage as CondoResidentDetailsPage } from '../../components/unwritten';
