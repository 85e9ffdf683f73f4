export { UnwrittenPage as CameraDetailPage } from '../../components/unwritten';
