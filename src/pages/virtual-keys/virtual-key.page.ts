export { UnwrittenPage as VirtualKeyPage } from '../../components/unwritten';
