export { UnwrittenPage as FaqDetailsPage } from '../../components/unwritten';
