export { InvoiceDetailPage, ServiceAccountPage } from './InvoiceDetailPage';
