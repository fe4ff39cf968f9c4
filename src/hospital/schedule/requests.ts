import type { Service } from '../../trelliskit/service';
import { scheduleOperations } from '../operations';
import { usesQunorScheduleApi } from '../rules';
import {
  type Clinic,
  type DutyDoctor,
  parseDepartments,
  parseDoctor,
  parseDutyDoctors,
  parseQunorDepartments,
} from './records';

// The schedule API has two variants (see `usesQunorScheduleApi`). These functions return the same data shape for both.

export const loadDepartments = ({ service, launch, call }: Service) =>
  call(
    scheduleOperations.GetClinic,
    { hospitalNo: launch.hospitalNo },
    { parse: usesQunorScheduleApi(service) ? parseQunorDepartments : parseDepartments },
  );

export const loadDutyDoctors = ({ call }: Service, { requestFields }: Clinic, visitDateTime: string) =>
  call(
    scheduleOperations.GetOutHospitalInfo,
    { ...requestFields, visitDateTime },
    { parse: parseDutyDoctors },
  );

export function loadDoctor(
  { service, launch, call }: Service,
  { doctorId, doctorCode, deptCode, parentDeptCode, ...doctor }: DutyDoctor,
) {
  const hospitalNo = doctor.hospitalNo || launch.hospitalNo;
  const fields = usesQunorScheduleApi(service)
    ? { doctorId, hospitalNo }
    : { deptCode, doctorCode, hospitalNo, parentDeptCode };
  return call(scheduleOperations.GetDoctorDetail, fields, { parse: parseDoctor });
}
