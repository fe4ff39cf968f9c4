import {
  divider,
  hospitalNameWatermark,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  resultsTable,
  row,
  title,
} from '../kit';

interface PageOptions extends Pick<Page, 'sheetClassName' | 'title' | 'watermark'> {
  hospital: Part;
  /** Whether the barcode number is shown below the title instead of above it. */
  isBarcodeNumberBelowTitle?: boolean;
  specimenLabel?: string;
  diagnosisField?: 'diagnosis' | 'clinicDiagnosis';
  /** Whether the tables have a column that flags high and low results. */
  hasFlagColumn?: boolean;
}

const barcodeNumberRow = (className?: string) => row({ '条码号：': 'reportNo' }, { className });

/** Builds a laboratory page with the results split evenly between two tables. */
const twoTableLabPage = ({
  hospital,
  isBarcodeNumberBelowTitle,
  specimenLabel = '标本类型：',
  diagnosisField = 'clinicDiagnosis',
  hasFlagColumn,
  ...pageSettings
}: PageOptions): Page => ({
  kind: 'laboratory',
  title: '检验报告',
  sheetClassName: 'open px900',
  ...pageSettings,
  body: [
    !isBarcodeNumberBelowTitle && barcodeNumberRow(),
    title([hospital, '检验报告单'], 0.24),
    isBarcodeNumberBelowTitle && barcodeNumberRow('centred'),
    quarterWidthFields({
      '姓名：': 'patientName',
      '病人类型：': 'visitType',
      [specimenLabel]: 'reportClass',
      '标本号：': 'partFirstClassCode',
    }),
    quarterWidthFields({
      '性别：': 'sex',
      '病人号：': 'patientId',
      '床号：': 'bedLabel',
      '申请医生：': 'requestDoctor',
    }),
    row({ '年龄：': 'patientAge', '科室：': 'reqDept', '诊断：': diagnosisField }, { width: [24, 24, 49] }),
    divider('flush'),
    resultsTable(
      {
        序: 'position',
        代号: 'englishName',
        名称: 'projectName',
        结果: 'resultValue',
        ...(hasFlagColumn && { 提示: 'tips' }),
        参考范围: 'rangeValue',
        单位: 'unit',
      },
      { firstTableRowCount: 'half' },
    ),
    divider(),
    quarterWidthFields({
      '申请时间：': 'kdsj',
      '接收时间：': 'spcmReceivedDateTime',
      '检验者：': 'reportDoctor',
      '审核者：': 'reviewDoctor',
    }),
    quarterWidthFields({ '采样时间：': 'labPerformedTime', '报告时间：': 'reportDateTime' }),
    row({ '备注：': '' }),
    note('注：该检验结果仅对此标本负责！如对结果有异议，请于一个工作日内与本科室联系。'),
  ],
});

const optionsOfRUVEM: PageOptions = {
  hospital: 'RUVEM',
  isBarcodeNumberBelowTitle: true,
  specimenLabel: '标本：',
  diagnosisField: 'diagnosis',
  sheetClassName: 'open',
};

export const getRUVEMExamTemplate = twoTableLabPage(optionsOfRUVEM);
export const examVALEP = twoTableLabPage({ ...optionsOfRUVEM, hospital: 'VALEP' });
export const getKOVILExamTemplate = twoTableLabPage({
  ...optionsOfRUVEM,
  hospital: 'KOVIL',
  isBarcodeNumberBelowTitle: false,
  watermark: { text: 'KOVIL' },
});

export const examineLEMOV = twoTableLabPage({
  hospital: r => r.hospitalName,
  watermark: hospitalNameWatermark,
});
/** The default layout of a laboratory report, used when a hospital has no layout of its own. */
export const examineDEF = twoTableLabPage({
  hospital: r => r.hospitalAllName,
  watermark: hospitalNameWatermark,
  hasFlagColumn: true,
});
export const examineNOVAL = examineDEF;
