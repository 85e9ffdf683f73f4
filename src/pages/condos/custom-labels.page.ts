export { UnwrittenPage as CondoCustomLabelsPage } from '../../components/unwritten';
