export { UnwrittenPage as AdvicesPage } from '../../components/unwritten';
