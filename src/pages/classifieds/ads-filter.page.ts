export { UnwrittenPage as ClassificadosFilterComponent } from '../../components/unwritten';
