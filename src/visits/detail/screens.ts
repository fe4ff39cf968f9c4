export { VisitRecordPage } from './VisitRecordPage';
