export { CostDetailPage, NoCostRecordPage } from './CostDetailPage';
export { CostListPage } from './CostListPage';
export { ReceiptDetailPage } from './ReceiptDetailPage';
export { ReceiptPage } from './ReceiptPage';
export { SelectPersonPage } from './SelectPersonPage';
