export { UnwrittenPage as CondoPetsPage } from '../../components/unwritten';
