export { UnwrittenPage as CondoFaqPage } from '../../components/unwritten';
