export { UnwrittenPage as DashboardPage } from '../../components/unwritten';
