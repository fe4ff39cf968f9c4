import { defineEndpoints } from '../trelliskit/service/endpoints';

export const surgeryEndpoints = defineEndpoints({
  rows: { operateStateUrl: ['/proc/operate/queryoperaterecord', '2.0.1'] },
});

const newerVersions = { GetClinic: '2.0.1', GetOutHospitalInfo: '2.0.1', GetDoctorDetail: '2.0.1' };

export const scheduleEndpoints = defineEndpoints({
  rows: {
    GetClinic: ['/outsched/department/getdeptdatas', '2.0.0'],
    GetOutHospitalInfo: ['/outsched/clinic/getoutcalls', '2.0.0'],
    GetDoctorDetail: ['/outsched/doctor/doctordetail', '2.0.0'],
  },
  editions: { PELOV: newerVersions, RUVEM: newerVersions, VEKOR: newerVersions },
});

/** Replaces `scheduleEndpoints` in the QUNOR, SAVIK and LOPAN editions, which use different URLs. */
export const qunorScheduleEndpoints = defineEndpoints({
  rows: {
    GetClinic: ['/outsched/clinic/getclinicdepts', '2.0.0'],
    GetOutHospitalInfo: ['/outsched/schedul/getdeptscheduls', '2.0.0'],
    GetDoctorDetail: ['/outsched/doctor/doctorscheduldetail', '2.0.0'],
  },
});

/** Operations for discharge medicines and their usage instructions. */
export const dischargeEndpoints = defineEndpoints({
  rows: {
    /**
     * Overrides the operation of the `patients` module, whose version depends on the edition. The discharge service
     * always uses 2.0.0.
     */
    GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'],
    OutHospiHistory: ['/case/visitrecord/queryvisitrecordpage', '2.0.3'],
    OutHospiInfo: ['/case/outhosmedicine/getouthospitalmedicine', '2.0.0'],
    UsageInfo: ['/case/outhosmedicine/detailmedicine', '2.0.0'],
    Saveoutmedicinehits: ['/case/outhosmedicine/saveoutmedicinehits', '2.0.0'],
    PdfSendmail: ['/case/outhosmedicine/sendmail', '4.0.0'],
    PdfDownloadpdf: ['/case/outhosmedicine/downloadpdf', '4.0.0'],
  },
  editions: { TIGAM: { UsageInfo: '2.0.1' } },
});

export const medicationGuideEndpoints = defineEndpoints({
  rows: {
    kGetlatelyspecialdrug: ['/case/specialdrugs/getlatelyspecialdrug', '2.0.0'],
    kSerachspecialdrug: ['/case/specialdrugs/serachspecialdrug', '2.0.0'],
  },
});

export const expertEndpoints = defineEndpoints({
  rows: { GetdoctorintroUrl: ['/outsched/doctor/getdoctorintro', '2.0.0'] },
});
