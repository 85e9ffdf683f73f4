export { UnwrittenPage as RequestDevicesPage } from '../../components/unwritten';
