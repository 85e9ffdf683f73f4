export { UnwrittenPage as CreateVirtualKeyPage } from '../../components/unwritten';
