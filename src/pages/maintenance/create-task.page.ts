export { UnwrittenPage as CreateMaintenanceTaskPage } from '../../components/unwritten';
