export { VisitListPage } from './VisitListPage';
