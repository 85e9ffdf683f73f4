export { UnwrittenPage as SignUpStepOnePage } from '../../components/unwritten';
