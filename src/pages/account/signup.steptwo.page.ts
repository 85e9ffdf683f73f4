export { UnwrittenPage as SignUpStepTwoPage } from '../../components/unwritten';
