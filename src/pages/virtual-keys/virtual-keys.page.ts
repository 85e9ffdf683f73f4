export { UnwrittenPage as VirtualKeyListPage } from '../../components/unwritten';
