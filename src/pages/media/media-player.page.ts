export { UnwrittenPage as MediaPlayerPage } from '../../components/unwritten';
