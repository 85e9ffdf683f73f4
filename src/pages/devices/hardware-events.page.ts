export { UnwrittenPage as HardwareEventsHistoryModal } from '../../components/unwritten';
