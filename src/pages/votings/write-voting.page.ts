export { UnwrittenPage as VotingOccurrencePage } from '../../components/unwritten';
