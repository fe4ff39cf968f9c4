import { joinDiagnosesAndReportNames } from '../../choosing';
import { readPhoto } from '../../trelliskit/photos';
import { type Fields, textOf } from '../../trelliskit/rules/json';
import { sexCodeOf } from '../../trelliskit/rules/person';
import type { Service } from '../../trelliskit/service';
import type { DoctorProfile } from '../doctors/doctor';
import type { ScheduleSlot } from '../doctors/schedule';
import type { ApplicationForm } from './form';
import { hasPrefilledQuestionnaire } from './purposes';

/**
 * Returns the `contentType` of an application: 1 if it has earlier visits, 2 if it has only reports, 0 without either.
 */
function contentTypeOf(visits: readonly Fields[], reports: readonly Fields[]) {
  if (visits.length) return 1;
  return reports.length ? 2 : 0;
}

/**
 * Builds the details of a consultation request. The host's chat room gets all of them, and the platform gets those that
 * `buildOrderRequest` doesn't remove.
 */
export function buildApplicationDetails(
  { launch }: Service,
  form: ApplicationForm,
  doctor: DoctorProfile,
  { reserveId }: ScheduleSlot,
) {
  const { app, hospitalNo, userId } = launch;
  const { member, records, purpose, questionnaireResult } = form;
  const visits = records.filter(({ isVisit }) => isVisit).map(({ requestFields }) => requestFields);
  const reports = records.filter(({ isVisit }) => !isVisit).map(({ requestFields }) => requestFields);
  return {
    dUserId: doctor.dUserId,
    mobile: doctor.mobile,
    age: textOf(member?.age),
    appCode: app,
    consultType: 3,
    contentType: contentTypeOf(visits, reports),
    deptName: doctor.deptName,
    deptCode: doctor.deptCode,
    doctorUserId: doctor.doctorId,
    doctorUserName: doctor.realName,
    hospitalNameCn: doctor.hospitalName,
    hospitalNo,
    illnessDesc: form.illnessDesc,
    patientName: member?.name,
    patientSn: member?.patientSn,
    payAmount: doctor.price,
    pid: member?.pid,
    profession: doctor.userTitle,
    sex: sexCodeOf(member?.sex),
    userId,
    pUserId: userId,
    recordList: visits,
    docList: reports,
    visits,
    doctorUserUrl: doctor.headIcon,
    headIcon: doctor.headIcon,
    reserveId,
    diagnosis: joinDiagnosesAndReportNames(records),
    isAllergies: form.isAllergies,
    allergiesDesc: form.isAllergies === '1' ? form.allergiesDesc : '无',
    specailSlowFlag: form.specailSlowFlag,
    ...(purpose && {
      questionUrl: questionnaireResult?.questionUrl ?? '',
      purposeConfigId: purpose.purposeConfigId,
    }),
  };
}
export type ApplicationDetails = ReturnType<typeof buildApplicationDetails>;

/**
 * Builds the request fields for creating the order on the platform: all details of the application, except for those that
 * only the host's chat room needs.
 */
export function buildOrderRequest(
  details: ApplicationDetails,
  attachIds: readonly unknown[],
  { purpose, questionnaireResult }: ApplicationForm,
): Fields {
  const {
    mobile,
    contentType,
    payAmount,
    userId,
    recordList,
    docList,
    doctorUserUrl,
    headIcon,
    ...orderFields
  } = details;
  return {
    ...orderFields,
    attachIds,
    ...(purpose &&
      hasPrefilledQuestionnaire(purpose) && {
        rowDatas: questionnaireResult ? questionnaireResult.rowDatas : [],
      }),
  };
}

/**
 * Reads the photo files and returns them as attachments for the host's chat room. Returns an empty list if a file can't
 * be read.
 */
export function readAttachments({ launch }: Service, photos: readonly string[]) {
  const { app: appCode, hospitalNo, userId } = launch;
  const toAttachment = async (photo: string) => ({
    appCode,
    attach: await readPhoto(photo),
    hospitalNo,
    userId,
  });
  // A read failure can be ignored, because the photos were already uploaded with the order.
  return Promise.all(photos.map(toAttachment)).catch(() => []);
}
