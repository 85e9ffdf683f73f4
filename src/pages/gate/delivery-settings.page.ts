export { UnwrittenPage as GateDeliveryConfig } from '../../components/unwritten';
