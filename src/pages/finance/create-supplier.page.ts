export { UnwrittenPage as CreateSupplierPage } from '../../components/unwritten';
