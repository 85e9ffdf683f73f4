export { UnwrittenPage as KeyHistoryPage } from '../../components/unwritten';
