import { dateBefore, reportsOf } from './reportList';

export const doctorNames = ['沈怀瑾', '韩书宁', '迪丽努尔·阿卜杜外力', '周明远', '陈思远', '何静'];
export const departments = [
  '心血管内科',
  '内分泌科',
  '老年医学科',
  '血液净化中心',
  '心脏大血管外科重症监护病房',
];

const iconNames = {
  1: 'examine',
  2: 'inspect',
  4: 'pathology',
  5: 'recipe',
  6: 'medical_record',
  7: 'physical_examination',
};

/** Counts the sample reports of each type in `iconNames`. Returns text such as "examine:32,inspect:4". */
function countReportsByType() {
  const reports = reportsOf('');
  return Object.entries(iconNames)
    .map(
      ([type, iconName]) => `${iconName}:${reports.filter(({ reportType }) => reportType === type).length}`,
    )
    .join(',');
}

const diagnoses = [
  '冠状动脉粥样硬化性心脏病',
  '高血压病2级（高危），冠状动脉支架植入术后，2型糖尿病',
  '急性胃肠炎',
  '',
];

/**
 * Returns sample visits to a doctor. Every fourth visit lasts a week. Every tenth visit has no doctor, department,
 * hospital name or end time.
 */
export function visitsToDoctor(doctorId: unknown, hospitalNo: unknown) {
  const icons = countReportsByType();
  return Array.from({ length: doctorId === 'D0' ? 200 : 4 }, (_, index) => {
    const isStay = index % 4 === 1;
    const doctorFields = {
      doctorName: doctorNames[Number(String(doctorId).slice(1)) % doctorNames.length],
      visitDept: departments[index % departments.length],
      hospitalName: '示范医院',
      endDateTime: `${dateBefore(index * 9)} 10:30:00`,
    };
    return {
      visitId: `V${index}`,
      patientId: '00328817',
      hospitalNo,
      visitType: String(index % 5),
      startDateTime: `${dateBefore(index * 9 + (isStay ? 7 : 0))} 08:00:00`,
      ...(index % 10 === 6 ? {} : doctorFields),
      diagnosis: diagnoses[index % diagnoses.length],
      mainDiagnosis: diagnoses[index % diagnoses.length],
      icons: [icons, icons, 'recipe:2,other:1', null, icons][index % 5],
      isEvaluate: '1',
      followUpStatus: '2',
    };
  });
}

/**
 * Returns the launch parameters for the visit details screen. The sample visit is a hospital stay that hasn't been
 * rated and whose follow-up form hasn't been submitted.
 */
export const visitLaunch = (hospitalNo: string) => ({
  VisiteDic: JSON.stringify({ ...visitsToDoctor('D0', hospitalNo)[1], hospitalName: '示范医院东院区' }),
});
