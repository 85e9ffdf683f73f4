export { UnwrittenPage as DocumentsDetailsPage } from '../../components/unwritten';
