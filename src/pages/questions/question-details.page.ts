export { UnwrittenPage as CondoFaqDetailsPage } from '../../components/unwritten';
