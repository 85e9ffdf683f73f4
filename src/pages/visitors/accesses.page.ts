export { UnwrittenPage as GateAccessListPage } from '../../components/unwritten';
