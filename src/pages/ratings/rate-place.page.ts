export { UnwrittenPage as ModalRateCondoRating } from '../../components/unwritten';
