export { UnwrittenPage as LostAndFoundsPage } from '../../components/unwritten';
