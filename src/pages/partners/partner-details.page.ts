export { UnwrittenPage as PartnerDetailsPage } from '../../components/unwritten';
