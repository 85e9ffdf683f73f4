export { UnwrittenPage as CondoRatingLocalCard } from '../../components/unwritten';
