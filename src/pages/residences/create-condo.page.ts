export { UnwrittenPage as AddNewCondoPage } from '../../components/unwritten';
