export { UnwrittenPage as ResidenceWizardStepZeroPage } from '../../components/unwritten';
