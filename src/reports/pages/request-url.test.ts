import { frontService } from '../../../playground/host/frontService';
import { startService } from '../../shell/startService';
import { HospitalNo } from '../../trelliskit/service/editions';
import type { BaseReportRecord } from './records';
import { getRequestUrl } from './request-url';

const endpointNames =
  'GetPatrecipeorderdetail nrGetmedicalrecord updateQueryDetail kOutpatientMedical kDoc_Getrecipedata_list kDoc_GetExamine_list kGetdrug_list kGetExamine_list';

function requestUrlFor(app: string, record: BaseReportRecord, moduleName = 'Scan_reports') {
  startService({ app, moduleName });
  for (const key of endpointNames.split(' ')) frontService().endpoints[key] = { url: key, version: '' };
  return getRequestUrl(frontService(), record);
}

const patientApp = '725049163_1';
const { MOLEV, RILOM } = HospitalNo;

test.each([
  ['a patient', patientApp, { reportType: '1' }, 'kGetExamine_list'],
  ['a doctor', '731904_2', { reportType: '1' }, 'kDoc_GetExamine_list'],
  ['a report type sent as a number', patientApp, { reportType: 5 }, 'kGetdrug_list'],
  ['an internet record', patientApp, { reportType: '6', treatmentPlat: '2' }, 'nrGetmedicalrecord'],
  ['an internet order', patientApp, { reportType: '2', treatmentPlat: '2' }, 'updateQueryDetail'],
  [
    "MOLEV's on-site record",
    patientApp,
    { hospitalNo: MOLEV, molevmedical: '1', treatmentPlat: '2', reportType: '6' },
    'kOutpatientMedical',
  ],
  [
    "MOLEV's own prescription",
    patientApp,
    { hospitalNo: 'molev-14', molevmedical: '1', treatmentPlat: '2', reportType: '5' },
    'kDoc_Getrecipedata_list',
  ],
  [
    "MOLEV's internet record",
    patientApp,
    { hospitalNo: MOLEV, molevmedical: '2', treatmentPlat: '2', reportType: '6' },
    'nrGetmedicalrecord',
  ],
  [
    'a record with `molevmedical` at another hospital',
    patientApp,
    { hospitalNo: RILOM, molevmedical: '1', reportType: '1' },
    'kGetExamine_list',
  ],
  ['an unclassified report', patientApp, { reportType: '-1' }, ''],
])('returns the correct URL for %s', (_, app, record, url) => {
  expect(requestUrlFor(app, record)).toMatchObject({ requestUrlHomeStr: url });
});

test.each([
  ['a physical exam', patientApp, { reportType: '7' }],
  ['an internet pathology report', patientApp, { reportType: '4', treatmentPlat: '2' }],
  ['an internet examination in a doctor app', '62839157-4_2', { reportType: '2', treatmentPlat: '2' }],
  ['a record without a type', patientApp, {}],
])('%s has no URL', (_, app, record) => {
  expect(requestUrlFor(app, record)).toBe('');
});

test('TEPOM (app "2") uses the patient endpoints when browsing records for a consultation', () => {
  const record = { reportType: '1' };
  expect(requestUrlFor('2', record)).toMatchObject({ requestUrlHomeStr: 'kDoc_GetExamine_list' });
  expect(requestUrlFor('2', record, 'PatientCounseling_MedicalBrowse')).toMatchObject({
    requestUrlHomeStr: 'kGetExamine_list',
  });
});

test("sends the endpoint's version in the api-version header", () => {
  startService({ app: patientApp });
  frontService().endpoints.kGetExamine_list = { url: 'kGetExamine_list', version: '2.0.1' };
  expect(getRequestUrl(frontService(), { reportType: '1' })).toMatchObject({
    requestUrlHomeStrHeaders: { 'api-version': '2.0.1' },
  });
});
