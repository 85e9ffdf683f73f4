export { UnwrittenPage as UseTermsModal } from '../../components/unwritten';
