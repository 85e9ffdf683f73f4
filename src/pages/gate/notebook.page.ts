export { UnwrittenPage as GateNotebookPage } from '../../components/unwritten';
