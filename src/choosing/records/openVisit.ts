import { matchesCode } from '../../trelliskit/rules/json';
import { visitTypeLabelOf } from '../../trelliskit/rules/visit';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PHYSICAL_EXAM } from './selectableRecord';
import { ONLINE_CONSULTATION_SOURCE } from './tabs';
import type { VisitQuery } from './visitReports';

interface OpenVisitOptions {
  /** ID of the member whose visits are opened. */
  pid?: string;
  /** What the records are opened for; see `canSelectRecords`. */
  sourceModule: string;
}

/** Returns a function that opens a visit's documents. The kind of visit determines which screen opens. */
export function useOpenVisit({ pid, sourceModule }: OpenVisitOptions) {
  const navigate = useNavigate();
  return (visit: VisitQuery & { visitType: string; visiteTypeName?: string }) => {
    const { visitType, visiteTypeName, hospitalNo, patientId, treatmentPlat } = visit;
    if (visitTypeLabelOf(visitType, visiteTypeName) === PHYSICAL_EXAM) {
      const query = { visitType: '2', reportType: '7', pid, hospitalNo, patientId };
      return navigate('Scanreport', { visitType: '2', sourceModule, query });
    }
    const screenName = matchesCode(treatmentPlat, ONLINE_CONSULTATION_SOURCE)
      ? 'InternetSelectReport'
      : 'SelectReport';
    navigate(screenName, { visit, sourceModule });
  };
}
