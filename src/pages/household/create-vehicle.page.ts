export { UnwrittenPage as CreateVehiclePage } from '../../components/unwritten';
