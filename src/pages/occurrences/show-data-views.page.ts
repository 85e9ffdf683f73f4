export { UnwrittenPage as ShowDataViews } from '../../components/unwritten';
