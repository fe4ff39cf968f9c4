import { isCode } from '../../trelliskit/rules/json';
import { typeOfVisit } from '../../trelliskit/rules/visit';
import { useOpen } from '../../trelliskit/screens/navigation';
import { EXAM } from './choice';
import { INTERNET } from './tabs';
import type { VisitAsked } from './visitReports';

interface Asked {
  /** ID of the member whose visits are opened. */
  pid: string;
  /**
   * The code of the feature that the user came from. If the code is "2", the user can view records but not select them.
   */
  sourceModule: string;
}

/** Returns a function that opens a visit's documents on the right screen for that kind of visit. */
export function useOpenVisit({ pid, sourceModule }: Asked) {
  const open = useOpen();
  return (visit: VisitAsked & { visitType: string; visiteTypeName?: string }) => {
    const { visitType, visiteTypeName, hospitalNo, patientId, treatmentPlat } = visit;
    if (typeOfVisit(visitType, visiteTypeName) === EXAM) {
      const exam = { visitType: '2', reportType: '7', pid, hospitalNo, patientId };
      return open('Scanreport', { visitType: '2', sourceModule, query: exam });
    }
    const page = isCode(treatmentPlat, INTERNET) ? 'InternetSelectReport' : 'SelectReport';
    open(page, { visit, sourceModule });
  };
}
