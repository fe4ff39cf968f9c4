import { endpoints } from '../trelliskit/session/endpoints';

const query = '?plat=RN&partner=qv100000&format=json';

/** Whether a consultation or a nurse's visit needs a member with a card. */
export const choosingEndpoints = endpoints({
  rows: { GetBindcardConfig: ['/furthnursing/patientorder/getbindcardconfig', '2.0.0'] },
});

/**
 * Where earlier visits and their documents are found. Never installed with a service: other services have operations
 * of the same names in other versions.
 */
export const browseEndpoints = endpoints({
  rows: {
    Queryvisitrecordpage: [`/case/visitrecord/queryvisitrecordpage${query}`, '2.0.3'],
    Queryvisitrecorddetailwithdocindexs: [
      `/case/visitrecord/queryvisitrecorddetailwithdocindexs${query}`,
      '1.0.0',
    ],
    Queryreporttypeview: [`/case/doc/queryreporttypeview${query}`, '2.0.0'],
    Querydocindexpage: [`/case/doc/querydocindexpage${query}`, '2.0.0'],
    MOLEVQuerydocindexpage: ['/case/doc/querydocindexpage', '2.0.1'],
    Getvisitrecordpage: ['/furthconsult/medicalrecord/getvisitrecordpage', '2.0.1'],
    Getmedicalrecordpage: ['/furthconsult/medicalrecord/getmedicalrecordpage', '2.0.1'],
    Getmedicalrecorddetail: ['/furthconsult/medicalrecord/getmedicalrecorddetail', '2.0.1'],
    Doctorgetvisitrecordpage: ['/furthconsult/medicalrecord/doctorgetvisitrecordpage', '2.0.2'],
    Doctorgetmedicalrecordpage: ['/furthconsult/medicalrecord/doctorgetmedicalrecordpage', '2.0.1'],
    GetPatientEmrList: ['/case/sbcase/list', '2.0.0'],
    DetailEmr: ['/case/sbcase/detail', '2.0.0'],
    QueryHospitalInfo: ['/appinfo/hospital/queryappallhospitals', '2.0.1'],
    GetNearlay: ['/furthconsult/recipeorder/getnearlay', '2.0.0'],
  },
  editions: {
    RILOM: { Getmedicalrecordpage: '2.0.3', DetailEmr: '2.0.1' },
    RILOM_DOCTOR: { Getmedicalrecordpage: '2.0.3', DetailEmr: '2.0.1' },
    RILOM_NURSE: { Getmedicalrecordpage: '2.0.3', DetailEmr: '2.0.1' },
  },
});

/**
 * What doctors of the internet hospital offer, with all that follows: consultations, prescriptions, inspections,
 * deliveries and home nursing. The services behind them install the same table.
 */
export const consultEndpoints = endpoints({
  rows: {
    Getdeptlist: ['/furthconsult/scheduleconfig/getdeptlist', '2.0.1'],
    Getdeptexportlist: ['/furthconsult/scheduleconfig/getdeptexportlist', '2.0.1'],
    Appearscheduledept: ['/furthconsult/scheduleconfig/appearscheduledept', '2.0.0'],
    Getstandardhospdepts: ['/case/dept/getstandardhospdepts', '2.0.0'],
    GetDoctorList: ['/furthconsult/furthconsult/getdoctorlist', '2.0.0'],
    Getmajordoctorlist: ['/furthconsult/furthconsult/getmajordoctorlist', '2.0.0'],
    GetMyDoctorList: ['/furthconsult/furthconsult/getmydoctorlist', '2.0.0'],
    Getdoctorexportlist: ['/furthconsult/furthdoctor/getdoctorexportlist', '2.0.0'],
    Getdoctorinfo: ['/furthconsult/furthconsult/getdoctorinfo', '2.0.0'],
    Collectdoctor: ['/consult/doctor/collectdoctor', '2.0.0'],
    Cancelcollectdoctor: ['/consult/doctor/cancelcollectdoctor', '2.0.0'],
    Getdoctorremarkpage: ['/furthconsult/evaluate/getdoctorremarkpage', '2.0.0'],
    Deletedoctorcache: ['/furthconsult/furthconsult/deletedoctorcache', '2.0.0'],
    Getschedlecalendar: ['/furthconsult/scheduleconfig/getschedlecalendar', '2.0.0'],
    Getdoctordetail: ['/furthconsult/scheduleconfig/getdoctordetail', '2.0.0'],
    Savereserve: ['/furthconsult/furthconsult/savereserve', '2.0.3'],
    AddOrderConsult: ['/furthconsult/furthconsult/addorder', '2.0.3'],
    Uploadattach: ['/furthconsult/furthconsult/uploadattach', '2.0.0'],
    NucleicPurpose: ['/furthconsult/purpose/getpurposelist', '2.0.0'],
    GetAds: ['/appinfo/getAds', '2.0.1'],
    SelectPatientList: ['/case2/case2/patient/selectpatientlist', '2.0.0'],

    Getfurthorderpatientlist: ['/furthconsult/furthconsult/getfurthorderpatientlist', '2.0.0'],
    GetReport: ['/furthconsult/furthconsult/report', '2.0.0'],
    Getwaitvisit: ['/furthconsult/furthconsult/getwaitvisit', '2.0.0'],
    Gethistroyvisit: ['/furthconsult/furthconsult/gethistroyvisit', '2.0.0'],
    Geteasyvisitdetail: ['/furthconsult/furthconsult/geteasyvisitdetail', '2.0.0'],
    Getvisitdetail: ['/furthconsult/furthconsult/getvisitdetail', '2.0.0'],
    Cancelconsultatpayment: ['/furthconsult/furthconsult/cancelconsultatpayment', '2.0.0'],
    Getsurplusnoticescount: ['/furthconsult/furthconsult/getsurplusnoticescount', '2.0.0'],
    Getrecipedetail: ['/furthconsult/furthconsult/getrecipedetail', '2.0.0'],
    nrGetmedicalrecord: ['/furthconsult/medicalrecord/getmedicalrecord', '2.0.0'],

    Getunaccomplished: ['/furthconsult/recipeorder/getunaccomplished', '2.0.3'],
    Getcomplished: ['/furthconsult/recipeorder/getcomplished', '2.0.0'],
    GetPatrecipeorderdetail: ['/furthconsult/recipeorder/getpatrecipeorderdetail', '2.0.0'],
    Cancelorder: ['/furthconsult/recipeorder/cancelorder', '2.0.0'],
    Saverecipeordergetway: ['/furthconsult/recipeorder/saverecipeordergetway', '2.0.0'],
    Getdrugstores: ['/drug/drugstore/getdrugstores', '2.0.1'],
    Queryrote: ['/furthconsult/recipeorder/queryrote', '2.0.1'],
    Querydeliveryamount: ['/furthconsult/recipeorder/querydeliveryamount', '2.0.0'],

    Queryorderlist: ['/furthconsult/applicationorder/queryorderlist', '2.0.0'],
    Queryorderdetail: ['/furthconsult/applicationorder/queryorderdetail', '2.0.0'],
    Patientcancelpay: ['/furthconsult/applpay/patientcancelpay', '2.0.0'],
    OrderPrice: ['/furthconsult/applpay/wechatpay', '2.0.1'],

    Queryreceiveaddresspage: ['/delivery/receiveaddress/queryreceiveaddresspage', '2.0.0'],
    Commintorupdatereceiveaddress: ['/delivery/receiveaddress/commintorupdatereceiveaddress', '2.0.1'],
    Delreceiveaddress: ['/delivery/receiveaddress/delreceiveaddress', '2.0.0'],

    ...choosingEndpoints.rows,
    GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'],
    UserProtocolTemplate: ['/appinfo/informed/selecttemplate', '2.0.0'],
    ConfirmUserProtocol: ['/patientuser/user/confirminformed', '2.0.1'],

    Querycategorys: ['/furthnursing/category/querycategorys', '2.0.0'],
    Querycategoryservices: ['/furthnursing/service/querycategoryservices', '2.0.1'],
    Querypopularservices: ['/furthnursing/service/querypopularservices', '2.0.0'],
    Queryservicedetail: ['/furthnursing/consum/queryservicedetail', '2.0.0'],
    Queryconsumbyservice: ['/furthnursing/consum/queryconsumbyservice', '2.0.0'],
    Queryassesslistbypatinet: ['/furthnursing/assess/queryassesslistbypatinet', '2.0.0'],
    Savenursingorder: ['/furthnursing/nursingorder/savenursingorder', '4.0.0'],
    nurseUploadattach: ['/furthnursing/nursingorder/uploadattach', '2.0.0'],
    Gettrafficfree: ['/furthnursing/common/gettrafficfree', '4.0.0'],
    Submitevaluate: ['/furthnursing/patientorder/submitevaluate', '2.0.0'],
    NGetrecordinfo: ['/furthnursing/careservice/getrecordinfo', '2.0.0'],
    NGetnurseorderlist: ['/furthnursing/patientorder/getnurseorderlist', '2.0.0'],
    NQuerynusringorderdetail: ['/furthnursing/nursingorder/querynusringorderdetail', '2.0.1'],
    NQueryconsumedetail: ['/furthnursing/consumdetail/queryconsumedetail', '2.0.1'],
    NCancelorder: ['/furthnursing/nursingorder/cancelorder', '2.0.0'],
    /** What some of the platform's own pages want to see. */
    Token: ['/token?partner=qv100000', ''],
    QueryList: [`/furthnursing/question/queryList${query}`, '1.0.0'],
  },
  editions: {
    RILOM: {
      GetMemberList: '2.5.0',
      NGetnurseorderlist: '2.5.0',
      Queryassesslistbypatinet: '2.5.0',
      Gethistroyvisit: '2.5.0',
      Getwaitvisit: '2.5.0',
      GetDoctorList: '2.5.0',
      GetMyDoctorList: '2.5.0',
      Getdoctorinfo: '2.5.1',
      Getdoctorexportlist: '2.5.0',
      Getdoctorremarkpage: '2.5.0',
      Getcomplished: '2.0.2',
      Queryorderlist: '2.0.3',
      Queryorderdetail: '2.0.3',
    },
    TIGAM: { GetMemberList: '2.0.1' },
  },
});
