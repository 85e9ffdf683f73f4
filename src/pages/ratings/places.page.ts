export { UnwrittenPage as CondoRatingLocalPage } from '../../components/unwritten';
