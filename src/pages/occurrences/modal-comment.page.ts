export { UnwrittenPage as CommentModalPage } from '../../components/unwritten';
