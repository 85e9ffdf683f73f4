export { UnwrittenPage as ContactsPickerPage } from '../../components/unwritten';
