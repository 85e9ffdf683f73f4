export { UnwrittenPage as DependentDetailsPage } from '../../components/unwritten';
