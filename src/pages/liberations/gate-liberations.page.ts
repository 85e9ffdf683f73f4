export { UnwrittenPage as GateAccessLiberationPage } from '../../components/unwritten';
