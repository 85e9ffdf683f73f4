export { UnwrittenPage as ResidencePage } from '../../components/unwritten';
