export { UnwrittenPage as CondoReservationConfigModalPage } from '../../components/unwritten';
