import { defineEndpoints } from '../trelliskit/service/endpoints';
import { faceEndpoints, protocolEndpoints } from '../trelliskit/service/kitEndpoints';

/** The platform endpoints for family members, plus a few for the account, doctor and notification screens. */
export const memberEndpoints = defineEndpoints({
  rows: {
    ...faceEndpoints.rows,
    GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'],
    GetPatientDetail: ['/patientuser/patient/getpatientdetail', '2.0.0'],
    AddPatient: ['/patientuser/patient/addpatient', '2.0.0'],
    EditPatient: ['/patientuser/patient/editpatient', '2.0.0'],
    GetCredentials: ['/patientuser/patient/getCredentials', '2.0.0'],
    DeletePatient: ['/patientuser/patient/delpatient', '2.0.0'],
    DeleteCard: ['/patientuser/patient/delbindcard', '2.0.0'],
    DoctorList: ['/case/doctorinfo/querydoctorforpatientpage', '2.0.0'],
    DoctorVisitList: ['/case/visitrecord/queryvisitrecordofdoctorpage', '2.0.0'],
    Insertrecord: ['/tavelovote/npsscore/insertrecord', '2.0.0'],
    Editdefaultpatient: ['/patientuser/patient/editdefaultpatient', '2.0.0'],
    Getpatientbindedlist: ['/patientuser/patient/getpatientbindedlist', '2.0.0'],
    ActivateAudit: ['/patientuser/identity/addaudit', '2.0.0'],
    Getpushconfig: ['/patientuser/pushconfig/getpushconfig', '2.0.0'],
    Addoruppushconfig: ['/patientuser/pushconfig/addoruppushconfig', '2.0.0'],
    Payaccountlist: ['/pay/valid/payaccountlist', '2.0.0'],
    Payhistorylist: ['/pay/valid/payhistorylist', '2.0.0'],
    Paytest: ['/pay/valid/pay', '2.0.0'],
    Payrefund: ['/pay/valid/refund', '2.0.0'],
    getinformedlist: ['/appinfo/informed/getinformedlist', '2.0.0'],
    servicecodeinformedlist: ['/appinfo/informed/servicecodeinformedlist', '2.0.0'],
    selecttemplate: ['/appinfo/informed/selecttemplate', '2.0.0'],
    queryappallhospitals: ['/appinfo//hospital/queryappallhospitals', '2.0.2'],
    gethospitalcertificatetype: ['/appinfo/hospital/gethospitalcertificatetype', '4.0.0'],
    queryauth: ['/case/outreport/queryauth', '4.0.1'],
    saveauth: ['/case/outreport/saveauth', '4.0.1'],
    updateauthstatus: ['/case/outreport/updateauthstatus', '4.0.0'],
  },
  editions: {
    TIGAM: { GetMemberList: '2.0.1', AddPatient: '2.0.4', GetCredentials: '2.0.1', EditPatient: '2.0.4' },
    VOMAR: { DeleteCard: '4.0.2', DeletePatient: '4.0.2', AddPatient: '4.0.4', EditPatient: '2.0.4' },
    RILOM: { GetMemberList: '2.5.0', AddPatient: '2.0.3', EditPatient: '2.0.2' },
    PAVEK: { AddPatient: '4.0.1', EditPatient: '2.0.4' },
    QUNOR: { AddPatient: '2.0.4' },
    NAPEL: { AddPatient: '2.0.4', EditPatient: '2.0.4' },
  },
});

export const cardEndpoints = defineEndpoints({
  rows: {
    ...protocolEndpoints.rows,
    GetHospitalcards: ['/appinfo/hospital/hospitalcards', '2.0.1'],
    BindCard: ['/patientuser/patient/bindcard', '2.0.0'],
    BindCardRILOM: ['/patientuser/patient/bindrilomcard', '4.0.0'],
    BindIdentity: ['/patientuser/patient/bindidentity', '2.0.0'],
    GetBindPhone: ['/patientuser/patient/getbingcardpatientmobile', '2.0.2'],
    GetSendcode: ['/patientuser/user/sendcode', '2.6.0'],
    GetValidcode: ['/push/sms/validcode', '2.0.0'],
    Getrandomverifyqs: ['/patientuser/patient/getrandomverifyqs', '2.0.0'],
    Getpatientinhospitalinfo: ['/patientuser/patient/getpatientinhospitalinfo', '4.0.0'],
  },
  editions: {
    TIGAM: { BindCard: '2.0.4' },
    RILOM: { BindCard: '2.0.3' },
    PAVEK: { BindCard: '2.0.9', GetBindPhone: '4.0.0' },
    VOMAR: { BindCard: '4.0.7', GetBindPhone: '2.0.3' },
    QUNOR: { BindCard: '2.0.9' },
    RUVEM: { GetBindPhone: '4.0.0' },
    NAPEL: { BindCard: '2.0.7' },
  },
});
