export { UnwrittenPage as CreateKeyPage } from '../../components/unwritten';
