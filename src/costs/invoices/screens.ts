export { InvoiceDetailPage, ServiceAccountPage } from './InvoiceDetailPage';
export { InvoiceListPage } from './InvoiceListPage';
