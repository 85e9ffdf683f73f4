export { UnwrittenPage as GateVisitorListPage } from '../../components/unwritten';
