import { defineEndpoints } from '../trelliskit/service/endpoints';

export const recordEndpoints = defineEndpoints({
  rows: {
    GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'],
    GetPatientDetail: ['/patientuser/patient/getpatientdetail', '2.0.0'],
    GetPatientEmrList: ['/case/sbcase/list', '2.0.0'],
    GetDeptList: ['/case/sbcase/getdeparts', '2.0.0'],
    getReports: ['/case/sbcase/getreports', '2.0.0'],
    DetailEmr: ['/case/sbcase/detail', '2.0.0'],
    DownloadDoc: ['/case/sbcase/downloaddoc', '2.0.0'],
    CreateEmr: ['/case/sbcase/add', '2.0.0'],
    UploadDoc: ['/case/sbcase/uploaddoc', '2.0.0'],
    UpdateEmr: ['/case/sbcase/update', '2.0.0'],
    UpdateDoc: ['/case/sbcase/updatedoc', '2.0.0'],
    DeleteEmr: ['/case/sbcase/delete', '2.0.0'],
    DeleteEmrDoc: ['/case/sbcase/deletedoc', '2.0.0'],
    kDocStreamOC: ['/case/report/stream?plat=RN&partner=qv100000&format=json', '2.0.0'],
  },
  editions: {
    RILOM: { GetMemberList: '2.0.2', DetailEmr: '2.0.1', UpdateEmr: '2.0.1' },
  },
});
