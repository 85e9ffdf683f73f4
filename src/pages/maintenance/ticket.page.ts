export { UnwrittenPage as MaintenanceTicketPage } from '../../components/unwritten';
