export { UnwrittenPage as NotificationsPopover } from '../../components/unwritten';
