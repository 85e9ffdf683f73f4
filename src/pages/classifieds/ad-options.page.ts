export { UnwrittenPage as ClassificadosPopoverPage } from '../../components/unwritten';
