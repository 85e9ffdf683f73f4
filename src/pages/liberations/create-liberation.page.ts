export { UnwrittenPage as CreateAccessLiberationPage } from '../../components/unwritten';
