export { UnwrittenPage as CondoAdminsPage } from '../../components/unwritten';
