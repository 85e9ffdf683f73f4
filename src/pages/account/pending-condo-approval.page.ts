export { UnwrittenPage as PendingCondoApprovalPage } from '../../components/unwritten';
