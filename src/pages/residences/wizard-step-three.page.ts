export { UnwrittenPage as ResidenceWizardStepThreePage } from '../../components/unwritten';
