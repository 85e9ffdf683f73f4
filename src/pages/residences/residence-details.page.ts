export { UnwrittenPage as CondoResidenceDetailsPage } from '../../components/unwritten';
