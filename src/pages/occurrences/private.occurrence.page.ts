export { UnwrittenPage as PrivateOccurrencePage } from '../../components/unwritten';
