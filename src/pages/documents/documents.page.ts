export { UnwrittenPage as DocumentsPage } from '../../components/unwritten';
