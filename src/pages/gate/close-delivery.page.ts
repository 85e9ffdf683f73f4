export { UnwrittenPage as CloseDeliveryPage } from '../../components/unwritten';
