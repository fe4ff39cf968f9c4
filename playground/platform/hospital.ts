import {
  expertEndpoints,
  qunorScheduleEndpoints,
  scheduleEndpoints,
  surgeryEndpoints,
} from '../../src/hospital/endpoints';
import { localDateInDays } from './days';
import type { OperationHandler, PlatformHandlers } from './handlers';

const specialties = '冠心病、高血压、心力衰竭、心律失常的诊断与治疗，心脏康复与二级预防，以及心脏介入治疗。';
const introduction =
  '医学博士，从事心血管内科临床工作二十八年，完成冠状动脉介入手术六千余例。长期关注老年高血压患者的血压管理，主持多项社区慢病随访项目，参与编写基层高血压防治手册。擅长为合并糖尿病、肾功能不全的患者制订个体化用药方案，注重与患者及家属的沟通。门诊时间固定，复诊患者可提前预约。';

const departmentTree = [
  ['内科', ['心血管内科', '消化内科', '呼吸与危重症医学科', '内分泌科']],
  ['外科', ['骨科', '普通外科', '心脏大血管外科']],
  ['妇产科', ['妇科', '产科']],
  ['儿科', ['儿内科']],
] as const;

const doctorNames = ['沈怀瑾', '韩书宁', '迪丽努尔·阿卜杜外力', '周明远'];
const titles = ['主任医师', '副主任医师', '主治医师', ''];

const listDepartments: OperationHandler = () =>
  departmentTree.map(([deptName, clinics], groupIndex) => ({
    name: deptName,
    deptName,
    ...Object.fromEntries(
      ['departmentEasyVos', 'outDeptDzbChildVos'].map(fieldName => [
        fieldName,
        clinics.map((clinic, index) => ({
          name: clinic,
          deptName: clinic,
          departmentId: `D${groupIndex}${index}`,
          deptCode: `D${groupIndex}${index}`,
          parentDeptCode: `P${groupIndex}`,
          hospitalNo: 'H1',
          specialty: index ? '' : specialties.repeat(4),
          deptSpecialty: index ? '' : specialties.repeat(4),
          visitDate: '周一至周五 08:00-17:00',
          visitDateTime: '周一至周五 08:00-17:00',
        })),
      ]),
    ),
  }));

/** Returns the doctors on duty on the requested day. The third day from today has none, to show the empty state. */
const listDoctorsOnDuty: OperationHandler = ({ visitDateTime }) =>
  visitDateTime === localDateInDays(3)
    ? []
    : doctorNames.map((doctorName, index) => ({
        doctorName,
        title: titles[index],
        amStatus: index === 3 ? '' : String(index + 1),
        type: '0',
        doctorId: `DR${index}`,
        doctorCode: `DR${index}`,
        deptCode: 'D00',
        parentDeptCode: 'P0',
      }));

const getDoctor: OperationHandler = ({ doctorId, doctorCode }) => {
  const index = Number(String(doctorId ?? doctorCode).slice(2)) || 0;
  return {
    doctorName: doctorNames[index],
    title: titles[index],
    specialty: index ? '' : specialties,
    goodAt: specialties,
    introduction: index === 2 ? '' : introduction,
    doctorCallDetailVos: [1, 2, 4, 5, 8].map((day, row) => ({
      visitDateTime: `2026-12-2${day} 08:00:00`,
      weekday: String(day % 7 || 7),
      amStatus: ['1', '2', '0', '3', '1'][row],
    })),
  };
};

const scheduleOperations = {
  GetClinic: listDepartments,
  GetOutHospitalInfo: listDoctorsOnDuty,
  GetDoctorDetail: getDoctor,
};

export const scheduleHandlers: PlatformHandlers = {
  endpoints: scheduleEndpoints,
  operations: scheduleOperations,
};
export const qunorScheduleHandlers: PlatformHandlers = {
  endpoints: qunorScheduleEndpoints,
  operations: scheduleOperations,
};

export const expertHandlers: PlatformHandlers = {
  endpoints: expertEndpoints,
  operations: {
    GetdoctorintroUrl: () =>
      ['本部', '东院区', '春和院区'].map((districtName, district) => ({
        districtName,
        districtDeptVos: departmentTree.slice(0, district === 2 ? 0 : 4).map(([name]) => ({
          name,
          introduction,
          districtDoctorVos: doctorNames.map((doctorName, index) => ({
            doctorName,
            title: titles[index],
            deptName: name,
            introduction,
          })),
        })),
      })),
  },
};

/**
 * The number of times that each account has requested the surgery status. To simulate progress, the surgery advances
 * one stage after every two requests, until the surgery is finished.
 */
const requestCounts = new WeakMap<object, number>();
export const surgeryHandlers: PlatformHandlers = {
  endpoints: surgeryEndpoints,
  operations: {
    operateStateUrl: ({ pid }, account) => {
      const member = account.members.find(person => person.pid === pid);
      if (!member) return undefined;
      const requestCount = requestCounts.get(account) ?? 0;
      requestCounts.set(account, requestCount + 1);
      return {
        status: String(Math.min(2, Math.floor(requestCount / 2))),
        patientName: member.name,
        idNo: member.idNo,
        hospitalName: '示范医院东院区',
        deptName: '心脏大血管外科',
        bedNo: '12',
      };
    },
  },
};
