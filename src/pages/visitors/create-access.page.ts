export { UnwrittenPage as GateNewAccessPage } from '../../components/unwritten';
