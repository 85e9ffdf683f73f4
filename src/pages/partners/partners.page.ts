export { UnwrittenPage as PartnerPage } from '../../components/unwritten';
