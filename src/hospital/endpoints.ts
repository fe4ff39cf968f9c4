import { endpoints } from '../trelliskit/session/endpoints';

export const surgeryEndpoints = endpoints({
  rows: { operateStateUrl: ['/proc/operate/queryoperaterecord', '2.0.1'] },
});

const newer = { GetClinic: '2.0.1', GetOutHospitalInfo: '2.0.1', GetDoctorDetail: '2.0.1' };

export const scheduleEndpoints = endpoints({
  rows: {
    GetClinic: ['/outsched/department/getdeptdatas', '2.0.0'],
    GetOutHospitalInfo: ['/outsched/clinic/getoutcalls', '2.0.0'],
    GetDoctorDetail: ['/outsched/doctor/doctordetail', '2.0.0'],
  },
  editions: { PELOV: newer, RUVEM: newer, VEKOR: newer },
});

/** The same questions, as the platforms of QUNOR's family want them. */
export const qunorScheduleEndpoints = endpoints({
  rows: {
    GetClinic: ['/outsched/clinic/getclinicdepts', '2.0.0'],
    GetOutHospitalInfo: ['/outsched/schedul/getdeptscheduls', '2.0.0'],
    GetDoctorDetail: ['/outsched/doctor/doctorscheduldetail', '2.0.0'],
  },
});

export const expertEndpoints = endpoints({
  rows: { GetdoctorintroUrl: ['/outsched/doctor/getdoctorintro', '2.0.0'] },
});
