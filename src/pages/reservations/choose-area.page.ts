export { UnwrittenPage as ReserveLocalPage } from '../../components/unwritten';
