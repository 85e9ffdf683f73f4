export { UnwrittenPage as CondoResidencesPage } from '../../components/unwritten';
