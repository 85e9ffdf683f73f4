export { UnwrittenPage as UserContactCreatorPage } from '../../components/unwritten';
