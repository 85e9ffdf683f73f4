export { UnwrittenPage as MyReservationsPage } from '../../components/unwritten';
