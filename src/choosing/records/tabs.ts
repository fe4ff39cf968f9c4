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
  /** Its rows can't be ticked: how one of them is chosen all the same. */
  hint?: string;
  /** Its rows say how many documents there are of each kind. */
  labelled?: boolean;
  /** Says that there are none. */
  none?: string;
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

export const usualTabs: readonly RecordTab[] = [visits, internet];
export const tabsWithOwn: readonly RecordTab[] = [visits, internet, own];
export const tabsOfDocuments: readonly RecordTab[] = [
  { title: '门诊病历', kind: 'documents', hint: '请先打开要选择的病历，再点击右上角的“确定”' },
  internet,
  { title: '门诊处方', kind: 'prescriptions', hint: '处方只能查看，请在其他病历中选择' },
];
export const tabsOfOrder: readonly RecordTab[] = [
  { title: '病历', kind: 'ordered', reportType: 6 },
  { title: '处方', kind: 'ordered', reportType: 5 },
  { title: '检验', kind: 'ordered', reportType: 1 },
  { title: '检查', kind: 'ordered', reportType: 2 },
];

export const allVisits: RecordTab = { title: '就诊视图', kind: 'allVisits', labelled: true };

/** The hospital's visits and the patient's own records, for who needs no more. */
export const simpleTabs: readonly RecordTab[] = [visits, own].map(tab => ({
  ...tab,
  labelled: true,
  none: '当前时间内段暂无病历资料',
}));
