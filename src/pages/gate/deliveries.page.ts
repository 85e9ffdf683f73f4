export { UnwrittenPage as DeliveriesPage } from '../../components/unwritten';
