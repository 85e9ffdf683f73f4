export { UnwrittenPage as LoginPage } from '../../components/unwritten';
