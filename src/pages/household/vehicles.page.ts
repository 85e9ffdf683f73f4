export { UnwrittenPage as CondoVehiclesPage } from '../../components/unwritten';
