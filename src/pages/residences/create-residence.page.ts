export { UnwrittenPage as CreateResidenceModal } from '../../components/unwritten';
