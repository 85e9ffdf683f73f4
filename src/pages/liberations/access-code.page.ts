export { UnwrittenPage as GenerateQrcodePage } from '../../components/unwritten';
