export { UnwrittenPage as GateNewDeliveryPage } from '../../components/unwritten';
