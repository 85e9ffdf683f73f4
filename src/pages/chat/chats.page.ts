export { UnwrittenPage as GateChatListPage } from '../../components/unwritten';
