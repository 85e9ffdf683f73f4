export { UnwrittenPage as CreateClassificadoPage } from '../../components/unwritten';
