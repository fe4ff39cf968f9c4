import { isCode } from '../../trelliskit/rules/json';
import { visitTypeLabel } from '../../trelliskit/rules/visit';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EXAM } from './choice';
import { INTERNET } from './tabs';
import type { VisitAsked } from './visitReports';

interface Asked {
  /** ID of the member whose visits are opened. */
  pid: string;
  /**
   * Identifies the screen that opened the records. If the value is empty or "2", the user can view the records but not
   * select them.
   */
  sourceModule: string;
}

/** Returns a function that opens a visit's documents. The kind of visit determines which screen opens. */
export function useOpenVisit({ pid, sourceModule }: Asked) {
  const navigate = useNavigate();
  return (visit: VisitAsked & { visitType: string; visiteTypeName?: string }) => {
    const { visitType, visiteTypeName, hospitalNo, patientId, treatmentPlat } = visit;
    if (visitTypeLabel(visitType, visiteTypeName) === EXAM) {
      const exam = { visitType: '2', reportType: '7', pid, hospitalNo, patientId };
      return navigate('Scanreport', { visitType: '2', sourceModule, query: exam });
    }
    const page = isCode(treatmentPlat, INTERNET) ? 'InternetSelectReport' : 'SelectReport';
    navigate(page, { visit, sourceModule });
  };
}
