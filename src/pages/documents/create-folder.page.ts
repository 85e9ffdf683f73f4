export { UnwrittenPage as CreateFolderPage } from '../../components/unwritten';
