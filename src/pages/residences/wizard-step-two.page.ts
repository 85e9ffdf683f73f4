export { UnwrittenPage as ResidenceWizardStepTwoPage } from '../../components/unwritten';
