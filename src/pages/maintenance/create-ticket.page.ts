export { UnwrittenPage as CreateMaintenanceTicketPage } from '../../components/unwritten';
