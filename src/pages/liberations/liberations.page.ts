export { UnwrittenPage as AccessLiberationPage } from '../../components/unwritten';
