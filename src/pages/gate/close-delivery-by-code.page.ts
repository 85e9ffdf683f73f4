export { UnwrittenPage as CloseQRCodeDeliveryPage } from '../../components/unwritten';
