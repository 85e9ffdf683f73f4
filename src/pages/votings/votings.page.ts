export { UnwrittenPage as VotingsPage } from '../../components/unwritten';
