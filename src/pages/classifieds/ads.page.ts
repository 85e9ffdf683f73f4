export { UnwrittenPage as ClassificadosPage } from '../../components/unwritten';
