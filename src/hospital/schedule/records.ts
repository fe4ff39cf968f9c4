import { datePart, dayOf, dayText } from '../../trelliskit/rules/dates';
import { fieldsOf, listOf, listParser, recordParser, textOf } from '../../trelliskit/rules/json';

/** Maps the platform's codes to the labels of clinic sessions: cancelled, morning, afternoon and all day. */
const timeFrames: Record<string, string> = { '0': '停诊', '1': '上午', '2': '下午', '3': '全天' };
export const getTimeFrame = (code: unknown): string => timeFrames[textOf(code)] ?? '';

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六', '周日'];
export function getWeekdayText(code: unknown): string {
  const text = textOf(code);
  if (!text || weekdays.includes(text)) return text;
  return weekdays[Number(text)] ?? '';
}

/**
 * Returns the session label (such as "morning") for a doctor or a schedule row. The platform sends the session code in
 * `amStatus` or `type`.
 */
const sessionTimeFrameOf = (raw: unknown) => {
  const { amStatus, type } = fieldsOf(raw);
  return getTimeFrame(textOf(amStatus) || type);
};

export interface Clinic {
  name: string;
  /**
   * The name shown on the clinic's page and on its doctors' pages. It can differ from `name`, which is shown in the
   * department list.
   */
  pageTitle: string;
  specialty: string;
  hoursText: string;
  /** The request fields that identify the clinic to the platform. */
  requestFields: Record<string, unknown>;
}

export interface Department {
  name: string;
  clinics: Clinic[];
}

const pageTitleOf = (clinic: Record<string, unknown>) => textOf(clinic.deptName) || textOf(clinic.name);

/** Parses the departments in the format that the QUNOR, SAVIK and LOPAN editions receive. */
export const parseQunorDepartments = listParser((raw): Department => {
  const { name, departmentEasyVos } = fieldsOf(raw);
  const clinics = listOf<Record<string, unknown>>(departmentEasyVos).map(clinic => ({
    name: textOf(clinic.name),
    pageTitle: pageTitleOf(clinic),
    specialty: textOf(clinic.specialty),
    hoursText: textOf(clinic.visitDateTime),
    requestFields: { departmentId: clinic.departmentId, hospitalNo: clinic.hospitalNo },
  }));
  return { name: textOf(name), clinics };
});

export const parseDepartments = listParser((raw): Department => {
  const { deptName, outDeptDzbChildVos } = fieldsOf(raw);
  const clinics = listOf<Record<string, unknown>>(outDeptDzbChildVos).map(clinic => ({
    name: textOf(clinic.deptName),
    pageTitle: pageTitleOf(clinic),
    specialty: textOf(clinic.deptSpecialty),
    hoursText: textOf(clinic.visitDate),
    requestFields: {
      deptCode: clinic.deptCode,
      flag: '1',
      hospitalNo: clinic.hospitalNo,
      parentDeptCode: clinic.parentDeptCode,
    },
  }));
  return { name: textOf(deptName), clinics };
});

const parseDoctorFields = recordParser({
  doctorName: textOf,
  title: textOf,
  headImg: textOf,
  hospitalNo: textOf,
  doctorId: textOf,
  doctorCode: textOf,
  deptCode: textOf,
  parentDeptCode: textOf,
});

export const parseDutyDoctors = listParser(raw => ({
  ...parseDoctorFields(raw),
  timeFrame: sessionTimeFrameOf(raw),
}));
export type DutyDoctor = ReturnType<typeof parseDutyDoctors>[number];

const parseSessions = listParser(raw => {
  const { visitDateTime, weekday } = fieldsOf(raw);
  return {
    date: datePart(textOf(visitDateTime)),
    weekday: getWeekdayText(weekday),
    timeFrame: sessionTimeFrameOf(raw),
  };
});

export function parseDoctor(raw: unknown) {
  const fields = fieldsOf(raw);
  const { specialty, goodAt, introduction, doctorCallDetailVos, callSchedulingVos } = fields;
  return {
    ...parseDoctorFields(raw),
    skills: textOf(specialty) || textOf(goodAt) || '暂无',
    introduction: textOf(introduction) || '暂无',
    sessions: parseSessions(doctorCallDetailVos ?? callSchedulingVos),
  };
}
export type DoctorDetails = ReturnType<typeof parseDoctor>;

/** Returns the date and weekday of today and of the next six days. */
export const getWeekFromToday = (today = new Date()) =>
  Array.from({ length: 7 }, (_, dayOffset) => {
    const day = new Date(today.getFullYear(), today.getMonth(), today.getDate() + dayOffset);
    return { date: dayText(dayOf(day)), weekday: getWeekdayText(day.getDay()) };
  });
