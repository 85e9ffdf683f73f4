export { UnwrittenPage as CondoKeysPage } from '../../components/unwritten';
