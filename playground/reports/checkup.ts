import { testResults } from './lists';

const examinationResults = [
  ['身高', '165cm'],
  ['体重', '52.5kg'],
  ['血压', '112/70mmHg'],
  ['心肺听诊', '心率72次/分，律齐<br>两肺呼吸音清'],
].map(([testItemName, printValue]) => ({ testItemName, printValue, state: '', valueLimit: '', unit: '' }));

const laboratoryResults = testResults.map(item => ({
  testItemName: item.projectName,
  printValue: item.resultValue,
  state: item.tips,
  valueLimit: item.rangeValue,
  unit: item.unit,
}));

/** Returns a health check-up report for the given patient, with up to `count` laboratory results. */
export const checkupOf = (patient: Record<string, unknown>, count: number) => ({
  baseInfo: {
    testOrgName: patient.serviceAgency,
    testAppId: 'TJ202612200031',
    patientName: patient.patientName,
    patientSex: patient.sex,
    patientAge: patient.patientAge,
    patientPhone: patient.phoneNumberHome,
    patientIdCode: '100000199203140028',
    testAppointmentType: '健康体检',
    checkinTime: patient.visitDate,
  },
  dataInfo: {
    examSuggest:
      '1、轻度贫血：多吃含铁的食物，一个月后复查血常规。<br>2、胆囊结石：低脂饮食，六个月后复查超声。',
    doctorName: '沈嘉禾',
    auditDoctor: '顾清扬',
    itemList: [
      {
        testItemGroupName: '一般检查',
        divisionType: 1,
        doctorName: '许若兰',
        subItemList: examinationResults,
      },
      {
        testItemGroupName: '血常规与生化',
        divisionType: 2,
        testTubeRemark: '血红蛋白偏低。',
        doctorName: '陆小曼',
        subItemList: laboratoryResults.slice(0, count),
      },
    ],
  },
});
