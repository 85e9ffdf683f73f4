export { UnwrittenPage as ModalResidenceConfig } from '../../components/unwritten';
