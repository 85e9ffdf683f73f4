export { UnwrittenPage as CloseOccurrenceComponent } from '../../components/unwritten';
