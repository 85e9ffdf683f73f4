export { UnwrittenPage as MaintenanceTicketHistoryPage } from '../../components/unwritten';
