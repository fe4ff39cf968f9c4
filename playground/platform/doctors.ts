import { memberEndpoints } from '../../src/patients/endpoints';
import type { PlatformHandlers } from './handlers';
import { pageOf } from './pages';
import { departments, doctorNames, visitsToDoctor } from './visitList';

const titles = ['主任医师', '副主任医师', '主治医师', ''];
/** The number of doctors of the account holder and of the child. Everyone else has three. */
const doctorCounts: Record<string, number> = { 'p-1001': 45, 'p-1002': 0 };

const doctorsOf = (pid: unknown) =>
  Array.from({ length: doctorCounts[String(pid)] ?? 3 }, (_, index) => ({
    doctorId: `D${index}`,
    doctorName: doctorNames[index % doctorNames.length],
    eduationTitle: titles[index % titles.length],
    visitTimes: index ? String(9 - (index % 9)) : '200',
    dept: departments[index % departments.length],
    hospitalName: index % 4 === 2 ? '示范医院东院区' : '示范医院',
    hospitalNo: 'H1',
  }));

export const doctorHandlers: PlatformHandlers = {
  endpoints: memberEndpoints,
  operations: {
    DoctorList: ({ pid, ...paging }, { members }) => pageOf(members.length ? doctorsOf(pid) : [], paging),
    DoctorVisitList: ({ doctorId, hospitalNo, ...paging }) =>
      pageOf(visitsToDoctor(doctorId, hospitalNo), paging),
  },
};
