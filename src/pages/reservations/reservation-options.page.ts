export { UnwrittenPage as ReserveLocalPopoverPage } from '../../components/unwritten';
