export { UnwrittenPage as CreateLocalPage } from '../../components/unwritten';
