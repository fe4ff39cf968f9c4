import { defineEndpoints, reportServer } from '../trelliskit/service/endpoints';

const queryString = '?plat=RN&partner=qv100000&format=json';

const newerListVersions = { kQuerydocindexpageUrl: '2.0.1', Getqueryvisitdocindexpage: '2.0.1' };
const newerReportVersions = { kGetExamine_list: '2.0.1', kGetdrug_list: '2.0.1', kGetInspect_list: '2.0.1' };

/**
 * Endpoints for reports and related data. A service that shows reports must list this table in its `endpoints`.
 */
export const reportEndpoints = defineEndpoints({
  server: reportServer,
  rows: {
    kGetmedicalreport: [`/case/medicalcheckup/getmedicalreport${queryString}`, '2.0.1'],
    kReportstream: [`/case/report/reportstream${queryString}`, '2.0.0'],
    kDocStreamOC: [`/case/report/stream${queryString}`, '2.0.0'],
    kGetdrug_list: [`/case/report/queryrecipe${queryString}`, '2.0.0'],
    // The next two keys look swapped but are correct. `kGetInspect_list` loads examinations ("examine" in the path),
    // and `kGetExamine_list` loads laboratory tests ("inspect" in the path).
    kGetInspect_list: [`/case/report/queryexamine${queryString}`, '2.0.0'],
    kGetExamine_list: [`/case/report/queryinspect${queryString}`, '2.0.0'],
    kGetPathology_list: [`/case/report/querypathology${queryString}`, '2.0.0'],
    kGetMedical_list: [`/case/report/queryreporthtml${queryString}`, '2.0.0'],
    kOutpatientMedical: [`/case/doc/queryoutpatientdetail${queryString}`, '2.0.0'],
    Getqueryvisitdocindexpage: ['/case/doc/queryvisitdocindexpage', '2.0.0'],
    kQuerydocindexpageUrl: ['/case/doc/querydocindexpage', '2.0.0'],
    GetPatrecipeorderdetail: ['/furthconsult/recipeorder/getpatrecipeorderdetail', '2.0.0'],
    nrGetmedicalrecord: ['/furthconsult/medicalrecord/getmedicalrecord', '2.0.0'],
    kDoc_Getstream: ['/hpbf/api/doc/getstream', '2.0.1'],
    kDoc_Getrecipedata_list: ['/hpbf/api/recipe/getrecipedata', '3.0.0'],
    kDoc_Getinspectdata_list: ['/hpbf/api/report/getinspectdata', '3.0.0'],
    kDoc_GetExamine_list: ['/hpbf/api/report/getexamine', '3.0.0'],
    kDoc_GetPathology_list: ['/hpbf/api/report/getpathology', '3.0.0'],
    kDoc_GetMedical_list: ['/hpbf/api/doc/getreporthtml', '3.0.0'],
    kDoc_Getqueryvisitdocindexpage: ['/hpbf/api/doc/queryvisitdocindexpage', '2.0.0'],
    updateQueryDetail: ['/furthconsult/applicationorder/queryorderdetail', '2.0.3'],
    pdfSendmail: ['/case/report/sendmail', '4.0.0'],
    pdfDownloadpdf: ['/case/report/downloadpdf', '4.0.0'],
    getphotographicfilm: ['/case/cloud/getphotographicfilm', '4.0.0'],
  },
  editions: {
    VOMAR: newerListVersions,
    RILOM: { ...newerListVersions, GetPatrecipeorderdetail: '2.0.5' },
    OLVEN: newerListVersions,
    SAVIK: newerListVersions,
    PAVEK: { ...newerReportVersions, GetPatrecipeorderdetail: '2.0.4' },
    TIGAM: { ...newerListVersions, ...newerReportVersions, GetPatrecipeorderdetail: '2.0.2' },
    NAPEL: newerListVersions,
    QUNOR: { ...newerListVersions, ...newerReportVersions },
    DORAV: newerReportVersions,
  },
});
