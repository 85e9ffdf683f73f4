export { UnwrittenPage as ModalCreateCondoRatingLocal } from '../../components/unwritten';
