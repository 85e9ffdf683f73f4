export { UnwrittenPage as NewRequestDevicesPage } from '../../components/unwritten';
