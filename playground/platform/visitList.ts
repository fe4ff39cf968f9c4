import { dayBefore, reportsOf } from './reportList';

export const names = ['沈怀瑾', '韩书宁', '迪丽努尔·阿卜杜外力', '周明远', '陈思远', '何静'];
export const departments = [
  '心血管内科',
  '内分泌科',
  '老年医学科',
  '血液净化中心',
  '心脏大血管外科重症监护病房',
];

const kinds = {
  1: 'examine',
  2: 'inspect',
  4: 'pathology',
  5: 'recipe',
  6: 'medical_record',
  7: 'physical_examination',
};

/** Counts the sample reports of each type in `kinds`. Returns text such as "examine:32,inspect:4". */
function countKinds() {
  const reports = reportsOf('');
  return Object.entries(kinds)
    .map(([type, kind]) => `${kind}:${reports.filter(({ reportType }) => reportType === type).length}`)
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
export function visitsTo(doctorId: unknown, hospitalNo: unknown) {
  const icons = countKinds();
  return Array.from({ length: doctorId === 'D0' ? 200 : 4 }, (_, place) => {
    const stay = place % 4 === 1;
    const known = {
      doctorName: names[Number(String(doctorId).slice(1)) % names.length],
      visitDept: departments[place % departments.length],
      hospitalName: '示范医院',
      endDateTime: `${dayBefore(place * 9)} 10:30:00`,
    };
    return {
      visitId: `V${place}`,
      patientId: '00328817',
      hospitalNo,
      visitType: String(place % 5),
      startDateTime: `${dayBefore(place * 9 + (stay ? 7 : 0))} 08:00:00`,
      ...(place % 10 === 6 ? {} : known),
      diagnosis: diagnoses[place % diagnoses.length],
      mainDiagnosis: diagnoses[place % diagnoses.length],
      icons: place % 5 === 3 ? null : place % 5 === 2 ? 'recipe:2,other:1' : icons,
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
  VisiteDic: JSON.stringify({ ...visitsTo('D0', hospitalNo)[1], hospitalName: '示范医院东院区' }),
});
