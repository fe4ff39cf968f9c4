import { defineEndpoints } from './endpoints';

// Platform operations that the shared code in `trelliskit` calls. A service can use `installEndpoints` to override the
// URL and version of any operation here except `SearchAreas`.

/** Platform operations for face verification. */
export const faceEndpoints = defineEndpoints({
  rows: {
    GetAuditToken: ['/patientuser/identity/getaudittoken', '2.0.1'],
    GetAuthorizeToken: ['/patientuser/identity/getauthorizetoken', '2.0.1'],
    GetFaceAuthorize: ['/patientuser/identity/authorizenotify', '2.0.0'],
    Auditnotify: ['/patientuser/identity/auditnotify', '2.0.0'],
    Openprivacy: ['/patientuser/privacy/openprivacy', '2.0.0'],
    Closeprivacy: ['/patientuser/privacy/closeprivacy', '2.0.0'],
    DeleteAudit: ['/patientuser/identity/delaudit', '2.0.0'],
    BindCard: ['/patientuser/patient/bindcard', '2.0.0'],
  },
});

export const protocolEndpoints = defineEndpoints({
  rows: {
    UserProtocolTemplate: ['/appinfo/informed/selecttemplate', '2.0.0'],
    ConfirmUserProtocol: ['/patientuser/user/confirminformed', '2.0.1'],
  },
});

/**
 * Platform operations that read a hospital's settings and list the account's patients at that hospital. The operations
 * are the same in every edition.
 */
export const settingEndpoints = defineEndpoints({
  rows: {
    checkhospitalappservice: ['/appinfo/checkhospitalappservice', '2.0.0'],
    gethospbindmode: ['/appinfo/hospital/gethospbindmode', '4.0.0'],
    querypatientinfolist: ['/patientuser/patient/querypatientinfolist', '4.0.0'],
  },
});

export const areaEndpoints = defineEndpoints({
  rows: { SearchAreas: ['/baseinfo/area/searchareas', '2.0.0'] },
});
