import { memberEndpoints } from '../../src/patients/endpoints';
import type { Answers } from './answers';
import { pageOf } from './pages';
import { departments, names, visitsTo } from './visitList';

const titles = ['主任医师', '副主任医师', '主治医师', ''];
/** Returns a member's doctors: 45 for the account holder, none for the child and 3 for everyone else. */
const doctorsOf = (pid: unknown) =>
  Array.from({ length: pid === 'p-1001' ? 45 : pid === 'p-1002' ? 0 : 3 }, (_, place) => ({
    doctorId: `D${place}`,
    doctorName: names[place % names.length],
    eduationTitle: titles[place % titles.length],
    visitTimes: place ? String(9 - (place % 9)) : '200',
    dept: departments[place % departments.length],
    hospitalName: place % 4 === 2 ? '示范医院东院区' : '示范医院',
    hospitalNo: 'H1',
  }));

export const doctorAnswers: Answers = {
  endpoints: memberEndpoints,
  operations: {
    DoctorList: ({ pid, ...asked }, { members }) => pageOf(members.length ? doctorsOf(pid) : [], asked),
    DoctorVisitList: ({ doctorId, hospitalNo, ...asked }) => pageOf(visitsTo(doctorId, hospitalNo), asked),
  },
};
