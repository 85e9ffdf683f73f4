export { UnwrittenPage as ResidenceWizardStepOnePage } from '../../components/unwritten';
