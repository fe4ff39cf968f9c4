import { nameMark, note, type Page, type Part, quarters, results, row, rule, title, visitWord } from '../kit';

interface Style extends Pick<Page, 'sheet' | 'title' | 'mark'> {
  hospital: Part;
  /** Whether the barcode number is shown below the title instead of above it. */
  codeBelow?: boolean;
  specimen?: string;
  diagnosis?: 'diagnosis' | 'clinicDiagnosis';
  /** Whether the tables have a column that flags high and low results. */
  tips?: boolean;
}

const code = (look?: string) => row({ '条码号：': 'reportNo' }, { look });

/** Builds a laboratory page with the results split evenly between two tables. */
const halvedLab = ({
  hospital,
  codeBelow,
  specimen = '标本类型：',
  diagnosis = 'clinicDiagnosis',
  tips,
  ...page
}: Style): Page => ({
  kind: 'laboratory',
  title: '检验报告',
  sheet: 'open px900',
  ...page,
  body: [
    !codeBelow && code(),
    title([hospital, '检验报告单'], 0.24),
    codeBelow && code('centred'),
    quarters({
      '姓名：': 'patientName',
      '病人类型：': r => visitWord(r.visitType),
      [specimen]: 'reportClass',
      '标本号：': 'partFirstClassCode',
    }),
    quarters({
      '性别：': 'sex',
      '病人号：': 'patientId',
      '床号：': 'bedLabel',
      '申请医生：': 'requestDoctor',
    }),
    row({ '年龄：': 'patientAge', '科室：': 'reqDept', '诊断：': diagnosis }, { width: [24, 24, 49] }),
    rule('flush'),
    results(
      {
        序: 'position',
        代号: 'englishName',
        名称: 'projectName',
        结果: 'resultValue',
        ...(tips && { 提示: 'tips' }),
        参考范围: 'rangeValue',
        单位: 'unit',
      },
      { split: 'half' },
    ),
    rule(),
    quarters({
      '申请时间：': 'kdsj',
      '接收时间：': 'spcmReceivedDateTime',
      '检验者：': 'reportDoctor',
      '审核者：': 'reviewDoctor',
    }),
    quarters({ '采样时间：': r => r.sampDateTime || r.labPerformedTime, '报告时间：': 'reportDateTime' }),
    row({ '备注：': '' }),
    note('注：该检验结果仅对此标本负责！如对结果有异议，请于一个工作日内与本科室联系。'),
  ],
});

const ofRUVEM: Style = {
  hospital: 'RUVEM',
  codeBelow: true,
  specimen: '标本：',
  diagnosis: 'diagnosis',
  sheet: 'open',
};

export const getRUVEMExamTemplate = halvedLab(ofRUVEM);
export const examVALEP = halvedLab({ ...ofRUVEM, hospital: 'VALEP' });
export const getKOVILExamTemplate = halvedLab({
  ...ofRUVEM,
  hospital: 'KOVIL',
  codeBelow: false,
  mark: { text: 'KOVIL' },
});

export const examineLEMOV = halvedLab({ hospital: r => r.hospitalName, mark: nameMark });
/** The default layout of a laboratory report, used when a hospital has no layout of its own. */
export const examineDEF = halvedLab({ hospital: r => r.hospitalAllName, mark: nameMark, tips: true });
export const examineNOVAL = examineDEF;
