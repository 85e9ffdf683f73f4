export { UnwrittenPage as GateAccessLiberationConfig } from '../../components/unwritten';
