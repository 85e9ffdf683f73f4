export { UnwrittenPage as CreateMaintenancePlanPage } from '../../components/unwritten';
