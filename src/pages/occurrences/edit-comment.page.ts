export { UnwrittenPage as EditCommentComponent } from '../../components/unwritten';
