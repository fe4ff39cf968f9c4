import {
  ageText,
  conclusion,
  findings,
  halfWidthFields,
  logoWatermarkOnSheets,
  type Page,
  type Part,
  row,
  textOf,
  thirdWidthFields,
  title,
  withDividers,
} from '../kit';

const examinationPage = (heightRatio: number, ...parts: Part[]): Page => ({
  kind: 'examination',
  title: '检查报告',
  heightRatio,
  fontSize: 0.16,
  body: withDividers([title(r => r.hospitalAllName, 0.2), title(r => r.reportName, 0.18)], ...parts),
});

const standardExaminationPage = (heightRatio: number) =>
  examinationPage(
    heightRatio,
    [
      thirdWidthFields({ '患者姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }),
      thirdWidthFields({ '科室：': 'visitDept', '病历号：': 'visitNo', '检查时间：': 'visitDateTime' }),
    ],
    [findings({ '所见：': 'reportImpression' }, 3), conclusion({ '诊断：': 'reportResult' }, 3)],
    thirdWidthFields(
      { '报告时间：': 'reportDateTime', '审核医生：': 'reviewDoctor', '报告医生：': 'reportDoctor' },
      'bold',
    ),
  );

export const getTIGAMInspectTmplate = standardExaminationPage(1.81);
export const getNAPELInspectTmplate = standardExaminationPage(1.41);
export const getOMVARInspectTmplate = getNAPELInspectTmplate;

export const getQUNORInspectTmplate = examinationPage(
  1.41,
  [
    row(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': r => ageText(r.patientAge),
        '影像号：': 'imageAccNo',
      },
      { width: [32, 15, 15, 32] },
    ),
    thirdWidthFields({ '科室：': 'visitDept', '床号：': 'bedLabel', '检查时间：': 'visitDateTime' }),
    halfWidthFields({
      '住院号：': 'visitNo',
      // `checkNo` starts with the outpatient visit number, followed by "_".
      '门诊流水号：': r => textOf(r.checkNo).split('_', 1)[0],
    }),
  ],
  [
    row({ '检查项目：': 'reportName' }, { className: 'bold' }),
    findings({ '影像表现：': 'reportImpression' }, 3),
    conclusion({ '印象：': 'reportResult' }, 3),
  ],
  thirdWidthFields(
    { '报告医生：': 'reportDoctor', '审核医生：': 'reviewDoctor', '审核时间：': 'reportDateTime' },
    'bold',
  ),
);
export const getRILOMInspectTmplate: Page = { ...getQUNORInspectTmplate, watermark: logoWatermarkOnSheets };
export const getWENAKInspectTmplate = getRILOMInspectTmplate;
