export { UnwrittenPage as CreateDependentPage } from '../../components/unwritten';
