export { UnwrittenPage as ModalCreateEmergencyContact } from '../../components/unwritten';
