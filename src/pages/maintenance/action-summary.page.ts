export { UnwrittenPage as MaintenanceActionSummaryPage } from '../../components/unwritten';
