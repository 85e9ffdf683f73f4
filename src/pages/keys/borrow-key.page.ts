export { UnwrittenPage as BorrowKeyPage } from '../../components/unwritten';
