import { type Fields, listOf, matchesCode, parseJson, textOf } from '../../trelliskit/rules/json';

/** The platform's report type codes. There is no "3". */
export const ReportTypeEnum = {
  OTHER_REPORT: '0',
  EXAM_REPORT: '1',
  CHECK_REPORT: '2',
  PATHOLOGY_REPORT: '4',
  PRESCRI_REPORT: '5',
  MEDICAL_REPORT: '6',
  PHYSICAL_REPORT: '7',
  NOCLASS_REPORT: '-1',
} as const;

export type ReportType = (typeof ReportTypeEnum)[keyof typeof ReportTypeEnum];

const reportTypeNames: Record<ReportType, string> = {
  '0': '其他',
  '1': '检验',
  '2': '检查',
  '4': '病理',
  '5': '处方',
  '6': '病历',
  '7': '体检',
  '-1': '未分类',
};

/** Returns the Chinese name of a report type, such as "检验" (laboratory test), or '' for an unknown code. */
export const getReportNameWithReportType = (code: unknown): string =>
  typeof code === 'string' && Object.hasOwn(reportTypeNames, code) ? reportTypeNames[code as ReportType] : '';

/**
 * A record that describes one report from a visit. The platform may omit any field or send a number instead of a
 * string.
 */
export interface BaseReportRecord {
  hospitalNo?: string | number;
  reportType?: string | number;
  reportName?: string;
  /** The report's class, such as "超声" (ultrasound), "西药" (Western medicine) or "中草药" (herbs). */
  reportClass?: string;
  /** "2" if the record comes from the internet hospital (the hospital's online consultation service). */
  treatmentPlat?: string | number;
  /**
   * The report's format: "0" is structured data, "2" is the hospital's own HTML, and any other value is an image.
   * Reports from online consultations are loaded as structured data regardless of this field.
   */
  existFlag?: string | number;
  /**
   * Marks a herbal prescription: 1 or "1" in the report list, or `true` once `loadStructuredReport` has recognised one.
   * With the TIGAM layouts, each of these selects the herbal page, but only `true` also opens the herbal medication
   * guide.
   */
  medicinalHerb?: string | number | boolean;
  labTypeCode?: string | number;
  /** The record's source: "1" for an in-person visit, "2" for an online consultation. Used only for some hospitals. */
  molevmedical?: string | number;
  /** The first report in the platform's response. For some hospitals, its contents decide which page layout is used. */
  _reportData?: unknown;
}

/** Returns the text that stands for a report in a list: its name or, if it has none, its class or type. */
export const reportTitleOf = ({ reportName, reportClass, reportType }: BaseReportRecord): string =>
  textOf(reportName) || textOf(reportClass) || getReportNameWithReportType(String(reportType)) || '未分类';

export const isOnlineConsultationRecord = (record: BaseReportRecord): boolean =>
  matchesCode(record.treatmentPlat, '2');

/** The HTML template of a report page, in two parts. The report's data is inserted between `temPre` and `temEnd`. */
export interface ReportTemplate {
  temPre: string;
  temEnd: string;
}

export interface ReportResponse {
  errCode?: string;
  errMsg?: string;
  data?: unknown;
}

function isFilled(value: unknown): boolean {
  if (typeof value === 'object') return Object.values(value ?? {}).some(isFilled);
  return value === true || !['', '0'].includes(textOf(value).trim());
}

/**
 * Returns the non-empty reports in a response's data (one report, a list or JSON text). A report is empty if it has
 * values only in the request's fields (`query`) or in fields whose names start with "hospital".
 */
export const nonEmptyReportsOf = (raw: unknown, query: Fields = {}): Fields[] =>
  listOf<Fields>([parseJson(raw)].flat()).filter(report =>
    Object.entries(report).some(
      ([name, value]) => !(name in query) && !name.startsWith('hospital') && isFilled(value),
    ),
  );
