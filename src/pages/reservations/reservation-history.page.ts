export { UnwrittenPage as ReservationHistoryPage } from '../../components/unwritten';
