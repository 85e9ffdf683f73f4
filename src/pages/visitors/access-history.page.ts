export { UnwrittenPage as AccessHistoryModal } from '../../components/unwritten';
