export { UnwrittenPage as CamerasPage } from '../../components/unwritten';
