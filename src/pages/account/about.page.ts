export { UnwrittenPage as AboutPage } from '../../components/unwritten';
