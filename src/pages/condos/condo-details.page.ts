export { UnwrittenPage as CondoUserPage } from '../../components/unwritten';
