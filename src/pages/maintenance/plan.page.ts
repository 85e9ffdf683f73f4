export { UnwrittenPage as MaintenancePlanPage } from '../../components/unwritten';
