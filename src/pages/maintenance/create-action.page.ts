export { UnwrittenPage as CreateMaintenanceActionPage } from '../../components/unwritten';
