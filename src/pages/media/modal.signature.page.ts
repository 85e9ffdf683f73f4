export { UnwrittenPage as SignatureModal } from '../../components/unwritten';
