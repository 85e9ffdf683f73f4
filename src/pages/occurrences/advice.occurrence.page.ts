export { UnwrittenPage as AdviceOccurrencePage } from '../../components/unwritten';
