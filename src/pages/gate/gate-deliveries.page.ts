export { UnwrittenPage as GateDeliveryPage } from '../../components/unwritten';
