export { UnwrittenPage as CloseGenericPage } from '../../components/unwritten';
