export { UnwrittenPage as MaintenanceTaskChecklistDetailsPage } from '../../components/unwritten';
