export { UnwrittenPage as PublicOccurrencePage } from '../../components/unwritten';
