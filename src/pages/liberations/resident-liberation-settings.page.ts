export { UnwrittenPage as ResidentAccessLiberationConfig } from '../../components/unwritten';
