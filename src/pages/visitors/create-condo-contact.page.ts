export { UnwrittenPage as NewCondoContactPage } from '../../components/unwritten';
