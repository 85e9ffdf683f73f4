export { UnwrittenPage as LikersModal } from '../../components/unwritten';
