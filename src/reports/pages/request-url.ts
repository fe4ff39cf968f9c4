import { matchesCode } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { isMarkedOnSite, usesStaffEndpoints } from '../rules';
import type { BaseReportRecord } from './records';

/** Maps a report type to the name of its endpoint in the service's `endpoints`. */
type EndpointNames = Record<string, string>;

/**
 * The endpoints that are the same for staff and patients. Report type "6" is a medical record. Types "0"
 * (miscellaneous) and "-1" (unclassified) have no endpoint.
 */
const commonEndpointNames: EndpointNames = { '6': 'kOutpatientMedical', '0': '', '-1': '' };

const staffEndpointNames: EndpointNames = {
  ...commonEndpointNames,
  '1': 'kDoc_GetExamine_list',
  '2': 'kDoc_Getinspectdata_list',
  '4': 'kDoc_GetPathology_list',
  '5': 'kDoc_Getrecipedata_list',
};

const patientEndpointNames: EndpointNames = {
  ...commonEndpointNames,
  '1': 'kGetExamine_list',
  '2': 'kGetInspect_list',
  '4': 'kGetPathology_list',
  '5': 'kGetdrug_list',
};

const internetStaffEndpointNames: EndpointNames = {
  '1': 'updateQueryDetail',
  '5': 'GetPatrecipeorderdetail',
  '6': 'nrGetmedicalrecord',
};

const internetPatientEndpointNames: EndpointNames = {
  ...internetStaffEndpointNames,
  '2': 'updateQueryDetail',
};

function endpointNamesFor(service: Service, record: BaseReportRecord): EndpointNames {
  if (isMarkedOnSite(record)) return staffEndpointNames;
  if (matchesCode(record.treatmentPlat, '2'))
    return usesStaffEndpoints(service) ? internetStaffEndpointNames : internetPatientEndpointNames;
  return usesStaffEndpoints(service) ? staffEndpointNames : patientEndpointNames;
}

interface UrlAndHeaders {
  requestUrlHomeStr: string;
  requestUrlHomeStrHeaders: Record<string, string>;
}

/**
 * Returns the URL and headers for requesting a report's data. Returns '' if the tables above do not list the report's
 * type.
 */
export function getRequestUrl({ service, endpoints }: Service, record: BaseReportRecord): UrlAndHeaders | '' {
  const endpointName = endpointNamesFor(service, record)[String(record.reportType)];
  if (endpointName === undefined) return '';
  // The URL is empty if the report's type has no endpoint in `endpoints`.
  const { url, version } = endpoints[endpointName] ?? { url: '', version: '' };
  return {
    requestUrlHomeStr: url,
    requestUrlHomeStrHeaders: {
      Accept: 'application/json',
      'Content-Type': 'application/json',
      'api-version': version,
    },
  };
}
