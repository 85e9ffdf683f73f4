export { UnwrittenPage as UserPage } from '../../components/unwritten';
