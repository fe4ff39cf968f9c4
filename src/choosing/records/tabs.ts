import { isEdition } from '../../trelliskit/session';
import { keepsDocuments } from '../rules';

/** What a tab lists: where it is asked for and how its rows look. */
type RecordKind =
  /** Visits to the hospital. */
  | 'visits'
  /** All of them, without tabs. */
  | 'allVisits'
  | 'internet'
  /** What patients have written down themselves. */
  | 'own'
  | 'documents'
  | 'prescriptions'
  /** The documents of the patient of an order. */
  | 'ordered';

export interface RecordTab {
  title: string;
  kind: RecordKind;
  /** The only type of report that it has. */
  reportType?: number;
}

export const HOSPITAL = '1';
export const INTERNET = '2';
export const OWN = '3';

/** Where a record comes from, as the platform and the forms know it. */
export const platformOf = ({ kind }: RecordTab) =>
  kind === 'own' || kind === 'prescriptions' ? OWN : kind === 'internet' ? INTERNET : HOSPITAL;

const visits: RecordTab = { title: '门诊病历', kind: 'visits' };
const internet: RecordTab = { title: '互联网病历', kind: 'internet' };
const own: RecordTab = { title: '自建病历', kind: 'own' };

export function recordTabs(): readonly RecordTab[] {
  if (keepsDocuments())
    return [{ title: '门诊病历', kind: 'documents' }, internet, { title: '门诊处方', kind: 'prescriptions' }];
  if (isEdition('NOVAL_Doctor'))
    return [
      { title: '病历', kind: 'ordered', reportType: 6 },
      { title: '处方', kind: 'ordered', reportType: 5 },
      { title: '检验', kind: 'ordered', reportType: 1 },
      { title: '检查', kind: 'ordered', reportType: 2 },
    ];
  return isEdition('RILOM') ? [visits, internet, own] : [visits, internet];
}

export const allVisits: RecordTab = { title: '就诊视图', kind: 'allVisits' };
