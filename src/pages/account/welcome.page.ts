export { UnwrittenPage as WelcomePage } from '../../components/unwritten';
