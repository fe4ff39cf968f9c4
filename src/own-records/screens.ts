export { SCMrVisitRecordPage } from './detail/SCMrVisitRecordPage';
export { CreateNewEmrPage } from './form/CreateNewEmrPage';
export { ReportNoUploadAllImage } from './photos/ReportNoUploadAllImage';
export { ReportSingleImage } from './photos/ReportSingleImage';
