import { isCode } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { asksForStaff, isOwnRecord } from '../rules';
import type { DrawnRecord } from './records';

/** Maps a report type to the name of its endpoint in the service's `endpoints`. */
type Keys = Record<string, string>;

/**
 * The endpoints that are the same for staff and patients. Report type "6" is a medical record. Types "0"
 * (miscellaneous) and "-1" (unclassified) have no endpoint.
 */
const common: Keys = { '6': 'kOutpatientMedical', '0': '', '-1': '' };

const forStaff: Keys = {
  ...common,
  '1': 'kDoc_GetExamine_list',
  '2': 'kDoc_Getinspectdata_list',
  '4': 'kDoc_GetPathology_list',
  '5': 'kDoc_Getrecipedata_list',
};

const forPatients: Keys = {
  ...common,
  '1': 'kGetExamine_list',
  '2': 'kGetInspect_list',
  '4': 'kGetPathology_list',
  '5': 'kGetdrug_list',
};

const internetForStaff: Keys = {
  '1': 'updateQueryDetail',
  '5': 'GetPatrecipeorderdetail',
  '6': 'nrGetmedicalrecord',
};

const internetForPatients: Keys = { ...internetForStaff, '2': 'updateQueryDetail' };

function keysFor(service: Service, record: DrawnRecord): Keys {
  if (isOwnRecord(record)) return forStaff;
  if (isCode(record.treatmentPlat, '2'))
    return asksForStaff(service) ? internetForStaff : internetForPatients;
  return asksForStaff(service) ? forStaff : forPatients;
}

interface ReportRequest {
  requestUrlHomeStr: string;
  requestUrlHomeStrHeaders: Record<string, string>;
}

/**
 * Returns the URL and headers for requesting a report's data. Returns '' if the tables above do not list the report's
 * type.
 */
export function getRequestUrl({ service, endpoints }: Service, record: DrawnRecord): ReportRequest | '' {
  const key = keysFor(service, record)[String(record.reportType)];
  if (key === undefined) return '';
  // The URL is empty if the report's type has no endpoint in `endpoints`.
  const { url, version } = endpoints[key] ?? { url: '', version: '' };
  return {
    requestUrlHomeStr: url,
    requestUrlHomeStrHeaders: {
      Accept: 'application/json',
      'Content-Type': 'application/json',
      'api-version': version,
    },
  };
}
