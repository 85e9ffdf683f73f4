export { UnwrittenPage as CondoConfigPage } from '../../components/unwritten';
