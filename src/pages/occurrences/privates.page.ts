export { UnwrittenPage as PrivatesPage } from '../../components/unwritten';
