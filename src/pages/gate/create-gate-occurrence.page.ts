export { UnwrittenPage as GateNewOccurrencePage } from '../../components/unwritten';
