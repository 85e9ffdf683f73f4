export { UnwrittenPage as MaintenanceActionPage } from '../../components/unwritten';
