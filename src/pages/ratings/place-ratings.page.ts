export { UnwrittenPage as CondoRatingDetails } from '../../components/unwritten';
