export { UnwrittenPage as ModalResidentPicker } from '../../components/unwritten';
