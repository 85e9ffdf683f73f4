export { UnwrittenPage as DeliveriesTrackingHistoryPage } from '../../components/unwritten';
