export { UnwrittenPage as CondoResidenceDetailsPopover } from '../../components/unwritten';
