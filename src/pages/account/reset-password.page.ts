export { UnwrittenPage as ResetPasswordPage } from '../../components/unwritten';
