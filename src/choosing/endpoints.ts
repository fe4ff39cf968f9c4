import { defineEndpoints } from '../trelliskit/service/endpoints';

const queryString = '?plat=RN&partner=qv100000&format=json';

export const choosingEndpoints = defineEndpoints({
  rows: {
    /** Returns whether a consultation or nursing visit requires a member with a hospital card. */
    GetBindcardConfig: ['/furthnursing/patientorder/getbindcardconfig', '2.0.0'],
    /**
     * Returns an access token. Requests for nursing questionnaires and for hospital visit documents need this token.
     */
    Token: ['/token?partner=qv100000', ''],
    /** Not called anywhere yet. */
    Querypatientbindcard: ['/patientuser/patient/querypatientbindcard', '2.0.0'],
  },
});

const versionsForRILOM = {
  Getmedicalrecordpage: '2.0.3',
  Doctorgetmedicalrecordpage: '2.0.2',
  DetailEmr: '2.0.1',
} as const;

/**
 * Endpoints for browsing earlier visits and their documents. Use them through `browseEndpointOf` in operations.ts.
 * Don't add this table to a service's `endpoints` list, because some of its operation names clash with names in other
 * tables.
 */
export const browseEndpoints = defineEndpoints({
  rows: {
    Queryvisitrecordpage: [`/case/visitrecord/queryvisitrecordpage${queryString}`, '2.0.3'],
    Queryvisitrecorddetailwithdocindexs: [
      `/case/visitrecord/queryvisitrecorddetailwithdocindexs${queryString}`,
      '1.0.0',
    ],
    Queryreporttypeview: [`/case/doc/queryreporttypeview${queryString}`, '2.0.0'],
    Querydocindexpage: [`/case/doc/querydocindexpage${queryString}`, '2.0.0'],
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

    // The operations below are not called anywhere yet.
    Queryvisitrecorddetail: [`/case/visitrecord/queryvisitrecorddetail${queryString}`, '2.0.0'],
    Getvisitrecord: ['/furthconsult/medicalrecord/getvisitrecord', '2.0.0'],
    GetDocRecipeorderDetail: ['/furthconsult/recipeorder/getdocrecipeorderdetail', '2.0.0'],
  },
  // Some editions and hospitals need different API versions, mostly for online visits.
  editions: {
    RILOM: versionsForRILOM,
    RILOM_DOCTOR: versionsForRILOM,
    RILOM_NURSE: versionsForRILOM,
    RUVEM_DOCTOR: { Doctorgetmedicalrecordpage: '2.0.0' },
  },
  hospitals: {
    MOLEV: { Doctorgetmedicalrecordpage: '2.0.0' },
    SAVIK: { Doctorgetmedicalrecordpage: '2.0.0' },
    TUMEK: { Doctorgetmedicalrecordpage: '2.0.0' },
    PERAV: { Doctorgetmedicalrecordpage: '2.0.0' },
  },
});
