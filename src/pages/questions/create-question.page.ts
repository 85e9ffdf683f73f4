export { UnwrittenPage as CreateCondoFaqPage } from '../../components/unwritten';
