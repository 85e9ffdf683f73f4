export { UnwrittenPage as SettingsPage } from '../../components/unwritten';
