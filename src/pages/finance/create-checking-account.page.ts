export { UnwrittenPage as CreateCheckingAccountPage } from '../../components/unwritten';
