export { UnwrittenPage as CreateReservationPage } from '../../components/unwritten';
