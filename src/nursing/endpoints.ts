import { defineEndpoints } from '../trelliskit/service/endpoints';

const query = '?plat=RN&partner=qv100000&format=json';

export const nursingEndpoints = defineEndpoints({
  rows: {
    GetAds: ['/appinfo/getAds', '2.0.1'],
    Querycategorys: ['/furthnursing/category/querycategorys', '2.0.0'],
    Querycategoryservices: ['/furthnursing/service/querycategoryservices', '2.0.1'],
    Querypopularservices: ['/furthnursing/service/querypopularservices', '2.0.0'],
    Queryservicedetail: ['/furthnursing/consum/queryservicedetail', '2.0.0'],
    Queryconsumbyservice: ['/furthnursing/consum/queryconsumbyservice', '2.0.0'],
    Queryassesslistbypatinet: ['/furthnursing/assess/queryassesslistbypatinet', '2.0.0'],
    /**
     * Loads the assessments for the view-only list. This entry duplicates `Queryassesslistbypatinet` so that the list
     * uses version 2.0.0 in every edition.
     */
    NurseList: ['/furthnursing/assess/queryassesslistbypatinet', '2.0.0'],
    Savenursingorder: ['/furthnursing/nursingorder/savenursingorder', '4.0.0'],
    nurseUploadattach: ['/furthnursing/nursingorder/uploadattach', '2.0.0'],
    Submitevaluate: ['/furthnursing/patientorder/submitevaluate', '2.0.0'],
    NGetrecordinfo: ['/furthnursing/careservice/getrecordinfo', '2.0.0'],
    NGetnurseorderlist: ['/furthnursing/patientorder/getnurseorderlist', '2.0.0'],
    NQuerynusringorderdetail: ['/furthnursing/nursingorder/querynusringorderdetail', '2.0.1'],
    NQueryconsumedetail: ['/furthnursing/consumdetail/queryconsumedetail', '2.0.1'],
    NCancelorder: ['/furthnursing/nursingorder/cancelorder', '2.0.0'],
    QueryList: [`/furthnursing/question/queryList${query}`, '1.0.0'],
    /**
     * `AddPatient` and `GetCredentials` are also defined in `patients/endpoints.ts`. Home nursing has its own copies
     * because, in some editions, it uses different API versions of these endpoints.
     */
    AddPatient: ['/patientuser/patient/addpatient', '2.0.0'],
    GetCredentials: ['/patientuser/patient/getCredentials', '2.0.0'],
  },
  editions: {
    RILOM: { Queryassesslistbypatinet: '2.5.0', NGetnurseorderlist: '2.5.0', AddPatient: '2.0.3' },
    TIGAM: { AddPatient: '2.0.1' },
  },
});
