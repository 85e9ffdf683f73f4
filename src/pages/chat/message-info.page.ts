export { UnwrittenPage as ChatMessageInfoModal } from '../../components/unwritten';
