export { UnwrittenPage as QRCodeScannerPage } from '../../components/unwritten';
