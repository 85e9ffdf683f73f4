export { UnwrittenPage as ChangePasswordPage } from '../../components/unwritten';
