export { UnwrittenPage as MaintenanceTaskPage } from '../../components/unwritten';
