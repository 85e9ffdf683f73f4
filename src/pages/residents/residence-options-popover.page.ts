export { UnwrittenPage as ResidenceOptionsPopover } from '../../components/unwritten';
