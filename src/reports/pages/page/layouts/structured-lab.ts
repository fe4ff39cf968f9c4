import { hint, note, type Page, results, rule, thirds, title } from '../kit';

/** A laboratory page with no row numbers. Results after the first 20 go into a second table. */
export const getTIGAMExamTemplate: Page = {
  kind: 'laboratory',
  viewport: 'structured',
  text: 0.17,
  body: [
    title(r => r.hospitalAllName),
    title('检验报告单', 0.22),
    thirds({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }),
    thirds({ '科室：': 'visitDept', '诊断：': 'reportResult', '标本类型：': 'reportClass' }),
    thirds({ '病历号：': 'visitNo', '送检医生：': 'requestDoctor' }),
    rule('flush'),
    results(
      {
        项目名称: 'projectName',
        结果: 'resultValue',
        单位: 'unit',
        参考值: 'rangeValue',
        提示: ['tips', item => hint(item.tips)],
      },
      { split: 20 },
    ),
    rule(),
    thirds({ '采样时间：': 'sampDateTime', '报告时间：': 'reportDateTime' }),
    thirds({ '审核者：': 'reviewDoctor', '检验者：': 'performedDoctorName' }),
    note('此报告只对送检标本负责，结果供医生参考'),
  ],
};

export const getNAPELExamTemplate = getTIGAMExamTemplate;
export const getOMVARExamTemplate = getTIGAMExamTemplate;
