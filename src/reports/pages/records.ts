import { type Fields, isCode, listOf, readJson, textOf } from '../../trelliskit/rules/json';

/** Kinds of report, as the platform codes them. There is no "3". */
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

const titles: Record<ReportType, string> = {
  '0': '其他',
  '1': '检验',
  '2': '检查',
  '4': '病理',
  '5': '处方',
  '6': '病历',
  '7': '体检',
  '-1': '未分类',
};

export const getReportNameWithReportType = (code: unknown): string =>
  typeof code === 'string' && Object.hasOwn(titles, code) ? titles[code as ReportType] : '';

/** One report document of a visit. The platform may leave out any field or send a number for a text. */
export interface DrawnRecord {
  hospitalNo?: string | number;
  reportType?: string | number;
  reportName?: string;
  /** "超声", "西药", "中草药" and the like. */
  reportClass?: string;
  /** "2": of the internet hospital. */
  treatmentPlat?: string | number;
  /** "0": data that a page draws; "2": the hospital's own page; others: a picture. */
  existFlag?: string | number;
  /** A herbal prescription: 1, "1" or true. */
  medicinalHerb?: string | number | boolean;
  labTypeCode?: string | number;
  /** Of MOLEV and SAVIK: "1" a record of the hospital itself, "2" one of its internet hospital. */
  molevmedical?: string | number;
  /** What the platform answered for the report. */
  _reportData?: unknown;
}

/** Written in a visit to the internet hospital. */
export const isInternet = (record: DrawnRecord): boolean => isCode(record.treatmentPlat, '2');

/** The halves of a page; the report's data stands between them. */
export interface ReportTemplate {
  temPre: string;
  temEnd: string;
}

/** The platform's answer to a request for a report. */
export interface ReportAnswer {
  errCode?: string;
  errMsg?: string;
  data?: unknown;
}

const isFilled = (value: unknown): boolean =>
  typeof value === 'object'
    ? Object.values(value ?? {}).some(isFilled)
    : value === true || !['', '0'].includes(textOf(value).trim());

/**
 * The reports in an answer: one comes alone, in a list or as JSON text. A record is none that says nothing beside the
 * hospital's name and what it was asked for by: drawn, it would look like the hospital's own report.
 */
export const reportsIn = (sent: unknown, asked: Fields = {}): Fields[] =>
  listOf<Fields>([readJson(sent)].flat()).filter(report =>
    Object.entries(report).some(
      ([name, value]) => !(name in asked) && !name.startsWith('hospital') && isFilled(value),
    ),
  );
