export { UnwrittenPage as CreateLostAndFound } from '../../components/unwritten';
