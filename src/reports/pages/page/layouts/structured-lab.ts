import { divider, flagArrowOf, note, type Page, resultsTable, thirdWidthFields, title } from '../kit';

export const getTIGAMExamTemplate: Page = {
  kind: 'laboratory',
  viewport: 'structured',
  fontSize: 0.17,
  body: [
    title(r => r.hospitalAllName),
    title('检验报告单', 0.22),
    thirdWidthFields({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }),
    thirdWidthFields({ '科室：': 'visitDept', '诊断：': 'reportResult', '标本类型：': 'reportClass' }),
    thirdWidthFields({ '病历号：': 'visitNo', '送检医生：': 'requestDoctor' }),
    divider('flush'),
    resultsTable(
      {
        项目名称: 'projectName',
        结果: 'resultValue',
        单位: 'unit',
        参考值: 'rangeValue',
        提示: ['tips', item => flagArrowOf(item.tips)],
      },
      { firstTableRowCount: 20 },
    ),
    divider(),
    thirdWidthFields({ '采样时间：': 'sampDateTime', '报告时间：': 'reportDateTime' }),
    thirdWidthFields({ '审核者：': 'reviewDoctor', '检验者：': 'performedDoctorName' }),
    note('此报告只对送检标本负责，结果供医生参考'),
  ],
};

export const getNAPELExamTemplate = getTIGAMExamTemplate;
export const getOMVARExamTemplate = getTIGAMExamTemplate;
