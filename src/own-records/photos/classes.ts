import type { ReportClassChoice } from '../record';

interface ReportTypeClasses {
  reportTypeName: string;
  reportType: string;
  reportClasses: readonly string[];
}

/** The types of medical document, in display order. Each type lists its subtypes in `reportClasses`. */
export const ReportClassTable: readonly ReportTypeClasses[] = [
  { reportTypeName: '病历', reportType: '6', reportClasses: ['病历'] },
  { reportTypeName: '处方', reportType: '5', reportClasses: ['处方'] },
  { reportTypeName: '病理', reportType: '4', reportClasses: ['病理'] },
  {
    reportTypeName: '检查',
    reportType: '2',
    reportClasses: ['超声', 'DR', 'CT', 'MR', '消化内镜', '其他检查'],
  },
  {
    reportTypeName: '检验',
    reportType: '1',
    reportClasses: ['血', '细菌培养', '尿液', '粪', '分泌物', '其他检查'],
  },
];

/** Defaults to the first type, 病历 (medical record). */
export const typeIndexOf = (choice?: ReportClassChoice) =>
  Math.max(
    0,
    ReportClassTable.findIndex(({ reportType }) => reportType === choice?.reportType),
  );
