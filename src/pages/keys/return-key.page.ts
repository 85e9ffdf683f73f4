export { UnwrittenPage as ReturnKeyPage } from '../../components/unwritten';
