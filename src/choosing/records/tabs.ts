/** The kind of record that a tab lists. The kind determines the endpoint and the row layout. */
type RecordKind =
  /** Visits to the hospital. */
  | 'visits'
  /** Visits from all sources, such as hospital and online, combined in one list. */
  | 'allVisits'
  /** Online consultations. */
  | 'internet'
  /** Records that patients entered themselves. */
  | 'ownRecords'
  | 'documents'
  | 'prescriptions'
  /** Documents that a doctor views for a patient's order. The host passes the order at launch. */
  | 'orderDocuments';

export interface RecordTab {
  title: string;
  kind: RecordKind;
  /** If set, the tab lists only reports of this type. */
  reportType?: number;
  /** A notice that explains how to select a record. Used on tabs whose rows have no checkboxes. */
  instruction?: string;
  /** Whether rows show the number of documents of each type. */
  showsDocumentCounts?: boolean;
  /** The page size to request. The platform expects a string for some lists. */
  pageSize?: string;
  /** The label for unknown visit types. By default, the visit's own label is used. */
  otherTypeLabel?: string;
  emptyText?: string;
}

export const HOSPITAL_SOURCE = '1';
export const ONLINE_CONSULTATION_SOURCE = '2';
export const OWN_RECORD_SOURCE = '3';

/**
 * Returns the source of a tab's records, as a code for the platform's `treatmentPlat` field. Prescriptions have the
 * same code as the patient's own records.
 */
export function sourceOfTab({ kind }: RecordTab) {
  if (kind === 'ownRecords' || kind === 'prescriptions') return OWN_RECORD_SOURCE;
  return kind === 'internet' ? ONLINE_CONSULTATION_SOURCE : HOSPITAL_SOURCE;
}

const visitsTab: RecordTab = { title: '门诊病历', kind: 'visits' };
const onlineConsultationsTab: RecordTab = { title: '互联网病历', kind: 'internet' };
const ownRecordsTab: RecordTab = { title: '自建病历', kind: 'ownRecords' };

export const defaultTabs: readonly RecordTab[] = [visitsTab, onlineConsultationsTab];
export const tabsWithOwnRecords: readonly RecordTab[] = [visitsTab, onlineConsultationsTab, ownRecordsTab];
export const documentTabs: readonly RecordTab[] = [
  {
    title: '门诊病历',
    kind: 'documents',
    reportType: 6,
    instruction: '请先打开要选择的病历，再点击右上角的“确定”',
  },
  onlineConsultationsTab,
  { title: '门诊处方', kind: 'prescriptions', instruction: '处方只能查看，请在其他病历中选择' },
];
export const orderTabs: readonly RecordTab[] = [
  { title: '病历', kind: 'orderDocuments', reportType: 6 },
  { title: '处方', kind: 'orderDocuments', reportType: 5 },
  { title: '检验', kind: 'orderDocuments', reportType: 1 },
  { title: '检查', kind: 'orderDocuments', reportType: 2 },
];

export const allVisitsTab: RecordTab = {
  title: '就诊视图',
  kind: 'allVisits',
  showsDocumentCounts: true,
  pageSize: '20',
  otherTypeLabel: '急诊',
};

/** Tabs of the simple record picker: hospital visits and the patient's self-entered records. */
export const simpleTabs: readonly RecordTab[] = [visitsTab, ownRecordsTab].map(tab => ({
  ...tab,
  showsDocumentCounts: true,
  pageSize: '20',
  emptyText: '当前时间内段暂无病历资料',
}));
