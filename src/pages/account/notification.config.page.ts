export { UnwrittenPage as NotificationConfigModal } from '../../components/unwritten';
