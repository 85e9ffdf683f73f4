export { UnwrittenPage as GateOccurrenceListPage } from '../../components/unwritten';
