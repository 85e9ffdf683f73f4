export { UnwrittenPage as CondoContactsPickerPage } from '../../components/unwritten';
