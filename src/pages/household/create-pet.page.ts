export { UnwrittenPage as CreatePetPage } from '../../components/unwritten';
