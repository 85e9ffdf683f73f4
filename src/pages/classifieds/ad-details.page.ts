export { UnwrittenPage as ClassificadoDetailPage } from '../../components/unwritten';
