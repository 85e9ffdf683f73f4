export { UnwrittenPage as GateChatRoomPage } from '../../components/unwritten';
