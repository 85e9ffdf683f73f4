export { UnwrittenPage as MaintenanceTicketStatusPage } from '../../components/unwritten';
