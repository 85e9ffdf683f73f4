export { UnwrittenPage as FaqPage } from '../../components/unwritten';
