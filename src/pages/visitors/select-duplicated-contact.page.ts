export { UnwrittenPage as SelectDuplicatedContactPage } from '../../components/unwritten';
