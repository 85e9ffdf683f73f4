export { UnwrittenPage as ReservationChecklistComponentPage } from '../../components/unwritten';
