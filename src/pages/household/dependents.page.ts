export { UnwrittenPage as CondoDependentsPage } from '../../components/unwritten';
