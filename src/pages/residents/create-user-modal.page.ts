export { UnwrittenPage as CreateUserModal } from '../../components/unwritten';
