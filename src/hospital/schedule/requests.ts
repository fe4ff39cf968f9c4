import { call } from '../../trelliskit/request';
import { variables } from '../../trelliskit/session';
import { schedule } from '../operations';
import { hasQunorSchedule } from '../rules';
import {
  type Clinic,
  type DutyDoctor,
  readDepartments,
  readDoctor,
  readDutyDoctors,
  readQunorDepartments,
} from './records';

// The two families of platforms are told apart here and in their readers; the screens know only one shape.

export const loadDepartments = () =>
  call(
    schedule.GetClinic,
    { hospitalNo: variables.hospitalNo },
    { read: hasQunorSchedule() ? readQunorDepartments : readDepartments },
  );

/** Who sees patients in a clinic on a day. */
export const loadDutyDoctors = ({ key }: Clinic, visitDateTime: string) =>
  call(schedule.GetOutHospitalInfo, { ...key, visitDateTime }, { read: readDutyDoctors });

export function loadDoctor({ doctorId, doctorCode, deptCode, parentDeptCode, ...doctor }: DutyDoctor) {
  const hospitalNo = doctor.hospitalNo || variables.hospitalNo;
  const fields = hasQunorSchedule()
    ? { doctorId, hospitalNo }
    : { deptCode, doctorCode, hospitalNo, parentDeptCode };
  return call(schedule.GetDoctorDetail, fields, { read: readDoctor });
}
