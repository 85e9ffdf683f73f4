export { UnwrittenPage as DeliveriesTrackingPage } from '../../components/unwritten';
