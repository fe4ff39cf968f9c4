import { front } from '../../../playground/host/front';
import { startService } from '../../shell/startService';
import { HospitalNo } from '../../trelliskit/service/editions';
import type { DrawnRecord } from './records';
import { getRequestUrl } from './request-url';

const keys =
  'GetPatrecipeorderdetail nrGetmedicalrecord updateQueryDetail kOutpatientMedical kDoc_Getrecipedata_list kDoc_GetExamine_list kGetdrug_list kGetExamine_list';

function request(app: string, record: DrawnRecord, moduleName = 'Scan_reports') {
  startService({ app, moduleName });
  for (const key of keys.split(' ')) front().endpoints[key] = { url: key, version: '' };
  return getRequestUrl(front(), record);
}

const patient = '725049163_1';
const { MOLEV, RILOM } = HospitalNo;

test.each([
  ['a patient', patient, { reportType: '1' }, 'kGetExamine_list'],
  ['a doctor', '731904_2', { reportType: '1' }, 'kDoc_GetExamine_list'],
  ['a report type sent as a number', patient, { reportType: 5 }, 'kGetdrug_list'],
  ['an internet record', patient, { reportType: '6', treatmentPlat: '2' }, 'nrGetmedicalrecord'],
  ['an internet order', patient, { reportType: '2', treatmentPlat: '2' }, 'updateQueryDetail'],
  [
    "MOLEV's own record",
    patient,
    { hospitalNo: MOLEV, molevmedical: '1', treatmentPlat: '2', reportType: '6' },
    'kOutpatientMedical',
  ],
  [
    "MOLEV's own prescription",
    patient,
    { hospitalNo: 'molev-14', molevmedical: '1', treatmentPlat: '2', reportType: '5' },
    'kDoc_Getrecipedata_list',
  ],
  [
    "MOLEV's internet record",
    patient,
    { hospitalNo: MOLEV, molevmedical: '2', treatmentPlat: '2', reportType: '6' },
    'nrGetmedicalrecord',
  ],
  [
    'a record with `molevmedical` at another hospital',
    patient,
    { hospitalNo: RILOM, molevmedical: '1', reportType: '1' },
    'kGetExamine_list',
  ],
  ['an unclassified report', patient, { reportType: '-1' }, ''],
])('returns the correct URL for %s', (_, app, record, address) => {
  expect(request(app, record)).toMatchObject({ requestUrlHomeStr: address });
});

test.each([
  ['a physical exam', patient, { reportType: '7' }],
  ['an internet pathology report', patient, { reportType: '4', treatmentPlat: '2' }],
  ['an internet examination in a doctor app', '62839157-4_2', { reportType: '2', treatmentPlat: '2' }],
  ['a record without a type', patient, {}],
])('%s has no URL', (_, app, record) => {
  expect(request(app, record)).toBe('');
});

test('TEPOM (app "2") uses the patient endpoints when browsing records for a consultation', () => {
  const record = { reportType: '1' };
  expect(request('2', record)).toMatchObject({ requestUrlHomeStr: 'kDoc_GetExamine_list' });
  expect(request('2', record, 'PatientCounseling_MedicalBrowse')).toMatchObject({
    requestUrlHomeStr: 'kGetExamine_list',
  });
});

test("sends the endpoint's version in the api-version header", () => {
  startService({ app: patient });
  front().endpoints.kGetExamine_list = { url: 'kGetExamine_list', version: '2.0.1' };
  expect(getRequestUrl(front(), { reportType: '1' })).toMatchObject({
    requestUrlHomeStrHeaders: { 'api-version': '2.0.1' },
  });
});
