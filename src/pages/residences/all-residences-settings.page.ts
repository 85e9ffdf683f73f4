export { UnwrittenPage as ModalResidencesConfig } from '../../components/unwritten';
