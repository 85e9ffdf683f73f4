export { UnwrittenPage as CustomParamsPickerPage } from '../../components/unwritten';
